#include "client/assets/ResourceManager.h"
#include "client/motion/AnimSystem.h"
#include "client/motion/FrameAnim.h"
#include "engine/object/Log.h"

/// Shows how faces move, for the artists: one blinks, one talks.
class Role_Expression_Test : public Component {
private:
    SETTINGS(Role_Expression_Test, mouth, eye, mouthData, eyeData)

    void OnStart() override {
        const std::shared_ptr<FrameAnimData> blink = ResourceManager::Hold<FrameAnimData>("AnimEye");
        Log::Error("AnimEye: ", blink ? blink->sprs.size() : 0);
        if (!eyeData || !mouthData) throw std::runtime_error("a face needs sprites for its eyes and its mouth");
        m_eyeFrameAnim.Init(eye, *eyeData);
        m_mouthFrameAnim.Init(mouth, *mouthData);
        AnimSystem::Scale({.target = eye->Node().Parent(), .from = Vec3(0.5f, 1, 1), .to = {1, 1, 1}, .time = 3});
    }
    void OnFrame() override {
        m_mouthFrameAnim.Run();
        m_eyeFrameAnim.Run();
    }

    Ref<Image> mouth, eye;
    std::shared_ptr<FrameAnimData> mouthData, eyeData;
    FrameAnim m_mouthFrameAnim, m_eyeFrameAnim;
};
COMPONENT(Role_Expression_Test)
