/*
 * Finds the layer nodes below each camera's root once at creation, and later places windows on
 * them. SetLayer picks the camera by key and the layer by the window's type, then fits the window
 * into it. What is missing at creation is only logged, but an unknown key throws.
 */
#include "client/ui/UILayerManager.h"
#include "engine/object/Log.h"
#include "engine/ui/UIRect.h"

COMPONENT(UILayerManager)

namespace {
// Indexed by the value of UIType, so the order here has to follow the enum.
constexpr std::string_view NoLayer[] = {"GameUILayerParent is null!", "FixedLayerParent is null!",
                                        "NormalLayerParent is null!", "TopbarLayerParent is null!",
                                        "m_UpperParent is null!",     "popUpLayerParent is null!"};
}

void UILayerManager::OnCreate() {
    for (size_t i = 0; i < m_UICameraList.size(); ++i) {
        UICameraData& data = m_UICameraList[i];
        const auto check = [&](bool isThere, std::string_view missing) {
            if (!isThere) Log::Error("UILayerManager :", missing, " key : ", data.m_key, " index : ", i);
        };
        check(static_cast<bool>(data.m_root), "Root is null! ");
        check(static_cast<bool>(data.m_camera), "Camera is null! ");
        for (const auto& [name, type] : DescribeEnum(UIType{})) {
            Ref<Scenode>& parent = data.m_layerParents[static_cast<size_t>(type)];
            // The enum's own names serve as the names of the child nodes, so renaming a value
            // changes what is looked for. Without a root the layers stay null and each is
            // reported.
            if (data.m_root) parent = data.m_root->Find(name);
            check(static_cast<bool>(parent), NoLayer[static_cast<size_t>(type)]);
        }
    }
}

const UICameraData& UILayerManager::GetUICameraDataByKey(std::string_view key) const {
    if (key.empty()) {
        if (m_UICameraList.empty()) throw std::runtime_error("UICameraList is null ! ");
        return m_UICameraList.front();
    }
    const auto found = std::ranges::find(m_UICameraList, key, &UICameraData::m_key);
    if (found == m_UICameraList.end()) throw std::runtime_error(Str("Dont Find UILayerData by ", key));
    return *found;
}

void UILayerManager::SetLayer(UIWindowBase& window, std::optional<std::string_view> cameraKey) {
    // No key means the window's own, while an empty key means the first camera. An unknown key
    // throws here, before the window has been moved.
    const UICameraData& data = GetUICameraDataByKey(cameraKey.value_or(window.cameraKey));
    Scenode& node = window.Node();
    node.SetParent(data.m_layerParents[static_cast<size_t>(window.m_UIType)], false);
    node.SetLocalScale({1, 1, 1});
    UIRect& rect = node.GetOrAdd<UIRect>();
    rect.SetSizeDelta({});
    // Such windows keep their x and y and are not stretched; neither m_PosZ nor the order among
    // siblings is applied to them.
    if (window.m_UIType == UIType::GameUI) {
        const Vec3 position = node.LocalPosition();
        node.SetLocalPosition({position.x, position.y, 0});
        return;
    }
    // Anchors in opposite corners together with the zero size delta set above make the window fill
    // its layer.
    rect.SetAnchors({0, 0}, {1, 1});
    rect.SetAnchoredPosition3D({0, 0, window.m_PosZ});
    node.SetAsLastSibling();
}
