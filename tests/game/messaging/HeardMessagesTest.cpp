#include "client/messaging/ServerMessages.h"
#include "client/tables/StringPlus.h"
#include "engine/object/Engine.h"
#include <algorithm>
#include <gtest/gtest.h>

namespace {
/// What the server sends on its own or as an answer, and some feature has to take in.
constexpr std::string_view Messages =
    "GC_SCENE_INFO GC_ENTER_SCENE GC_BAG_UPDATE GC_ITEM_UPDATE GC_REMOVE_ITEM GC_PROPERTY_CHANGED_STRING "
    "GC_OPEN_CHANGE_NAME_DLG GC_OPEN_BUY_POWER_DLG GC_BUY_POWER GC_COST_FAIL_DLG GC_POWER_TIPS GC_FORMATION_INFO "
    "GC_LEVEL_UP GC_RECHARGE GC_RECHARGE_INFO GC_SYSTEM_MESSAGE GC_SHOW_OPTION_DLG GC_CHAT_MSG GC_HERO_LIST "
    "GC_ADD_HERO GC_HERO_LEVE_UP GC_REMOVE_HERO GC_HERO_QUALITY_UP GC_HERO_RESOLVE GC_HERO_BACK_LEVEL "
    "GC_OPEN_SHARED_CRYSTAL_DLG GC_UPDATE_SHARED_CRYSTAL_INFO GC_MISSION_BATTLE_REPORT GC_OPEN_MISSION_STAGE "
    "GC_OPEN_MISSION_STORY GC_ENTER_MISSION_STAGE_MAP GC_DRAW_MISSION_STAGE_REWARD GC_MAIL_LIST GC_MAIL_UPDATE "
    "GC_DELETE_MAIL GC_DRAW_MAIL_ATTACH GC_FUNC_LIST GC_FUNC_UPDATE GC_BULLET_SCREEN_LIST GC_SHOP_INFO GC_SHOP_BUY "
    "GC_OPEN_TOWER GC_RED_POINT_LIST GC_RED_POINT_UPDATE GC_OPEN_RECRUIT GC_RECRUIT_INFO GC_DRAW_FLOOR_REWARD "
    "GC_QUESTION_ADDRESS GC_GUIDE_STEP GC_GUIDE_STEP_INIT GC_GUIDE_MISSION_INFO GC_FRIEND_LIST "
    "GC_FRIEND_APPLY_LIST GC_ADD_FRIEND GC_AGREE_FRIEND_APPLY GC_REFUSE_FRIEND_APPLY GC_AGREE_ALL_FRIEND_APPLY "
    "GC_REFUSE_ALL_FRIEND_APPLY GC_DELETE_FRIEND GC_FIND_FRIEND GC_TEST";

/// Those whose features are yet to come. A feature takes its own out.
constexpr std::string_view ToCome =
    "GC_FORMATION_INFO GC_RECHARGE GC_RECHARGE_INFO GC_HERO_QUALITY_UP "
    "GC_HERO_RESOLVE GC_HERO_BACK_LEVEL GC_OPEN_SHARED_CRYSTAL_DLG GC_UPDATE_SHARED_CRYSTAL_INFO "
    "GC_MISSION_BATTLE_REPORT";
}

TEST(ServerMessages, AreHeardBySomebody) {
    Engine::Reset();
    ServerMessages::Init();
    const std::vector<std::string_view> toCome = StringPlus::SplitDelimiter(' ', ToCome);
    std::string unheard;
    for (const std::string_view name : StringPlus::SplitDelimiter(' ', Messages))
        if (!NetEventCenter::HasListener(FindMessageKind(name)->id) && std::ranges::find(toCome, name) == toCome.end())
            unheard += Str(name, " ");
    EXPECT_EQ(unheard, "");
    Engine::Reset();
}
