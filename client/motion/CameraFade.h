#pragma once
#include "client/app/Singleton.h"
#include "client/events/Callbacks.h"
#include <deque>

/// Darkens the whole screen, interface and all, and clears it again. It runs on real seconds, and the player can still
/// use what it covers.
///
///     CameraFade::FadeInToOut(0.5f, 0.1f, 0.4f, [] { /* the screen is black */ });
///
/// A new fade goes on from the darkness that is there. Those that it takes the place of are done at once: their
/// callbacks run inside the call.
class CameraFade : public StagelSingleton<CameraFade> {
public:
    /// To black. `isForceAlpha` starts from a clear screen, whatever it is now.
    static void FadeIn(float fadeTime, CallBack<> completeCallBack = {}, bool isForceAlpha = false, float delay = 0);
    /// From black. `isForceAlpha` starts from full black.
    static void FadeOut(float fadeTime, CallBack<> completeCallBack = {}, bool isForceAlpha = false, float delay = 0);
    /// To black and back, with a rest between.
    static void FadeInToOut(float fadeInTime, float afterInDelayTime, float fadeOutTime,
                            CallBack<> afterFadeInCallback = {}, CallBack<> afterFadeOutCallback = {}, float delay = 0,
                            bool isForceAlpha = false);

    /// Until the frame after the last fade.
    static bool IsFading();
    /// How dark it is, from 0 to 1.
    static float Alpha();

    /// After every fade that came to its end by itself.
    static Signal<> FadeCompleteCallBack;

private:
    enum class CameraFadeType { FadeIn, FadeOut };
    struct CameraFadeData {
        CameraFadeType fadeType;
        float fadeTime, delay;
        CallBack<> completeCallBack;
    };

    void Start(std::deque<CameraFadeData> fades, bool isForceAlpha);
    void CompleteAll();
    void OnFrame() override;
    void OnGui() override;

    std::deque<CameraFadeData> m_fades; // the first one runs
    float m_alpha = 0;
    bool m_isFading = false;
};
