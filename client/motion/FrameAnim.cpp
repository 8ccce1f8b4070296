/*
 * Plays a list of sprites on an image by counting steps of a tenth of a second. `Init` shows the
 * first sprite, then each `Run` lets the timer fall and, when it is used up, counts a step and
 * lets `ChangeAnim` decide whether the next sprite is due.
 */
#include "client/motion/FrameAnim.h"
#include "engine/assets/Assets.h"
#include "engine/object/Clock.h"
#include "engine/object/Value.h"

namespace {
constexpr float Step = 0.1f;

// The comma turns the registration into a bool, so that it happens while statics are set up.
const bool s_known = (Assets::AddKind<FrameAnimData>({".frames.json"},
                                                     [](const std::string& text, const std::string&) {
                                                         auto data = std::make_shared<FrameAnimData>();
                                                         Read(ParseJson(text), *data);
                                                         return data;
                                                     }),
                      true);
}

void FrameAnim::Init(Ref<Image> img, Sprites sprs, int interval, float time, float timer) {
    m_img = std::move(img);
    m_sprs = std::move(sprs);
    m_interval = interval;
    m_time = time;
    m_timer = timer;
    if (m_sprs.empty()) {
        SetAlpha(0);
        return;
    }
    m_img->SetTint({});
    m_img->SetPicture(m_sprs.front());
}

void FrameAnim::Run(const Sprites& sprs) {
    m_timer -= Clock::Delta();
    if (m_timer > 0) return;
    // Set anew rather than added to, so a long frame counts as one step and no sprite is skipped.
    m_timer = Step;
    ++m_frame;
    ChangeAnim(sprs);
}

void FrameAnim::ChangeAnim(const Sprites& sprs) {
    if (sprs.empty() || !m_img) return;
    const float period = m_time + static_cast<float>(m_isInterval ? m_interval : 0);
    // Outside the pause, a `m_time` of 3 changes the sprite at steps 3, 6, 9 and so on.
    if (std::fmod(static_cast<float>(m_frame), period) != 0) return; // so it is for a period of 0
    m_img->SetPicture(sprs[m_index % sprs.size()]);
    // The remainder keeps the index valid when this call brings a shorter list than the last. With
    // three sprites, showing index 2 gives 3, which marks the end of the round and goes back to 0.
    m_index = m_index % sprs.size() + 1;
    m_isInterval = m_index == sprs.size();
    if (m_isInterval) m_index = 0;
}

void FrameAnim::Destroy() { SetAlpha(0); }

void FrameAnim::SetAlpha(float alpha) {
    if (!m_img) return;
    Color tint = m_img->Tint();
    tint.a = alpha;
    m_img->SetTint(tint);
}
