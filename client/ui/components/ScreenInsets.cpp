#include "client/app/ApplicationManager.h"
#include "client/ui/components/GetMobileType.h"
#include "engine/device/Device.h"
#include "engine/device/Screen.h"
#include "engine/object/Log.h"
#include "engine/ui/Canvas.h"

// What keeps controls away from a screen's notch. Templates add it by name.

namespace {
/// Keeps its object as far from both sides as the table of screens says for this device, while it is told to.
class SetUIAnchor : public Component {
    SETTINGS(SetUIAnchor, Isretract)

    void OnStart() override {
        const UIRect& rect = UIRect::Get(Node());
        m_offMin = rect.OffsetMin();
        m_offMax = rect.OffsetMax();
        m_targetSize = static_cast<float>(GetMobileType::Instance().GetTargetSize());
    }
    void OnFrame() override {
        // A side that the template has just so far in already stays.
        const auto inset = [this](float side) { return Isretract && side != m_targetSize ? m_targetSize : 0; };
        const Vec2 min = m_offMin + Vec2{inset(m_offMin.x), 0}, max = m_offMax - Vec2{inset(-m_offMax.x), 0};
        UIRect& rect = UIRect::Get(Node());
        if (rect.OffsetMin() != min || rect.OffsetMax() != max) rect.SetOffsets(min, max);
    }

    bool Isretract = false;
    float m_targetSize = 0;
    Vec2 m_offMin, m_offMax; // as the template has them
};
COMPONENT(SetUIAnchor)

/// Leaves room at both ends for what the phone says that its notch hides.
class FringeFade : public Component {
    void OnStart() override {
        const ScreenFacts& screen = Screen::Facts();
        const float width = static_cast<float>(screen.width) - screen.hiddenLeft - screen.hiddenRight,
                    height = static_cast<float>(screen.height) - screen.hiddenTop - screen.hiddenBottom;
        Log::Info("safeArea==================》", screen.hiddenLeft, ", ", screen.hiddenBottom, ", ", width, ", ",
                  height);
        const bool isTrial = ApplicationManager::Exists() && ApplicationManager::Mode() == AppMode::Developing;
        if (Device::Facts().platform != "IPhonePlayer" && !isTrial) return;

        const Ref<Canvas> canvas = Canvas::Above(Node());
        const float unit = canvas ? canvas->Size().x / static_cast<float>(screen.width) : 1, // of the canvas, a pixel
            side = (static_cast<float>(screen.width) - width) / 2 * unit;
        UIRect& rect = UIRect::Get(Node());
        Vec2 min = rect.OffsetMin(), max = rect.OffsetMax();
        if (side > 0 && screen.width < screen.height) {
            min.y = side;
            max.y = -side;
        } else if (side > 0) {
            min.x = side;
            max.x = -side;
        }
        rect.SetOffsets(min, max);
        Log::Warning(max.x, ", ", max.y);
    }
};
COMPONENT(FringeFade)
}
