#include "client/resources/ResourceManager.h"
#include "client/ui/Logged.h"
#include "engine/ui/Image.h"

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
        Logged("", [&] {
            std::shared_ptr<Sprite> sprite = ResourceManager::loadSprite(iconName);
            ++m_loads;
            if (sprite) m_loadImage->SetPicture(std::move(sprite));
        });
    }

    std::string iconName;
    Ref<Image> m_loadImage;
    int m_loads = 0;
};
COMPONENT(ImageLoadComponent)
}
