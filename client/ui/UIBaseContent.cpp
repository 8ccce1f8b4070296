/*
 * Fills texts, images and model views by object name, and keeps the models and tweens that have to
 * end with their window or item. The language methods fetch their text and pass it on to SetText;
 * a model for a RawImage goes through CreateModelShow, so that one list holds all models. The
 * conversions at the end scale places by the root of a camera's canvas.
 */
#include "client/assets/ResourceManager.h"
#include "client/motion/AnimSystem.h"
#include "client/texts/LanguageManager.h"
#include "client/ui/UIBase.h"
#include "client/ui/UILayerManager.h"
#include "client/ui/UIManager.h"
#include "client/ui/components/UIModelShowTool.h"
#include "client/ui/components/WIXELTool.h"
#include "engine/object/Log.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"

// What a window or an item shows, and removes when it ends.

void UIBase::SetText(std::string_view name, std::string content) {
    Get<Text>(name).SetText(ReplaceAll(content, "\\n", "\n"));
}

void UIBase::SetTextByLanguage(std::string_view name, std::string_view contentID, const LanguageManager::Params& params,
                               std::string moduleName) {
    SetText(name, LanguageManager::GetContent(std::move(moduleName), contentID, params));
}

void UIBase::SetTextByLanguagePath(std::string_view name, std::string_view languagePath,
                                   const LanguageManager::Params& params) {
    SetText(name, LanguageManager::GetContentByKey(languagePath, params));
}

void UIBase::SetImageSprite(Image& image, std::string_view spriteName, bool isNativeSize) {
    if (!ResourceManager::GetResourceIsExist(spriteName))
        return Log::Error("SetImageSprite 资源不存在! ->", spriteName, "<-");
    WIXELTool::SetImageSprite(image, spriteName, isNativeSize);
}

void UIBase::SetImageSprite(std::string_view name, std::string_view spriteName, bool isNativeSize) {
    SetImageSprite(Get<Image>(name), spriteName, isNativeSize);
}

Ref<UIModelShowData> UIBase::CreateModelShow(std::string_view modelName, const ModelShowSettings& settings) {
    return m_modelList.emplace_back(UIModelShowTool::CreateModelData(modelName, settings));
}

Ref<UIModelShowData> UIBase::SetRawImageByModelShowCamera(std::string_view rawimageName, std::string_view modelName,
                                                          const ModelShowSettings& settings) {
    // Looked up first: it throws for an unknown name, and then no model has been made yet.
    RawImage& image = Get<RawImage>(rawimageName);
    const Ref<UIModelShowData> data = CreateModelShow(modelName, settings);
    image.SetPicture(data->renderTexture);
    return data;
}

void UIBase::RemoveModelShowCamera(const Ref<UIModelShowData>& data) {
    // Taken off the list, so that CleanModelShowCameraList does not dispose of it a second time.
    std::erase(m_modelList, data);
    UIModelShowTool::DisposeModelShow(data);
}

void UIBase::CleanModelShowCameraList() {
    for (const Ref<UIModelShowData>& data : std::exchange(m_modelList, {})) UIModelShowTool::DisposeModelShow(data);
}

void UIBase::AddAnimData(Ref<AnimData> animData) {
    // References to tweens that are gone have become empty; without this they would pile up until
    // the screen ends.
    std::erase(m_animDataList, nullptr); // a screen may stay open, and start tweens, for hours
    m_animDataList.push_back(std::move(animData));
}

void UIBase::CleanAnim() {
    for (const Ref<AnimData>& anim : std::exchange(m_animDataList, {}))
        if (anim) AnimSystem::StopAnim(anim);
}

namespace {
Vec3 ScaleOf(std::string_view cameraKey) {
    // Only the scale of the root counts here, not its position or rotation.
    return UIManager::Layers().GetUICameraDataByKey(cameraKey).m_root->LocalScale();
}
}

Vec3 UIBase::WorldPosToUIPos(Vec3 worldPos, std::string_view cameraKey) const {
    const Vec3 scale = ScaleOf(cameraKey);
    // With a scale of 0.01 on each axis, a world x of 2 becomes 200 on the canvas.
    return {worldPos.x / scale.x, worldPos.y / scale.y, worldPos.z / scale.z};
}
// Undoes WorldPosToUIPos for the same camera key: 200 times 0.01 is 2 again.
Vec3 UIBase::UIPosToWorldPos(Vec3 UIPos, std::string_view cameraKey) const { return UIPos * ScaleOf(cameraKey); }
