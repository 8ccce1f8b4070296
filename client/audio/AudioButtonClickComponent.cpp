#include "client/audio/AudioButtonClickComponent.h"
#include "client/assets/ResourceManager.h"
#include "client/audio/AudioPlayManager.h"
#include "engine/object/Log.h"
#include "engine/ui/Control.h"

COMPONENT(AudioButtonClickComponent)

void AudioButtonClickComponent::OnCreate() {
    Node().Get<Control>()->Touched.Add(*this, &AudioButtonClickComponent::OnClick);
}

void AudioButtonClickComponent::OnClick() {
    if (ResourceManager::GetResourceIsExist(audioName))
        AudioPlayManager::PlaySFX2D(audioName, {.volumeScale = volume});
    else
        Log::Error("不存在音频文件：", audioName);
}
