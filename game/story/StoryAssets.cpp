#include "game/story/StoryAssets.h"
#include "engine/object/Log.h"
#include "engine/render/Sprite.h"
#include "game/story/StoryTables.h"
#include "tables/img_bg.h"
#include "tables/img_cg.h"
#include "tables/img_role.h"

void StoryAssets::Load(const StorySection& section) {
    Clear();
    struct Wanted {
        int session;
        std::string name;
    };
    std::vector<Wanted> wanted;
    const auto want = [&](int session, std::string name, std::string_view missing, int id) {
        if (name.empty())
            Log::Warning(missing, "\nID为:", id);
        else if (std::ranges::find(wanted, name, &Wanted::name) == wanted.end())
            wanted.push_back({session, std::move(name)});
    };
    for (const auto& row : section.backdrops)
        if (row.bg_img_id != 0)
            want(row.session_id, StoryAsset<img_bgCSVData>(row.bg_img_id), "背景图不存在哦", row.bg_img_id);
    for (const auto& row : section.pictures)
        if (row.effect_type == CGEffect::Picture)
            want(row.session_id, StoryAsset<img_cgCSVData>(row.cg_image_id), "CG图片不存在哦", row.cg_image_id);
    for (const auto& row : section.roles)
        want(row.session_id, StoryAsset<img_roleCSVData>(row.photo_id), "角色不存在哦", row.photo_id);
    std::ranges::stable_sort(wanted, std::ranges::greater(), &Wanted::session);
    for (Wanted& picture : wanted) m_names.push_back(std::move(picture.name));
}

void StoryAssets::Step() {
    if (m_names.empty()) return;
    const std::string name = std::move(m_names.back());
    m_names.pop_back();
    m_loaded.push_back(OrNone([&] { return ResourceManager::Hold<Sprite>(name); }));
}

void StoryAssets::Clear() {
    m_names.clear();
    m_loaded.clear();
}
