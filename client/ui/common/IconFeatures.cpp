#include "client/ui/common/IconFeatures.h"
#include "client/assets/OrNone.h"
#include "client/assets/ResourceManager.h"
#include "client/assets/TexturePackerHelper.h"
#include "client/tables/DataBasePlus.h"
#include "client/texts/LanguageManage.h"
#include "engine/assets/AssetService.h"
#include "engine/render/Sprite.h"
#include "message/proto/reward_message_desc.pb.h"
#include "tables/character.h"
#include "tables/character_card_quality.h"
#include "tables/client_camp_icon.h"
#include "tables/client_currency.h"
#include "tables/client_exp.h"
#include "tables/client_res_photo.h"
#include "tables/item.h"
#include "tables/rarityimg.h"
#include <set>

// Tables are asked anew each time, which costs next to nothing: an update that brings other ones is seen at once.

namespace {
using Icon = IconFeatures::Icon;
constexpr int NoId = -1;

template<class Row> const Row* RowOf(int id) { return DataBasePlus::GetDicInt<Row>().Find(id); }

/// A column's value, or an empty one.
template<class Row, class Column> auto ValueOf(int id, Column column) {
    const Row* row = RowOf<Row>(id);
    return row ? (*row).*column : std::remove_cvref_t<decltype((*row).*column)>();
}
/// The picture whose number stands in a column.
template<class Row, class Column> Icon IconOf(int id, Column column) {
    const Row* row = RowOf<Row>(id);
    return row ? TexturePackerHelper::GetSprite(static_cast<int>((*row).*column)) : nullptr;
}
/// The frame for the quality that a row names.
template<class Row> Icon FrameOf(int id) {
    const Row* row = RowOf<Row>(id);
    return row ? IconOf<rarityimgCSVData>(static_cast<int>(row->rarityid), &rarityimgCSVData::shopimg) : nullptr;
}
/// The text whose number stands in a column.
template<class Row, class Column> std::string LangOf(int id, Column column) {
    const Row* row = RowOf<Row>(id);
    return row ? LanguageManage::GetLang((*row).*column) : "";
}

/// Names of pictures that are missing, which the log has said already.
struct State {
    std::set<std::string, std::less<>> missing;
};
}

const itemCSVData* IconFeatures::GetItemCSVData(int itemId) { return RowOf<itemCSVData>(itemId); }
Icon IconFeatures::GetSpriteArticle(int itemId) { return IconOf<itemCSVData>(itemId, &itemCSVData::res_photo_path); }
Icon IconFeatures::GetSpriteCurrency(int currencyId) {
    return IconOf<client_currencyCSVData>(currencyId, &client_currencyCSVData::res_photo_path);
}
Icon IconFeatures::GetSpriteExp(int expId) {
    return IconOf<client_expCSVData>(expId, &client_expCSVData::res_icon_path);
}
Icon IconFeatures::GetFrameArticle(int itemId) {
    const itemCSVData* row = GetItemCSVData(itemId);
    return row ? TexturePackerHelper::GetSprite(ParseNumber<int>(row->item_box).value_or(0)) : nullptr;
}
Icon IconFeatures::GetFrameCurrency(int currencyId) { return FrameOf<client_currencyCSVData>(currencyId); }
Icon IconFeatures::GetFrameExp(int expId) { return FrameOf<client_expCSVData>(expId); }
std::string IconFeatures::GetNameArticle(int itemId) { return ValueOf<itemCSVData>(itemId, &itemCSVData::C_name); }
std::string IconFeatures::GetNameCurrency(int currencyId) {
    return LangOf<client_currencyCSVData>(currencyId, &client_currencyCSVData::namelangid);
}
std::string IconFeatures::GetNameExp(int expId) {
    return LangOf<client_expCSVData>(expId, &client_expCSVData::namelangid);
}
std::string IconFeatures::GetDescArticle(int itemId) { return LangOf<itemCSVData>(itemId, &itemCSVData::Desc); }
std::string IconFeatures::GetDescCurrency(int currencyId) {
    return LangOf<client_currencyCSVData>(currencyId, &client_currencyCSVData::Desc);
}
std::string IconFeatures::GetDescExp(int expId) {
    return LangOf<client_expCSVData>(expId, &client_expCSVData::desclangid);
}

