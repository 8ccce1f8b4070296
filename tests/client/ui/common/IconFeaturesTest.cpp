#include "client/ui/common/IconFeatures.h"
#include "client/assets/TexturePackerHelper.h"
#include "client/tables/DataBasePlus.h"
#include "engine/render/Sprite.h"
#include "message/proto/reward_message_desc.pb.h"
#include "tables/character.h"
#include "tables/client_atlas.h"
#include "tables/client_currency.h"
#include "tables/client_exp.h"
#include "tables/item.h"
#include "tests/client/assets/References.h"
#include "tests/client/ui/WindowTest.h"
#include "tests/engine/Quiet.h"

namespace {
class IconFeaturesTest : public WindowTest {};

class AtlasTest : public WindowTest {
protected:
    AtlasTest()
        : WindowTest({{"tables/client_atlas.csv", "names\n-\n-\n-\n"
                                                  "1,1,,,,old/folder/Kit.png,icon_coin\n"
                                                  "1,2,,,,art/kit,icon_gone\n"
                                                  "1,3,,,,art/gone,icon_coin\n"
                                                  "1,4,,,,tables/item,icon_coin\n"}}) {}
};
}

TEST_F(IconFeaturesTest, EveryRowOfTheGameHasItsPicturesAndTexts) {
    const Quiet quiet;
    const auto expectIcons = [](std::string_view table, int id, std::initializer_list<IconFeatures::Icon> icons) {
        for (const IconFeatures::Icon& icon : icons) EXPECT_TRUE(icon) << table << " " << id;
    };
    for (const auto& row : DataBasePlus::GetDicInt<client_atlasCSVData>())
        expectIcons("client_atlas", row.Id, {TexturePackerHelper::GetSprite(row.Id)});
    for (const auto& row : DataBasePlus::GetDicInt<itemCSVData>()) {
        expectIcons("item", row.Id,
                    {IconFeatures::GetSpriteArticle(row.Id), IconFeaturesExpand::GetSpriteByTPacker(row.res_icon_path),
                     IconFeaturesExpand::GetSpriteByTPacker(*ParseNumber<int>(row.item_box))});
        EXPECT_FALSE(IconFeatures::GetNameArticle(row.Id).empty()) << row.Id;
    }
    for (const auto& row : DataBasePlus::GetDicInt<client_currencyCSVData>()) {
        expectIcons("client_currency", row.Id, {IconFeatures::GetSpriteCurrency(row.Id)});
        EXPECT_FALSE(IconFeatures::GetNameCurrency(row.Id).empty()) << row.Id;
        EXPECT_FALSE(IconFeatures::GetDescCurrency(row.Id).empty()) << row.Id;
    }
    for (const auto& row : DataBasePlus::GetDicInt<client_expCSVData>()) {
        expectIcons("client_exp", row.Id, {IconFeatures::GetSpriteExp(row.Id)});
        EXPECT_FALSE(IconFeatures::GetDescExp(row.Id).empty()) << row.Id;
    }
    for (const auto& row : DataBasePlus::GetDicInt<characterCSVData>()) {
        const int id = row.Id;
        expectIcons("character", id,
                    {IconFeatures::GetSpriteHeroAvatar(id), IconFeatures::GetSpriteHeroVerticalDrawing(id),
                     IconFeatures::GetSpriteHeroVerticalDrawingByHeroId(id),
                     IconFeatures::GetSpriteHeroProfessionicon(id), IconFeatures::GetSpriteHeroHaloByHeroId(id),
                     IconFeatures::GetSpriteHeroQualityByHeroId(id), IconFeatures::GetSpriteTopFrameByHeroId(id),
                     IconFeatures::GetSpriteHeroFrameByHeroID(id), IconFeatures::GetSpriteSmallFrameByHeroID(id),
                     IconFeatures::GetSpriteQualityIconByHeroID(id), IconFeatures::GetSpriteQualityIconBgByHeroID(id),
                     IconFeatures::GetSpriteCardIsBigPlusByHeroID(id),
                     IconFeatures::GetSpriteCardIsSmallPlusByHeroID(id)});
        EXPECT_FALSE(IconFeatures::GetHeroName(id).empty()) << id;
    }
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>());
}

TEST_F(IconFeaturesTest, AnIdWithoutARowHasNothing) {
    const Quiet quiet;
    EXPECT_EQ(IconFeatures::GetHeroName(99), "");
    EXPECT_EQ(IconFeatures::GetCardStarsByHeroID(99), 0);
    EXPECT_FALSE(IconFeatures::GetCardIsPlusByHeroID(99));
    EXPECT_FALSE(IconFeatures::GetSpriteSmallFrameByHeroID(99));
    EXPECT_FALSE(IconFeatures::GetItemCSVData(99));
    EXPECT_EQ(quiet.Lines(), std::vector<std::string>());

    EXPECT_FALSE(IconFeatures::GetSprite("no_such_picture"));
    const size_t said = quiet.Lines().size();
    EXPECT_FALSE(IconFeatures::GetSprite("no_such_picture"));
    EXPECT_EQ(quiet.Lines().size(), said) << "it isn't looked for twice";
}

TEST_F(IconFeaturesTest, RewardsListItemsThenCurrenciesThenExperience) {
    proto::RewardInfo reward;
    for (const int id : {1, 2}) reward.add_itemrewardlist()->set_templateid(id);
    reward.add_currencyrewardlist()->set_currency(3);
    for (const int type : {4, 5, 6}) reward.add_exprewardlist()->set_type(type);
    reward.add_herorewardlist(7);
    EXPECT_EQ(IconFeatures::GetRewardCount(reward), 6);

    std::string told;
    for (int i = -1; i < 8; ++i)
        IconFeatures::RefreshItem(
            reward, i, [&](const proto::SimpleItemInfo& item) { told += Str("item ", item.templateid(), " "); },
            [&](const proto::CurrencyInfo& currency) { told += Str("currency ", currency.currency(), " "); },
            [&](const proto::ExpInfo& exp) { told += Str("exp ", exp.type(), " "); });
    EXPECT_EQ(told, "item 1 item 2 currency 3 exp 4 exp 5 exp 6 ");

    int shown = 0;
    for (int i = 0; i < 6; ++i) IconFeatures::RefreshItem(reward, i, [&](const auto&) { ++shown; });
    IconFeatures::RefreshItem(reward, 0, nullptr, nullptr, nullptr);
    EXPECT_EQ(shown, 6);
}

TEST_F(AtlasTest, SaysWhichPictureIsMissing) {
    ASSERT_TRUE(TexturePackerHelper::GetSprite(1));
    EXPECT_EQ(TexturePackerHelper::GetSprite(1)->Name(), "icon_coin");
    const struct {
        int id;
        std::string line;
    } cases[] = {{9, "图集数据读取失败  ID：9"}, {2, "图片配置信息有误icon_gone"}, {3, "gone"}, {4, "item"}};
    for (const auto& [id, line] : cases) {
        const Quiet quiet;
        EXPECT_FALSE(TexturePackerHelper::GetSprite(id));
        ASSERT_FALSE(quiet.Lines().empty());
        EXPECT_NE(quiet.Lines()[0].find(line), std::string::npos) << quiet.Lines()[0];
    }
    EXPECT_EQ(References("kit"), 0);
}
