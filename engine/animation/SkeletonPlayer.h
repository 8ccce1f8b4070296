#pragma once
#include "engine/animation/SkeletonPose.h"
#include "engine/object/Signal.h"

class Scenode;

/// Plays the clips of a skeleton. Each track plays one clip after the other. Where two tracks move the same part, the
/// higher one wins; most figures need only the first. A clip that the skeleton lacks is logged and ends at once, so
/// that code which waits for its end goes on.
class SkeletonPlayer {
public:
    static constexpr int Tracks = 4;
    /// That of an object, whether it stands in the world or in the interface; null when it has none.
    static SkeletonPlayer* Of(const Scenode& node);

    const std::shared_ptr<Skeleton>& Figure() const { return m_skeleton; }
    /// The figure starts anew, with its first clip if one is set.
    void SetFigure(std::shared_ptr<Skeleton> skeleton);

    /// Plays from now on, instead of what the track played or had waiting.
    void Play(std::string_view clip, bool loop = false, int track = 0);
    /// Plays when the clips before have ended; a looping one ends with its present round.
    void Queue(std::string_view clip, bool loop = false, int track = 0);
    /// Stops every track. The figure stays as it is until the next clip, which then starts without mixing.
    void Clear();
    /// Starts the present clips again from their beginnings.
    void Rewind();

    /// What a track plays; empty when nothing.
    std::string Clip(int track = 0) const;
    /// Seconds since the present round began, and how many it lasts.
    float Time(int track = 0) const { return m_tracks.at(track).time; }
    float EndTime(int track = 0) const { return m_tracks.at(track).Length(); }
    /// 0 stands still, 1 is real speed.
    float Speed() const { return m_speed; }
    void SetSpeed(float speed) { m_speed = std::max(speed, 0.f); }
    /// How long the figure takes from its present pose into the next clip.
    void SetMixTime(float seconds) { m_mixTime = seconds; }

    /// A clip has come to its end, or a looping one to the end of a round: its name and track.
    Signal<const std::string&, int> Completed;
    /// A clip has passed one of its events.
    Signal<const std::string&> Passed;

    /// Lets time pass. Returns whether the figure shows something else than at the last call.
    bool Advance(float seconds);
    const SkeletonPose& Pose();
    /// Whether it goes through the same movements over and over, like a figure that waits.
    bool OnlyRepeats() const;

protected:
    SkeletonPlayer() = default;
    ~SkeletonPlayer() = default;
    void Restart();
    const Skeleton::Skin& Wearing() const;

    std::shared_ptr<Skeleton> m_skeleton;
    std::string m_skin = "default", m_clip; // which pictures it wears, and the clip to begin with
    bool m_loop = true;
    float m_speed = 1, m_mixTime = 0.1f;

private:
    struct Step {
        std::string name;
        const SkeletonClip* clip; // null when the skeleton lacks it
        bool loop;
    };
    struct Track {
        std::vector<Step> steps; // the present one, then what waits
        float time = 0;
        bool ended = false;
        int start = 0; // tells this start from all others
        float Length() const { return steps.empty() || !steps[0].clip ? 0 : steps[0].clip->length; }
    };

    Step Find(std::string_view clip, bool loop);
    bool IsIdle() const;
    void Begin(Track& track);
    void AdvanceTrack(int index, float seconds);
    bool PassEvents(const Track& track, float from, float to);

    std::array<Track, Tracks> m_tracks;
    SkeletonPose m_pose, m_before; // as it shows, and as it was when the present clip began
    float m_mixed = 0;             // seconds since then
    bool m_mixing = false, m_stale = true, m_moved = true;
    int m_starts = 0;
    std::string m_missing; // the missing clip that was logged last
};
