/*
 * The source keeps the time itself: OnFrame adds real seconds to each Run, and the device's voice
 * only makes it heard, so a null voice changes nothing in the timing. The clip of the source runs
 * in m_main, one-shots in m_shots. Begin asks the device for a voice at the run's time; Advance
 * counts down delays, moves the time, ends or wraps the run and passes on changes of tone.
 */
#include "engine/sound/AudioSource.h"
#include "engine/object/Clock.h"
#include "engine/scene/Camera.h"

COMPONENT(AudioSource)

namespace {
/// Where a place lies for whoever looks through the main camera.
Vec3 FromListener(Vec3 place) {
    const Ref<Camera> camera = Camera::Main();
    if (!camera) return place;
    // The inverse rotation turns the offset into right, up and ahead of the camera. An unrotated
    // camera at (10, 0, 0) hears a place at (13, 0, 5) at (3, 0, 5).
    Vec3 at = camera->Node().Rotation().Inverse() * (place - camera->Node().Position());
    if (camera->IsOrthographic()) at.z = camera->OrthographicSize() * 2; // its picture is the same from any distance
    return at;
}
}

/// Silences a clip that still plays. One that has ended may finish on the loudspeakers, which are a little late.
void AudioSource::Run::Cut() {
    if (!std::exchange(playing, false)) return;
    voice.reset();
    clip.reset();
}

void AudioSource::SetClip(std::shared_ptr<AudioClip> clip) {
    if (clip == m_clip) return;
    m_main.Cut();
    m_main.time = 0;
    m_clip = std::move(clip);
}

void AudioSource::SetLoop(bool loop) {
    if (m_loop == loop) return;
    m_loop = loop;
    // A voice learns whether it loops only when it starts, so a new one takes over at the run's
    // present time.
    if (m_main.playing && m_main.voice) Begin(m_main, loop);
}

void AudioSource::SetTime(float seconds) {
    m_main.time = m_clip ? std::clamp(seconds, 0.f, m_clip->Length()) : 0;
    if (m_main.playing && m_main.voice) Begin(m_main, m_loop);
}

void AudioSource::Play(float delay) {
    // Resuming also wakes the held one-shots. The main voice is not woken but replaced by one that
    // starts at m_main.time, where Pause left it.
    if (std::exchange(m_paused, false))
        for (Run& shot : m_shots)
            if (shot.voice) shot.voice->SetPaused(false);
    if (!m_clip) return;
    m_main.clip = m_clip;
    m_main.playing = true;
    m_main.delay = std::max(delay, 0.f);
    m_main.voice.reset();
    // With a delay, Advance calls Begin when the delay has run out.
    if (m_main.delay <= 0) Begin(m_main, m_loop);
}

void AudioSource::Pause() {
    if (!IsPlaying()) return;
    m_paused = true;
    if (m_main.voice) m_main.voice->SetPaused(true);
    for (Run& shot : m_shots)
        if (shot.voice) shot.voice->SetPaused(true);
}

void AudioSource::Stop() {
    m_paused = false;
    m_main.Cut();
    m_main.time = 0;
    for (Run& shot : m_shots) shot.Cut();
}

void AudioSource::PlayOneShot(std::shared_ptr<AudioClip> clip, float volume) {
    if (!clip) return;
    Run& shot = m_shots.emplace_back();
    shot.clip = std::move(clip);
    shot.volume = std::clamp(volume, 0.f, 1.f);
    shot.playing = true;
    Begin(shot, false);
}

bool AudioSource::IsPlaying() const {
    return !m_paused && (m_main.playing || std::ranges::any_of(m_shots, &Run::playing));
}

void AudioSource::PlayAt(std::shared_ptr<AudioClip> clip, Vec3 position, float volume) {
    Scenode& node = Scenode::Create("sound");
    node.SetPosition(position);
    AudioSource& source = node.Add<AudioSource>();
    source.SetSpatialBlend(1);
    // OnFrame destroys the object once no shot is left. A null clip adds none, so the object goes
    // on its first active frame.
    source.m_vanishes = true;
    source.PlayOneShot(std::move(clip), volume);
}

void AudioSource::OnEnable() {
    if (m_autoplay) Play();
}

void AudioSource::OnFrame() {
    if (m_paused || AudioDevice::IsSuspended()) return;
    const float seconds = Clock::UnscaledDelta();
    Advance(m_main, m_loop, seconds);
    for (Run& shot : m_shots) Advance(shot, false, seconds);
    // Advance lets go of a shot's clip only when its voice has had time to finish, so an empty
    // clip marks a shot that is done.
    std::erase_if(m_shots, [](const Run& shot) { return !shot.clip; });
    if (m_vanishes && m_shots.empty()) Node().Destroy();
}

void AudioSource::Begin(Run& run, bool loop) {
    run.tone = Tone(run);
    run.voice = AudioDevice::Current().Play(run.clip, run.time, loop, run.tone);
    if (m_paused && run.voice) run.voice->SetPaused(true);
}

void AudioSource::Advance(Run& run, bool loop, float seconds) {
    constexpr float Late = 0.5f;
    if (!run.playing) {
        if (!run.clip || (run.ended += seconds) < Late) return;
        run.voice.reset();
        run.clip.reset();
        return;
    }
    if (run.delay > 0) {
        run.delay -= seconds;
        if (run.delay > 0) return;
        // What the frame has left after the delay already counts as playing: with 0.01 s of delay
        // and a frame of 0.016 s, the clip moves on by 0.006 s.
        seconds = -std::exchange(run.delay, 0.f);
        Begin(run, loop);
    }
    const float length = run.clip->Length();
    run.time += seconds * m_pitch;
    if (run.time >= length) {
        run.playing = loop;
        // A loop keeps the overshoot: 2.1 s in a clip of 2 s becomes 0.1 s.
        run.time = loop ? std::fmod(run.time, length) : 0;
        run.ended = 0;
    }
    const AudioTone tone = Tone(run);
    if (run.voice && tone != run.tone) run.voice->Change(tone);
    run.tone = tone;
}

AudioTone AudioSource::Tone(const Run& run) const {
    // The blend is a switch here, not a mixture: 0.5 is still heard everywhere alike, 0.6 from its
    // place.
    const bool spatial = m_spatialBlend > 0.5f;
    return {m_volume * run.volume, m_pitch, spatial, spatial ? FromListener(Node().Position()) : Vec3()};
}
