#pragma once
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"

/// Sprites that follow each other, such as a blinking eye: NAME.frames.json. Steps are tenths of a second.
class FrameAnimData : public Asset {
public:
    std::vector<std::shared_ptr<Sprite>> sprs;
    int interval = 0;   // steps of pause after each round
    float time = 3;     // steps that each sprite stays
    float timer = 0.1f; // seconds until the first step
};
DESCRIBE(FrameAnimData, sprs, interval, time, timer)

/// Shows such sprites on a picture of the interface. Its owner runs it, once a frame.
class FrameAnim {
public:
    using Sprites = std::vector<std::shared_ptr<Sprite>>;

    /// Without sprites the picture turns transparent.
    void Init(Ref<Image> img, Sprites sprs, int interval, float time = 3, float timer = 0.1f);
    void Init(Ref<Image> img, const FrameAnimData& data) {
        Init(std::move(img), data.sprs, data.interval, data.time, data.timer);
    }
    void Run() { Run(m_sprs); }
    /// The same, but with other sprites this time.
    void Run(const Sprites& sprs);
    /// Leaves the picture transparent.
    void Destroy();

private:
    void ChangeAnim(const Sprites& sprs);
    void SetAlpha(float alpha);

    Ref<Image> m_img;
    Sprites m_sprs;
    size_t m_index = 0; // the next sprite
    int m_interval = 0, m_frame = 0;
    bool m_isInterval = false; // in the pause after a round
    float m_time = 3, m_timer = 0.1f;
};
