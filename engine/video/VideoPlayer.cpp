#include "engine/video/VideoPlayer.h"
#include "engine/object/Clock.h"
#include "engine/object/Log.h"
#include "engine/video/FilmStream.h"

COMPONENT(VideoPlayer)

VideoPlayer::VideoPlayer() = default;
VideoPlayer::~VideoPlayer() = default;

void VideoPlayer::SetClip(std::shared_ptr<VideoClip> clip) {
    Stop();
    m_clip = std::move(clip);
}

void VideoPlayer::SetTarget(Ref<RawImage> target) {
    ShowPicture(nullptr);
    m_target = std::move(target);
}

void VideoPlayer::Prepare() {
    if (m_clip && !m_stream) m_stream = std::make_unique<FilmStream>(m_clip, m_time);
}

void VideoPlayer::Play() {
    if (!m_clip) return;
    if (m_time >= m_clip->Length()) SetTime(0);
    Prepare();
    m_playing = true;
    if (!m_clip->Sound()) return;
    if (!m_sound) m_sound = Node().Add<AudioSource>();
    m_sound->SetClip(m_clip->Sound());
    m_sound->SetTime(m_time);
    m_sound->Play();
}

void VideoPlayer::Pause() {
    m_playing = false;
    if (m_sound) m_sound->Pause();
}

void VideoPlayer::Stop() {
    m_playing = false;
    m_time = 0;
    m_stream.reset();
    ShowPicture(nullptr);
    if (m_sound) m_sound->Stop();
}

void VideoPlayer::SetTime(float seconds) {
    m_time = m_clip ? std::clamp(seconds, 0.f, m_clip->Length()) : 0;
    m_stream.reset();
    if (m_playing) Play();
}

int VideoPlayer::Frame() const {
    if (!m_clip) return 0;
    return std::min(static_cast<int>(m_time * m_clip->FrameRate() + 0.001f), m_clip->FrameCount());
}

void VideoPlayer::SetFrame(int frame) {
    if (m_clip) SetTime(static_cast<float>(frame) / m_clip->FrameRate());
}

void VideoPlayer::OnEnable() {
    if (m_autoplay) Play();
}

void VideoPlayer::OnFrame() {
    if (!m_playing || AudioDevice::IsSuspended()) return;
    m_time += Clock::UnscaledDelta();
    if (std::optional<FilmStream::Pixels> pixels = m_stream->Take(m_time)) {
        if (!m_picture) ShowPicture(std::make_shared<Texture>(m_clip->Width(), m_clip->Height()));
        m_picture->Write(0, 0, m_clip->Width(), m_clip->Height(), *pixels);
    }
    const std::string failure = m_stream->TakeFailure();
    if (!failure.empty()) Log::Error(m_clip->Name(), ": ", failure);
    if (failure.empty() && m_time < m_clip->Length()) return;

    const bool again = m_loop && failure.empty();
    m_playing = again;
    if (again) {
        SetTime(std::fmod(m_time, m_clip->Length()));
    } else {
        m_time = m_clip->Length();
        m_stream.reset(); // the last picture stays, those that came too late go
    }
    Ended();
}

void VideoPlayer::ShowPicture(std::shared_ptr<Texture> picture) {
    m_picture = std::move(picture);
    const Ref<RawImage> target = m_target ? m_target : Node().Get<RawImage>();
    if (target) target->SetPicture(m_picture);
}
