#pragma once
#include "engine/object/Scenode.h"
#include "engine/render/Sprite.h"

/// Shows one sprite after the other on the picture of its object, over and over, with a pause after each round.
class FrameAnimation : public Component {
public:
    /// Each frame stays for so many seconds, the last one for the pause longer.
    void SetFrames(std::vector<std::shared_ptr<Sprite>> frames, float seconds = 0.1f, float pause = 0);

private:
    SETTINGS(FrameAnimation, m_frames, m_seconds, m_pause)
    void OnEnable() override;
    void OnFrame() override;
    void Show(size_t frame);

    std::vector<std::shared_ptr<Sprite>> m_frames;
    float m_seconds = 0.1f, m_pause = 0, m_time = 0;
    size_t m_shown = 0;
};
