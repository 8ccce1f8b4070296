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
    const auto sheet = OrNone([&] { return ResourceManager::loadSpriteAll(AssetPath(row->atlas_path).name); });
    if (sheet.empty()) return nullptr; // logged there
    const auto found = std::ranges::find(sheet, row->icon_name, &Sprite::Name);
    if (found != sheet.end()) return *found;
    Log::Error("图片配置信息有误", row->icon_name);
    Log::Error("TemplateID:", templateId);
    return nullptr;
}
