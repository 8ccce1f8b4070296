#include "engine/animation/Animator.h"
#include "engine/ui/Button.h"
#include "engine/video/VideoPlayer.h"

namespace {
/// The recruiting film without the game: towards the end of the film a bottle appears that two buttons shake and send
/// off.
class VedioContorl : public Component {
    SETTINGS(VedioContorl, videoPlayer, UIObj, VedioObj, imageBG, pingZi, animator, btStart, btEnd)

    void OnStart() override {
        videoPlayer->Ended.Add([this] { VedioObj->SetActive(false); });
        btStart->AddListenerOne([this] { StartShake(); });
        btEnd->AddListenerOne([this] { FinishShake(); });
    }
    void OnFrame() override {
        const std::shared_ptr<VideoClip>& film = videoPlayer->Clip();
        if (!film) return;
        const float part = static_cast<float>(videoPlayer->Frame()) / static_cast<float>(film->FrameCount());
        if (part < 0.73f) return;
        pingZi->SetActive(true);
        btStart->Node().SetActive(true);
        if (part < 0.99f) return;
        imageBG->SetTint({1, 1, 1, 1});
        UIObj->SetActive(true);
    }
    void StartShake() {
        animator->SetTrigger("startShake");
        btEnd->Node().SetActive(true);
    }
    void FinishShake() {
        animator->SetTrigger("shakeFinish");
        StartRoutine(LeaveMz());
    }
    Routine LeaveMz() {
        co_await Seconds(2);
        animator->SetTrigger("leave");
    }

    Ref<VideoPlayer> videoPlayer;
    Ref<Scenode> UIObj, VedioObj, pingZi;
    Ref<Image> imageBG;
    Ref<Animator> animator;
    Ref<Button> btStart, btEnd;
};
COMPONENT(VedioContorl)
}
