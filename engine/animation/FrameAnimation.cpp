#include "engine/animation/FrameAnimation.h"
#include "engine/object/Clock.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/ui/Image.h"

COMPONENT(FrameAnimation)

void FrameAnimation::SetFrames(std::vector<std::shared_ptr<Sprite>> frames, float seconds, float pause) {
    m_frames = std::move(frames);
    m_seconds = seconds;
    m_pause = pause;
    OnEnable();
}

void FrameAnimation::OnEnable() {
    m_time = 0;
    Show(0);
}

void FrameAnimation::OnFrame() {
    if (m_frames.empty() || m_seconds <= 0) return;
    m_time = std::fmod(m_time + Clock::Delta(), m_seconds * m_frames.size() + m_pause);
    const size_t frame = std::min(static_cast<size_t>(m_time / m_seconds), m_frames.size() - 1);
    if (frame != m_shown) Show(frame);
}

void FrameAnimation::Show(size_t frame) {
    m_shown = frame;
    if (frame >= m_frames.size()) return;
    if (const Ref<Image> image = Node().Get<Image>()) image->SetPicture(m_frames[frame]);
    if (const Ref<SpriteRenderer> renderer = Node().Get<SpriteRenderer>()) renderer->SetPicture(m_frames[frame]);
}
