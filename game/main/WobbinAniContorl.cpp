#include "client/values/MathPlus.h"
#include "engine/animation/SkeletonPlayer.h"
#include "engine/object/Clock.h"
#include "engine/object/Component.h"

namespace {
/// Has the figure on its object yawn now and then, while it waits.
class WobbinAniContorl : public Component {
    static constexpr float Yawns = 0.9f; // of all times
    static constexpr std::string_view aniIdle = "idle", aniYawn = "yawn";

    void OnStart() override { SkeletonPlayer::Of(Node())->Play(aniIdle, true); }
    void OnFrame() override {
        m_wait -= Clock::Delta();
        if (m_wait > 0) return;
        const auto between = [](float least, float most) {
            return std::uniform_real_distribution(least, most)(FloatPlus::Ram());
        };
        const bool yawns = between(0, 1) <= Yawns;
        m_wait = between(7, 10);
        if (!yawns) return;
        SkeletonPlayer::Of(Node())->Queue(aniYawn);
        SkeletonPlayer::Of(Node())->Queue(aniIdle, true);
    }

    float m_wait = 4;
};
COMPONENT(WobbinAniContorl)
}
