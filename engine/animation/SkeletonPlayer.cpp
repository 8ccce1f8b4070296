/*
 * Runs clips on several tracks and builds the pose that they give together. Advance moves the
 * tracks' times, tells listeners of events and ends, and marks the pose stale; Pose rebuilds it
 * only when somebody asks. A change of clip goes through Begin, which must still see the old clip
 * to mix from it. Handlers may call back into the player, so a track's start number is compared
 * after a signal to notice a new start.
 */
#include "engine/animation/SkeletonPlayer.h"
#include "engine/object/Log.h"
#include "engine/object/Scenode.h"

SkeletonPlayer* SkeletonPlayer::Of(const Scenode& node) {
    for (const auto& component : node.Components())
        if (auto* player = dynamic_cast<SkeletonPlayer*>(component.get())) return player;
    return nullptr;
}

void SkeletonPlayer::SetFigure(std::shared_ptr<Skeleton> skeleton) {
    if (skeleton == m_skeleton) return;
    m_skeleton = std::move(skeleton);
    Restart();
}

const Skeleton::Skin& SkeletonPlayer::Wearing() const {
    const Skeleton::Skin* skin = m_skeleton->FindSkin(m_skin);
    return skin ? *skin : m_skeleton->skins.front();
}

void SkeletonPlayer::Restart() {
    // Without steps no track counts as playing, so the first clip starts unmixed; the empty pose
    // makes Pose build one from rest.
    m_tracks = {};
    m_pose = {};
    m_mixing = false;
    m_moved = true;
    if (m_skeleton && !m_clip.empty()) Play(m_clip, m_loop);
}

SkeletonPlayer::Step SkeletonPlayer::Find(std::string_view name, bool loop) {
    const SkeletonClip* clip = m_skeleton ? m_skeleton->FindClip(name) : nullptr;
    if (m_skeleton && !clip && m_missing != name) {
        m_missing = name;
        Log::Error(m_skeleton->Name(), " has no clip \"", name, "\"");
    }
    return {std::string(name), clip, loop};
}

bool SkeletonPlayer::IsIdle() const {
    return std::ranges::all_of(m_tracks, [](const Track& track) { return track.steps.empty(); });
}

bool SkeletonPlayer::OnlyRepeats() const {
    const auto repeats = [](const Track& track) { return track.ended || track.steps.empty() || track.steps[0].loop; };
    return !m_mixing && std::ranges::all_of(m_tracks, repeats);
}

/// Called while the track still plays what was before.
void SkeletonPlayer::Begin(Track& track) {
    const bool mixes = m_mixTime > 0 && m_skeleton && !IsIdle();
    // Taken before m_mixing changes: if a mix is still running, Pose gives the half-mixed figure
    // and the new mix goes on from there.
    if (mixes) m_before = Pose();
    m_mixing = mixes;
    m_mixed = 0;
    track.time = 0;
    track.ended = false;
    track.start = ++m_starts;
    m_stale = m_moved = true;
}

void SkeletonPlayer::Play(std::string_view clip, bool loop, int track) {
    Track& here = m_tracks.at(track);
    // Find copies the name first, since the caller's view may point into the steps cleared below.
    Step step = Find(clip, loop);
    Begin(here);
    here.steps.clear();
    here.steps.push_back(std::move(step));
}

void SkeletonPlayer::Queue(std::string_view clip, bool loop, int track) {
    Track& here = m_tracks.at(track);
    if (here.steps.empty())
        Play(clip, loop, track);
    else
        here.steps.push_back(Find(clip, loop));
}

void SkeletonPlayer::Clear() {
    // Brings the pose up to date while the clips are still known, because an idle player keeps it.
    Pose();
    m_tracks = {};
    m_mixing = false;
}

void SkeletonPlayer::Rewind() {
    m_mixing = false;
    m_stale = m_moved = true;
    for (Track& track : m_tracks) {
        track.time = 0;
        track.ended = false;
        track.start = ++m_starts;
    }
}

std::string SkeletonPlayer::Clip(int track) const {
    const auto& steps = m_tracks.at(track).steps;
    return steps.empty() ? "" : steps[0].name;
}

bool SkeletonPlayer::Advance(float seconds) {
    seconds *= m_speed;
    if (seconds > 0) {
        const std::shared_ptr<Skeleton> held = m_skeleton; // a handler may change it
        if (m_mixing) {
            m_mixed += seconds;
            m_mixing = m_mixed < m_mixTime;
            m_stale = m_moved = true;
        }
        for (int i = 0; i < Tracks; ++i) AdvanceTrack(i, seconds);
    }
    return std::exchange(m_moved, false);
}

void SkeletonPlayer::AdvanceTrack(int index, float seconds) {
    constexpr float ShortestRound = 0.001f; // what is shorter is a pose and ends once, even when it loops
    Track& track = m_tracks[index];
    while (!track.steps.empty()) {
        // An ended track holds its last moment until something waits; Begin comes before the erase
        // so that it can mix from that moment.
        if (track.ended) {
            if (track.steps.size() == 1) return;
            Begin(track);
            track.steps.erase(track.steps.begin());
        }
        m_stale = m_moved = true;
        const float from = track.time, length = track.Length();
        if (from + seconds < length) {
            track.time = from + seconds;
            PassEvents(track, from, track.time);
            return;
        }
        // With length 1, time 0.9 and 0.3 to pass, 0.2 is left; a looping clip then goes on from 0
        // to 0.2 in the same call.
        seconds -= length - from;
        track.time = length;
        if (!PassEvents(track, from, SkeletonClip::End)) return;

        const Step& step = track.steps[0];
        // A waiting step ends even a looping clip after this round. A clip of no length would
        // otherwise go round here without using up time.
        track.ended = !step.loop || length < ShortestRound || track.steps.size() > 1;
        if (!track.ended) track.time = 0;
        const std::string name = step.name;
        const int start = track.start;
        Completed(name, index);
        if (track.start != start) return; // a handler has started another clip
    }
}

/// Returns whether the track still plays the same clip.
bool SkeletonPlayer::PassEvents(const Track& track, float from, float to) {
    const SkeletonClip* clip = track.steps[0].clip;
    const int start = track.start;
    if (!clip) return true;
    // The start of the span counts and its end does not, so an event on the border of two frames
    // passes once; End also lets one at the very end of the clip pass.
    for (const SkeletonClip::Event& event : clip->events)
        if (event.time >= from && event.time < to) {
            Passed(event.name);
            if (track.start != start) return false;
        }
    return true;
}

const SkeletonPose& SkeletonPlayer::Pose() {
    if (!m_skeleton || (m_pose.bones.size() && !m_stale)) return m_pose;
    m_stale = false;
    if (m_pose.bones.size() && IsIdle()) return m_pose;
    // Begins at rest because clips name only what they move; later tracks then overwrite earlier
    // ones.
    m_pose.Rest(*m_skeleton);
    for (const Track& track : m_tracks)
        if (!track.steps.empty() && track.steps[0].clip) m_pose.Apply(*m_skeleton, *track.steps[0].clip, track.time);
    if (m_mixing) m_pose.MixFrom(m_before, m_mixed / m_mixTime);
    return m_pose;
}
