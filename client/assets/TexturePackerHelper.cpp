#include "client/assets/TexturePackerHelper.h"
#include "client/assets/OrNone.h"
#include "client/assets/ResourceManager.h"
#include "client/tables/DataBasePlus.h"
#include "engine/assets/NameTable.h"
#include "engine/render/Sprite.h"
#include "tables/client_atlas.h"

std::shared_ptr<Sprite> TexturePackerHelper::GetSprite(int templateId) {
    const auto table = DataBasePlus::GetDicData<client_atlasCSVData>();
    const client_atlasCSVData* row = table.Find(templateId);
    if (!row) {
        Log::Error("图集数据读取失败  ID：", templateId);
        return nullptr;
    }
    const std::string_view sheet = AssetPath(row->atlas_path).name;
    const auto sprites = OrNone([&] { return ResourceManager::loadSpriteAll(sheet); });
    if (sprites.empty()) return nullptr; // logged there
    const auto found = std::ranges::find(sprites, row->icon_name, &Sprite::Name);
    if (found != sprites.end()) return ResourceManager::Hold(*found, sheet);
    ResourceManager::DestoryAssetsCounter(sheet);
    Log::Error("图片配置信息有误", row->icon_name);
    Log::Error("TemplateID:", templateId);
    return nullptr;
}
