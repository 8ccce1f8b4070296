#include "client/assets/ResourceManager.h"
#include "engine/input/Pointers.h"
#include "engine/object/Clock.h"
#include "engine/object/Log.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include <deque>

namespace {
/// Shows an effect wherever the player taps.
class ScreenTapFX : public Component {
    SETTINGS(ScreenTapFX, fxSample, fxLifeTime, fxContainer)

    void OnFrame() override {
        while (!m_activated.empty() && Clock::Time() - m_activated.front().start > fxLifeTime) {
            if (const Ref<Scenode> effect = m_activated.front().effect) {
                effect->SetActive(false);
                m_pool.push_back(effect);
            }
            m_activated.pop_front();
        }
        for (const Pointer& pointer : Pointers::All())
            if (pointer.pressedNow && IsThere()) Play(pointer.position);
    }

    /// Loads the effect at the first tap. False when there is none.
    bool IsThere() {
        if (std::exchange(m_asked, true)) return m_sample != nullptr;
        if (ResourceManager::GetResourceIsExist(fxSample)) m_sample = ResourceManager::Load<Template>(fxSample);
        if (!m_sample) Log::Error("没有找到屏幕特效");
        return m_sample != nullptr;
    }

    void Play(Vec2 screen) {
        Scenode& container = fxContainer ? fxContainer->Node() : Node();
        const Ref<Canvas> canvas = Canvas::Above(container);
        const Ref<Camera> camera = canvas ? canvas->ShownBy() : Camera::Main();
        const std::optional<Vec2> place = camera ? camera->ScreenToPlane(screen, container) : std::nullopt;
        if (!place) return;
        Ref<Scenode> effect;
        while (!effect && !m_pool.empty()) {
            effect = m_pool.back();
            m_pool.pop_back();
        }
        if (!effect) effect = m_sample->Create(container);
        effect->SetLocalPosition(*place);
        effect->SetActive(true);
        m_activated.push_back({effect, Clock::Time()});
    }

    struct Shown {
        Ref<Scenode> effect;
        double start;
    };
    std::string fxSample = "screen_tap"; // a template
    float fxLifeTime = 1;                // seconds
    Ref<UIRect> fxContainer;             // its own object when not said
    std::shared_ptr<Template> m_sample;
    bool m_asked = false; // whether the effect was looked for
    std::vector<Ref<Scenode>> m_pool;
    std::deque<Shown> m_activated; // the oldest first
};
COMPONENT(ScreenTapFX)
}
