#include "spare/arena/CameraTool.h"
#include "client/time/Timer.h"
#include "client/values/MathPlus.h"
#include "engine/object/Service.h"

namespace {
constexpr float Decay = 0.01f; // seconds between two jolts

struct Shaking {
    Ref<Scenode> ts;
    Ref<TimerEvent> te;
    Vec3 oldpos;
    float time = 0, dctime = 0;           // in all, and until now
    float intensity = 0, nwintensity = 0; // and what each jolt takes of it

    void Stop() {
        if (ts) ts->SetPosition(oldpos);
        if (te) Timer::DestroyTimer(te);
        *this = {};
    }
    void DoUpdate() {
        if (dctime > time) return Stop();
        ts->SetPosition(oldpos + Vector3Plus::InsideSphere() * intensity);
        intensity -= nwintensity;
        dctime += Decay;
    }
};
}

void CameraTool::shake(Ref<Scenode> ts, float intensity, float time) {
    auto& now = Service<Shaking>();
    now.Stop();
    now = {.ts = ts,
           .oldpos = ts->Position(),
           .time = intensity * time,
           .intensity = intensity,
           .nwintensity = Decay / intensity / time * 0.2f};
    now.te = Timer::CallBackOfIntervalTimer(Decay, {ts, [] { Service<Shaking>().DoUpdate(); }});
}
