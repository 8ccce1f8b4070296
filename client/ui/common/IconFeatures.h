#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>

class Sprite;
struct characterCSVData;
struct character_card_qualityCSVData;
struct itemCSVData;
namespace proto {
class CurrencyInfo;
class ExpInfo;
class RewardInfo;
class SimpleItemInfo;
}

/// What screens show for an id: its pictures, its name, its description. Heroes go by their template id.
///
/// An id without a row gives null, an empty text, 0 or false. A picture stays loaded for as long as somebody shows it.
class IconFeatures {
public:
    using Icon = std::shared_ptr<Sprite>;

    // Items, currencies, kinds of experience.
    static const itemCSVData* GetItemCSVData(int itemId);
    static Icon GetSpriteArticle(int itemId);
    static Icon GetSpriteCurrency(int currencyId);
    static Icon GetSpriteExp(int expId);
    /// The frame around it, by its quality.
    static Icon GetFrameArticle(int itemId);
    static Icon GetFrameCurrency(int currencyId);
    static Icon GetFrameExp(int expId);
    static std::string GetNameArticle(int itemId);
    static std::string GetNameCurrency(int currencyId);
    static std::string GetNameExp(int expId);
    static std::string GetDescArticle(int itemId);
    static std::string GetDescCurrency(int currencyId);
    static std::string GetDescExp(int expId);

    // Heroes.
    static const characterCSVData* GetHeroData(int heroId);
    /// In the present language, and as the table has it.
    static std::string GetHeroName(int heroId);
    static std::string GetNameHero(int heroId);
    static std::string GetHeroOccupation(int heroId);
    static std::string GetDescHero(int heroId);
    static Icon GetSpriteHeroAvatar(int heroId);
    static Icon GetSpriteHeroProfessionicon(int heroId);
    /// The card's picture.
    static Icon GetSpriteHeroVerticalDrawingByHeroId(int heroId);
    /// The picture of the table client_res_photo.
    static Icon GetSpriteHeroVerticalDrawing(int photoId);
    /// The mark of a camp.
    static Icon GetSpriteHeroHalo(int campId);
    static Icon GetSpriteHeroHaloByHeroId(int heroId);

    // How a card of some quality looks.
    static const character_card_qualityCSVData* GetHeroQuality(int qualityId);
    static Icon GetSpriteHeroQuality(int qualityId);
    static Icon GetSpriteTopFrame(int qualityId);
    static Icon GetSpriteHeroFrame(int qualityId);
    static Icon GetSpriteSmallFrame(int qualityId);
    static Icon GetSpriteQualityIcon(int qualityId);
    static Icon GetSpriteHeroQualityIcon(int qualityId) { return GetSpriteQualityIcon(qualityId); }
    static Icon GetSpriteQualityIconBg(int qualityId);
    static Icon GetSpriteCardIsBigPlus(int qualityId);
    static Icon GetSpriteCardIsSmallPlus(int qualityId);
    static bool GetCardIsPlus(int qualityId);
    static int GetCardStars(int qualityId);

    // The same for the quality that a hero has.
    static const character_card_qualityCSVData* GetHeroQualityByHeroId(int heroId);
    static Icon GetSpriteHeroQualityByHeroId(int heroId) { return GetSpriteHeroQuality(QualityOf(heroId)); }
    static Icon GetSpriteTopFrameByHeroId(int heroId) { return GetSpriteTopFrame(QualityOf(heroId)); }
    static Icon GetSpriteHeroFrameByHeroID(int heroId) { return GetSpriteHeroFrame(QualityOf(heroId)); }
    static Icon GetSpriteSmallFrameByHeroID(int heroId) { return GetSpriteSmallFrame(QualityOf(heroId)); }
    static Icon GetSpriteQualityIconByHeroID(int heroId) { return GetSpriteQualityIcon(QualityOf(heroId)); }
    static Icon GetSpriteHeroQualityIconByHeroId(int heroId) { return GetSpriteQualityIcon(QualityOf(heroId)); }
    static Icon GetSpriteQualityIconBgByHeroID(int heroId) { return GetSpriteQualityIconBg(QualityOf(heroId)); }
    static Icon GetSpriteCardIsBigPlusByHeroID(int heroId) { return GetSpriteCardIsBigPlus(QualityOf(heroId)); }
    static Icon GetSpriteCardIsSmallPlusByHeroID(int heroId) { return GetSpriteCardIsSmallPlus(QualityOf(heroId)); }
    static bool GetCardIsPlusByHeroID(int heroId) { return GetCardIsPlus(QualityOf(heroId)); }
    static int GetCardStarsByHeroID(int heroId) { return GetCardStars(QualityOf(heroId)); }

    /// A picture by the name of its resource, which tables call a path.
    static Icon GetSprite(std::string_view path);

    // A reward's entries in the order in which screens list them: items, currencies, experience. Heroes don't count.
    static int GetRewardCount(const proto::RewardInfo& reward);
    /// Hands the entry at `index` to the action for its kind; does nothing when either is missing.
    static void RefreshItem(const proto::RewardInfo& reward, int index,
                            const std::function<void(const proto::SimpleItemInfo&)>& actionSimple,
                            const std::function<void(const proto::CurrencyInfo&)>& actionCurrency,
                            const std::function<void(const proto::ExpInfo&)>& actionExp);
    /// One action for all kinds: `[&](const auto& entry) { Show(cell, entry); }`.
    template<class Action> static void RefreshItem(const proto::RewardInfo& reward, int index, const Action& action) {
        RefreshItem(reward, index, std::cref(action), std::cref(action), std::cref(action));
    }

private:
    static int QualityOf(int heroId);
};

struct IconFeaturesExpand {
    /// A picture by its number in the table client_atlas.
    static IconFeatures::Icon GetSpriteByTPacker(int id);
};
