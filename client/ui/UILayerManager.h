#pragma once
#include "client/ui/UIWindowBase.h"
#include "engine/scene/Camera.h"
#include <array>

/// A camera of the interface with its six layers. The template names key, root and camera; the layers are the root's
/// children that are called like their types.
struct UICameraData {
    std::string m_key;
    Ref<Scenode> m_root;
    Ref<Camera> m_camera;
    std::array<Ref<Scenode>, DescribeEnum(UIType{}).size()> m_layerParents{}; // by `UIType`
    SETTINGS(UICameraData, m_key, m_root, m_camera)
};

/// The cameras of the interface, and the place of each window before them.
class UILayerManager : public Component {
public:
    /// The first camera has the empty key as well. Throws for a key that no camera has.
    const UICameraData& GetUICameraDataByKey(std::string_view key) const;
    std::span<const UICameraData> Cameras() const { return m_UICameraList; }
    /// Puts a window on the layer of its type, before the others there. No key means the window's own camera.
    void SetLayer(UIWindowBase& window, std::optional<std::string_view> cameraKey);

private:
    SETTINGS(UILayerManager, m_UICameraList)
    void OnCreate() override;

    std::vector<UICameraData> m_UICameraList;
};
