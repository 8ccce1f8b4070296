#pragma once
#include "client/events/Callbacks.h"
#include "engine/object/Math.h"
#include "engine/object/Ref.h"
#include <memory>
#include <vector>

class Component;
class Scenode;

/// Records where one object stood at each fixed step, and plays that again.
class RecordStateList : public Tracked, public std::enable_shared_from_this<RecordStateList> {
public:
    explicit RecordStateList(Scenode& g) : m_object(g) {}

    void StartRecord();
    void Stop();
    /// From the beginning, however the game's own time goes. At the end the object stands as it stood when the
    /// recording began.
    void Play(CallBack<> playEndCb, float spd);
    /// Puts the object back to where it began.
    void Reset();
    void Dispose();
    bool IsGone() const { return !m_object; }

private:
    struct State {
        Vec3 pos;
        Quat rot;
        Vec3 scale; // in its parent; the others are in the world
    };
    State Present() const;
    void Show(const State& state);
    State Between(float t) const;
    void Record();
    void PlayPreframe();
    void End();

    const Ref<Scenode> m_object;
    State m_before;                                 // before the recording
    std::vector<std::pair<float, State>> m_samples; // by the seconds since it began
    double m_recordStart = 0, m_playStart = 0;
    float m_speed = 1;
    CallBack<> m_end;
};

/// Records how objects move, with all below them, and shows it again:
///
///     Recorder::Record({hero, monster});
///     …
///     Recorder::StopRecord();
///     Recorder::ReplayRecord(0.5f, [] { Log::Info("seen"); }); // half as fast
class Recorder {
public:
    static void Record(const std::vector<Ref<Scenode>>& objs);
    static void StopRecord();
    static void ReplayRecord(float spd, CallBack<> cb);

    explicit Recorder(Scenode& root);
    ~Recorder() { WakeRoot(); }
    Recorder(const Recorder&) = delete;
    Recorder& operator=(const Recorder&) = delete;

    /// Forgets what was recorded.
    void Clear();
    void StartRecord();
    void Stop();
    /// Components that move the root are switched off meanwhile.
    void Play(float spd, CallBack<> cb);

private:
    void WakeRoot();

    const Ref<Scenode> m_root;
    std::vector<std::shared_ptr<RecordStateList>> m_tracks; // parents first
    std::vector<Ref<Component>> m_resting;
};

namespace RecorderExtend {
/// Visits a tree level by level.
void IterateScenode(Scenode& go, const std::function<void(Scenode&)>& handle);
}
