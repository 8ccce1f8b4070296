#include "client/ui/components/WIXELTool.h"
#include "engine/object/Log.h"

namespace {
/// Shows a sprite that is loaded by name.
class ImageLoadComponent : public Component {
    SETTINGS(ImageLoadComponent, iconName)

    void OnCreate() override { Load(); }
    void OnEnable() override {
        if (!m_loadImage || !m_loadImage->Shown()) Load();
    }

    void Load() {
        m_loadImage = Node().Get<Image>();
        if (!m_loadImage) return Log::Error(" Dont have Image!!!");
        if (!iconName.empty()) WIXELTool::SetImageSprite(m_loadImage, iconName);
    }

    std::string iconName;
    Ref<Image> m_loadImage;
};
COMPONENT(ImageLoadComponent)
}
