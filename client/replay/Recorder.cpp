#include "client/replay/Recorder.h"
#include "client/time/SupportBehavior.h"
#include "engine/object/Guard.h"
#include "engine/object/Scenode.h"
#include <deque>

namespace {
struct AllRecords {
    std::vector<std::unique_ptr<Recorder>> list;
};

/// Calls `then` once it has been called so many times.
CallBack<> Countdown(size_t calls, CallBack<> then) {
    return [left = std::make_shared<size_t>(calls), then = std::move(then)] {
        if (--*left == 0) then();
    };
}

Vec3 Mix(Vec3 from, Vec3 to, float part) { return from + (to - from) * part; }
/// The short way round.
Quat Mix(Quat from, Quat to, float part) {
    const float side = from.x * to.x + from.y * to.y + from.z * to.z + from.w * to.w < 0 ? -1.0f : 1.0f;
    const auto mix = [&](float a, float b) { return a + (b * side - a) * part; };
    return Quat{mix(from.x, to.x), mix(from.y, to.y), mix(from.z, to.z), mix(from.w, to.w)}.Normalized();
}
}

RecordStateList::State RecordStateList::Present() const {
    return {m_object->Position(), m_object->Rotation(), m_object->LocalScale()};
}
void RecordStateList::Show(const State& state) {
    m_object->SetPosition(state.pos);
    m_object->SetRotation(state.rot);
    m_object->SetLocalScale(state.scale);
}

void RecordStateList::StartRecord() {
    if (!m_object) return;
    m_before = Present();
    m_recordStart = Clock::Time();
    Record();
    SupportBehavior::Instance().m_onFixedUpdate.Add({*this, &RecordStateList::Record});
}

void RecordStateList::Record() {
    if (!m_object) return Stop();
    const auto time = static_cast<float>(Clock::Time() - m_recordStart);
    if (m_samples.empty() || m_samples.back().first < time)
        m_samples.emplace_back(time, Present()); // one is enough a frame
}

void RecordStateList::Stop() { SupportBehavior::Instance().m_onFixedUpdate.Remove({*this, &RecordStateList::Record}); }

void RecordStateList::Play(CallBack<> playEndCb, float spd) {
    Stop();
    m_end = std::move(playEndCb);
    m_speed = spd;
    m_playStart = Clock::UnscaledTime();
    SupportBehavior::Instance().m_onUpdate.Add({*this, &RecordStateList::PlayPreframe});
    PlayPreframe();
}

void RecordStateList::PlayPreframe() {
    const auto self = shared_from_this(); // the callback at the end may destroy this
    Guard("!Error!", [this] {
        const auto t = static_cast<float>(m_speed * (Clock::UnscaledTime() - m_playStart));
        if (m_object && m_samples.size() > 1 && t < m_samples.back().first) return Show(Between(t));
        Reset();
        End();
    });
}

RecordStateList::State RecordStateList::Between(float t) const {
    const auto next = std::ranges::upper_bound(m_samples, t, {}, [](const auto& sample) { return sample.first; });
    if (next == m_samples.begin()) return next->second;
    const auto& [fromTime, from] = *std::prev(next);
    const auto& [toTime, to] = *next;
    const float part = (t - fromTime) / (toTime - fromTime);
    return {Mix(from.pos, to.pos, part), Mix(from.rot, to.rot, part), Mix(from.scale, to.scale, part)};
}

void RecordStateList::End() {
    SupportBehavior::Instance().m_onUpdate.Remove({*this, &RecordStateList::PlayPreframe});
    std::exchange(m_end, {})();
}

void RecordStateList::Reset() {
    if (m_object) Show(m_before);
}

void RecordStateList::Dispose() {
    SupportBehavior::Instance().m_onUpdate.Remove({*this, &RecordStateList::PlayPreframe});
    m_samples.clear();
}

void Recorder::Record(const std::vector<Ref<Scenode>>& objs) {
    auto& all = Service<AllRecords>().list;
    all.clear();
    for (const Ref<Scenode>& object : objs) all.emplace_back(std::make_unique<Recorder>(*object))->StartRecord();
}

void Recorder::StopRecord() {
    for (const auto& recorder : Service<AllRecords>().list) recorder->Stop();
}

void Recorder::ReplayRecord(float spd, CallBack<> cb) {
    auto& all = Service<AllRecords>().list;
    // One call more than there are recorders: the last, so that nothing ends before all have begun.
    const CallBack<> end = Countdown(all.size() + 1, [cb = std::move(cb)] {
        const auto seen = std::exchange(Service<AllRecords>().list, {}); // it may begin the next recording
        cb();
    });
    for (const auto& recorder : all) recorder->Play(spd, end);
    end();
}

Recorder::Recorder(Scenode& root) : m_root(root) { Clear(); }

void Recorder::Clear() {
    m_tracks.clear();
    if (m_root)
        RecorderExtend::IterateScenode(
            *m_root, [this](Scenode& node) { m_tracks.push_back(std::make_shared<RecordStateList>(node)); });
}

void Recorder::StartRecord() {
    Clear();
    for (const auto& track : m_tracks) track->StartRecord();
}

void Recorder::Stop() {
    for (const auto& track : m_tracks) track->Stop();
}

void Recorder::Play(float spd, CallBack<> cb) {
    std::erase_if(m_tracks, [](const auto& track) { return track->IsGone(); });
    if (m_root)
        for (const auto& component : m_root->Components()) {
            // Components that only draw or place the object stay awake.
            if (!component->IsEnabled() || component->Class().places || !component->Bounds().IsEmpty()) continue;
            component->SetEnabled(false);
            m_resting.emplace_back(*component);
        }
    const CallBack<> end = Countdown(m_tracks.size() + 1, [this, cb = std::move(cb)] {
        WakeRoot();
        for (const auto& track : m_tracks) {
            track->Reset();
            track->Dispose();
        }
        cb();
    });
    for (const auto& track : m_tracks) track->Play(end, spd);
    end();
}

void Recorder::WakeRoot() {
    for (const Ref<Component>& component : std::exchange(m_resting, {}))
        if (component) component->SetEnabled(true);
}

void RecorderExtend::IterateScenode(Scenode& go, const std::function<void(Scenode&)>& handle) {
    std::deque<Ref<Scenode>> waiting{go};
    while (!waiting.empty()) {
        const Ref<Scenode> node = waiting.front();
        waiting.pop_front();
        for (const auto& child : node->Children()) waiting.emplace_back(*child);
        if (handle) handle(*node);
    }
}