const characterCSVData* IconFeatures::GetHeroData(int heroId) { return RowOf<characterCSVData>(heroId); }
std::string IconFeatures::GetHeroName(int heroId) {
    return LangOf<characterCSVData>(heroId, &characterCSVData::namelangiId);
}
std::string IconFeatures::GetNameHero(int heroId) {
    return ValueOf<characterCSVData>(heroId, &characterCSVData::C_name);
}
std::string IconFeatures::GetHeroOccupation(int heroId) {
    return ValueOf<characterCSVData>(heroId, &characterCSVData::Desc);
}
std::string IconFeatures::GetDescHero(int heroId) { return LangOf<characterCSVData>(heroId, &characterCSVData::Desc); }
Icon IconFeatures::GetSpriteHeroAvatar(int heroId) {
    return IconOf<characterCSVData>(heroId, &characterCSVData::res_head);
}
Icon IconFeatures::GetSpriteHeroProfessionicon(int heroId) {
    return IconOf<characterCSVData>(heroId, &characterCSVData::professionicon);
}
Icon IconFeatures::GetSpriteHeroVerticalDrawingByHeroId(int heroId) {
    return IconOf<characterCSVData>(heroId, &characterCSVData::res_photo);
}
Icon IconFeatures::GetSpriteHeroVerticalDrawing(int photoId) {
    const auto row = RowOf<client_res_photoCSVData>(photoId);
    return row ? GetSprite(row->res_path) : nullptr;
}
Icon IconFeatures::GetSpriteHeroHalo(int campId) {
    const auto row = RowOf<client_camp_iconCSVData>(campId);
    if (!row) return nullptr;
    const std::optional<int> icon = ParseNumber<int>(row->icon_path);
    if (!icon) throw std::runtime_error(Str("the icon of camp ", campId, " is no number: ", row->icon_path));
    return TexturePackerHelper::GetSprite(*icon);
}
Icon IconFeatures::GetSpriteHeroHaloByHeroId(int heroId) {
    const auto hero = GetHeroData(heroId);
    return hero ? GetSpriteHeroHalo(static_cast<int>(hero->camptypeId)) : nullptr;
}

using Quality = character_card_qualityCSVData;
const Quality* IconFeatures::GetHeroQuality(int qualityId) { return RowOf<Quality>(qualityId); }
const Quality* IconFeatures::GetHeroQualityByHeroId(int heroId) { return GetHeroQuality(QualityOf(heroId)); }
Icon IconFeatures::GetSpriteHeroQuality(int qualityId) { return IconOf<Quality>(qualityId, &Quality::frame); }
Icon IconFeatures::GetSpriteTopFrame(int qualityId) { return IconOf<Quality>(qualityId, &Quality::frame_top); }
Icon IconFeatures::GetSpriteHeroFrame(int qualityId) { return IconOf<Quality>(qualityId, &Quality::frame_camp); }
Icon IconFeatures::GetSpriteSmallFrame(int qualityId) { return IconOf<Quality>(qualityId, &Quality::small_frame); }
Icon IconFeatures::GetSpriteQualityIcon(int qualityId) { return IconOf<Quality>(qualityId, &Quality::icon); }
Icon IconFeatures::GetSpriteQualityIconBg(int qualityId) { return IconOf<Quality>(qualityId, &Quality::frame_quality); }
Icon IconFeatures::GetSpriteCardIsBigPlus(int qualityId) { return IconOf<Quality>(qualityId, &Quality::plus); }
Icon IconFeatures::GetSpriteCardIsSmallPlus(int qualityId) { return IconOf<Quality>(qualityId, &Quality::head_plus); }
bool IconFeatures::GetCardIsPlus(int qualityId) { return ValueOf<Quality>(qualityId, &Quality::is_plus) == 1; }
int IconFeatures::GetCardStars(int qualityId) {
    return static_cast<int>(ValueOf<Quality>(qualityId, &Quality::star_num));
}
int IconFeatures::QualityOf(int heroId) {
    const auto hero = GetHeroData(heroId);
    return hero ? static_cast<int>(hero->qualityId) : NoId;
}

Icon IconFeatures::GetSprite(std::string_view path) {
    auto& missing = AssetService<State>().missing;
    if (missing.contains(path)) return nullptr;
    Icon icon = OrNone([&] { return ResourceManager::Hold<Sprite>(path); });
    if (!icon) missing.emplace(path);
    return icon;
}

int IconFeatures::GetRewardCount(const proto::RewardInfo& reward) {
    return reward.itemrewardlist_size() + reward.currencyrewardlist_size() + reward.exprewardlist_size();
}

void IconFeatures::RefreshItem(const proto::RewardInfo& reward, int index,
                               const std::function<void(const proto::SimpleItemInfo&)>& actionSimple,
                               const std::function<void(const proto::CurrencyInfo&)>& actionCurrency,
                               const std::function<void(const proto::ExpInfo&)>& actionExp) {
    if (index < 0) return;
    const auto tryList = [&index](const auto& list, const auto& action) {
        const bool isHere = index < list.size();
        if (isHere && action) action(list[index]);
        index -= list.size();
        return isHere;
    };
    tryList(reward.itemrewardlist(), actionSimple) || tryList(reward.currencyrewardlist(), actionCurrency) ||
        tryList(reward.exprewardlist(), actionExp);
}

Icon IconFeaturesExpand::GetSpriteByTPacker(int id) { return TexturePackerHelper::GetSprite(id); }
