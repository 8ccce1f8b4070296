#include "client/assets/ResourceManager.h"
#include "client/ui/components/WIXELTool.h"
#include "engine/object/Log.h"

namespace {
/// Shows a sprite that is loaded by name, and gives it back at the end.
class ImageLoadComponent : public Component {
    SETTINGS(ImageLoadComponent, iconName)

    void OnCreate() override { Load(); }
    void OnEnable() override {
        if (!m_loadImage || !m_loadImage->Shown()) Load();
    }
    void OnDestroy() override {
        if (m_loads > 0) ResourceManager::DestoryAssetsCounter(iconName, m_loads);
    }

    void Load() {
        m_loadImage = Node().Get<Image>();
        if (!m_loadImage) return Log::Error(" Dont have Image!!!");
        if (iconName.empty()) return;
        WIXELTool::SetImageSprite(m_loadImage, iconName);
        if (m_loadImage->OverridePicture()) ++m_loads; // it was found
    }

    std::string iconName;
    Ref<Image> m_loadImage;
    int m_loads = 0;
};
COMPONENT(ImageLoadComponent)
}
