/*
 * Draws a panel whose buttons record the object, play the record back, or send the object to one
 * of two fixed targets. Drawing also drives the walk: a call of Draw moves the object one step,
 * until playback has been started once.
 */
#include "client/console/GUIUtil.h"
#include "client/replay/Recorder.h"
#include "engine/animation/Animator.h"
#include "engine/object/Clock.h"
#include "engine/object/Log.h"
#include "engine/panels/Panels.h"

namespace {
/// A panel that has its object walk, and records and shows again how it did.
class TestRecorder : public Component {
    void OnStart() override {
        Panels::Show();
        Panels::Add("Recorder", {*this, &TestRecorder::Draw}, {0.66f, 0.05f, 0.33f, 0.4f});
        Panels::SetOpen("Recorder", true);
    }
    void Draw() {
        if (GUIUtil::WideButton("Record")) Recorder::Record({Node()});
        if (GUIUtil::WideButton("Play")) {
            isReplay = true;
            Recorder::ReplayRecord(0.5f, [] { Log::Info("All OK!!!"); });
        }
        if (GUIUtil::WideButton("Run1")) Run("Run01", {5, 0, 3});
        if (GUIUtil::WideButton("Run2")) Run("Run02", {3, 0, 6});
        if (!isReplay) Walk();
    }
    void Run(const std::string& trigger, Vec3 target) {
        Node().Get<Animator>()->SetTrigger(trigger);
        targetPos = target;
    }
    void Walk() {
        constexpr float Near = 0.1f, Speed = 4;
        const Vec3 way = targetPos - Node().Position();
        // Stopping within 0.1 of the target also keeps a length of zero out of the division below.
        if (way.Length() <= Near) return;
        Node().LookAt({targetPos.x, 1, targetPos.z});
        // Dividing by the length leaves the direction, so the pace doesn't depend on the distance:
        // 0.02 seconds make a step of 0.08.
        Node().SetPosition(Node().Position() + way * (Speed * Clock::Delta() / way.Length()));
    }

    Vec3 targetPos;
    bool isReplay = false; // once it has been played back, it doesn't walk by itself
};
COMPONENT(TestRecorder)
}
