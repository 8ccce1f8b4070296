#pragma once
#include "client/data/DataGenerate.h"
#include "client/events/Callbacks.h"

/// What kind of asset a row of PreloadResourcesData means.
enum class ReloadResType {
    Prefab = 0,
    Sprite = 1,
    Texture = 2,
    RenderTexture = 3,
    AudioClip = 4,
    Material = 5,
    Shader = 6,
    TextAsset = 7
};
DESCRIBE_ENUM(ReloadResType, Prefab, Sprite, Texture, RenderTexture, AudioClip, Material, Shader, TextAsset)

/// An asset to have ready before the game begins; the key is its name.
struct PreloadResourcesDataGenerate : DataGenerateBase {
    int32_t m_instantiateNum = 0; // of a template: how many objects to make
    std::string m_description;
    bool m_createInstanceActive = false; // whether they stay visible
    ReloadResType m_ResType = ReloadResType::Prefab;
    bool m_UseLoad = true;
};
DESCRIBE(PreloadResourcesDataGenerate, m_instantiateNum, m_description, m_createInstanceActive, m_ResType, m_UseLoad)

/// Loads the assets of the table PreloadResourcesData, one a frame.
class PreloadManager {
public:
    /// The given rows come before those of the table. During a load they join it.
    static void StartLoad(std::vector<PreloadResourcesDataGenerate> more = {});

    static Signal<int, int> progressCallBack; // how many are done, of how many
    static ApplicationVoidCallback completedCallBack;
};
