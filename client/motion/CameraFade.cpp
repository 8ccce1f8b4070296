/*
 * Runs a queue of darkness changes and paints the result as a black rectangle over the screen. The
 * static calls build one or two steps and hand them to `Start`, which first completes whatever is
 * still queued, then adds the new ones. From then on `OnFrame` works on the front step: it waits
 * out the delay, moves `m_alpha`, then takes the step off and tells its callback. `OnGui` only
 * reads `m_alpha`, which outlasts the queue, so a finished fade to black stays black.
 */
#include "client/motion/CameraFade.h"
#include "engine/object/Clock.h"
#include "engine/render/ScreenPainter.h"
#include "engine/scene/Camera.h"

Signal<> CameraFade::FadeCompleteCallBack;

namespace {
const bool s_resetWithTheRest = Services::OnReset([] { CameraFade::FadeCompleteCallBack.Clear(); });
}

void CameraFade::FadeIn(float fadeTime, CallBack<> completeCallBack, bool isForceAlpha, float delay) {
    Instance().Start({{CameraFadeType::FadeIn, fadeTime, delay, std::move(completeCallBack)}}, isForceAlpha);
}
void CameraFade::FadeOut(float fadeTime, CallBack<> completeCallBack, bool isForceAlpha, float delay) {
    Instance().Start({{CameraFadeType::FadeOut, fadeTime, delay, std::move(completeCallBack)}}, isForceAlpha);
}
void CameraFade::FadeInToOut(float fadeInTime, float afterInDelayTime, float fadeOutTime,
                             CallBack<> afterFadeInCallback, CallBack<> afterFadeOutCallback, float delay,
                             bool isForceAlpha) {
    Instance().Start({{CameraFadeType::FadeIn, fadeInTime, delay, std::move(afterFadeInCallback)},
                      {CameraFadeType::FadeOut, fadeOutTime, afterInDelayTime, std::move(afterFadeOutCallback)}},
                     isForceAlpha);
}

bool CameraFade::IsFading() { return Exists() && Instance().m_isFading; }
float CameraFade::Alpha() { return Exists() ? Instance().m_alpha : 0; }

// `fades` must hold at least one step, as its front is read. Without `isForceAlpha`, a fade that
// takes over from a running one drops its delay, so that the screen doesn't stand still half dark.
void CameraFade::Start(std::deque<CameraFadeData> fades, bool isForceAlpha) {
    CompleteAll();
    if (isForceAlpha)
        m_alpha = fades.front().fadeType == CameraFadeType::FadeIn ? 0 : 1;
    else if (m_isFading)
        fades.front().delay = 0;
    m_isFading = true;
    std::ranges::move(fades, std::back_inserter(m_fades));
}

void CameraFade::CompleteAll() {
    std::deque<CameraFadeData> fades = std::exchange(m_fades, {}); // a callback may start others
    while (!fades.empty()) {
        const CallBack<> done = std::move(fades.front().completeCallBack);
        fades.pop_front();
        try {
            done();
        } catch (...) {
            std::ranges::move(fades, std::back_inserter(m_fades)); // or the screen might stay black
            throw;
        }
    }
}

void CameraFade::OnFrame() {
    // Worked out before the step runs, so it stays true through the frame in which the last step
    // ends, its callbacks included.
    m_isFading = !m_fades.empty();
    if (!m_isFading) return;
    CameraFadeData& fade = m_fades.front();
    const float seconds = Clock::UnscaledDelta();
    if (fade.delay > 0) {
        fade.delay -= seconds;
        return;
    }
    const float end = fade.fadeType == CameraFadeType::FadeIn ? 1 : 0;
    // The speed is that of a full change: with a `fadeTime` of 0.5, a frame of 0.1 seconds moves
    // 0.2, and a start at 0.5 takes only half the time. The clamp lands exactly on 0 or 1, so the
    // comparison with `end` does come true, one frame before the callback.
    if (fade.fadeTime > 0 && m_alpha != end) {
        const float step = seconds / fade.fadeTime;
        m_alpha = std::clamp(m_alpha + (end > 0 ? step : -step), 0.f, 1.f);
        return;
    }
    m_alpha = end;
    // Taken out and popped before the call, because the callback may start another fade, which
    // swaps the queue and would leave `fade` dangling.
    const CallBack<> done = std::move(fade.completeCallBack);
    m_fades.pop_front();
    done();
    FadeCompleteCallBack();
}

void CameraFade::OnGui() {
    const Vec2 screen = Camera::ScreenSize();
    if (m_alpha > 0) ScreenPainter::Fill({0, 0, screen.x, screen.y}, {0, 0, 0, m_alpha});
}
