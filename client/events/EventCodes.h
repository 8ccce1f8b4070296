#pragma once
#include <cstdint>
#include <string>

namespace proto {
class GCChangeNameBuf;
class GCDailyQuestListBuf;
class GCDrawDailyQuestRewardBoxBuf;
class GCFinishDailyQuestBuf;
class GCFinishQuestBuf;
class GCOpenChangeNameDlgBuf;
class GCQuestionAddressBuf;
class GCRandomNameBuf;
}

/// What a hero lacks for the next level.
enum class MaterialType { OP_CHARACTER_EXP = 1, OP_CHARACTER_GOLD = 2, OP_CHARACTER_ELSE = 3 };

/// What a part of the client tells all others, with the arguments that it hands over. The number is what scripts know.
template<class... Args> struct EventCode { uint16_t number; };

// Counters, radar, language.
inline constexpr EventCode<> OP_START_COUNTING{0}, OP_RESET_COUNTING{1}, OP_STOP_COUNTING{2}, OP_SET_ROLE_VISIBLE{3},
    OP_SET_ROLE_INVISIBLE{4}, OP_TELL_RADAR_SHOW_ME_ON_SCREEN{5}, OP_TELL_RADAR_HIDE_ME_FROM_SCREEN{6},
    OP_TELL_ENEMY_TEAM_I_HAVE_BEEN_DISCOVERED{7}, OP_TELL_ENEMY_TEAM_I_AM_INVISIBLE{8}, OP_LANGUAGE_CHANGE{9};

// Quests.
inline constexpr EventCode<> OP_TASK_MAIN_UPDATA{2110}, OP_TASK_JUMP{2202};
inline constexpr EventCode<proto::GCFinishDailyQuestBuf> OP_TASK_DAILY_REWARD{2107};
inline constexpr EventCode<proto::GCFinishQuestBuf> OP_TASK_MAIN_REWARD{2108};
inline constexpr EventCode<proto::GCDailyQuestListBuf> OP_TASK_DAIlY_SHOW{2109};
inline constexpr EventCode<int> OP_TASK_DAILY_BTNUIUPDATE{2200};
inline constexpr EventCode<proto::GCDrawDailyQuestRewardBoxBuf> OP_TASK_DAILY_BOXUIUPDATE{2201};

// Names, questionnaire, announcements, login.
inline constexpr EventCode<> OP_ANNOUNCEMENT_HIDEEFFECT{2305}, OP_ANNOUNCEMENT_SHOWEFFECT{2306},
    OP_SDK_LOGIN_TOKEN_BACK{2307};
inline constexpr EventCode<proto::GCRandomNameBuf> OP_NAME_GETRONDOMNAME{2301};
inline constexpr EventCode<proto::GCChangeNameBuf> OP_NAME_CHANGENAME{2302};
inline constexpr EventCode<proto::GCOpenChangeNameDlgBuf> OP_NAME_OPENCHANGENAMEDLG{2303};
inline constexpr EventCode<proto::GCQuestionAddressBuf> OP_QUESTIONNAIRE_GETEWARD{2304};

// The story, from session to session.
inline constexpr EventCode<> OP_SESSION_START{3000}, OP_PLOT_ID_CHANGE{3001}, OP_CHAPTER_ID_CHANGE{3002},
    OP_DUBSECTION_INDEX_CHANGE{3003}, OP_SESSION_INDEX_CHANGE{3004}, OP_SESSION_INDEX_NEXT{3005}, OP_SESSION_OVER{3006},
    OP_SESSION_OVER_OK{3007}, OP_SESSION_START_NEXT{3008};

// Formation and levels.
inline constexpr EventCode<> OP_EM_BATTLE_WORK_ON{4001}, OP_OPENWINDOWS_GAMELEVEL{4101};

// Attributes, currencies, shop, chapters, red points.
inline constexpr EventCode<> OP_CHANGE_GOLDCOIN{4201}, OP_CHANGE_DIAMOND{4202}, OP_CHANGE_HERORESOLVE{4202},
    OP_CHANGE_VITALITY{4203}, OP_CHANGE_SHOP_ITEM{4204}, OP_CHANGE_BUY_SHOP_ITEM{4205}, OP_RECIEW_CARD_DATA{4206},
    OP_OPEN_MISSION_OK{4207}, OP_MISSION_PLOT_REWARD_OK{4208}, OP_MISSION_TREASURE_REWARD_OK{4209},
    OP_MISSION_PLOT_OK{4210}, OP_MISSION_STAGE_MAP{4211}, OP_OPEN_MISSION_STAGE{4212}, OP_CHANGE_EXPERIENCE{4213},
    OP_CHANGE_FARMING{4214}, OP_CHANGE_LEVEL_UP{4215}, OP_CHANGE_ATTRIBUTE_STRING{4216},
    OP_CHANGE_ATTRIBUTE_NUMBER{4217}, OP_CHANGE_BUY_POWER_OK{4218}, OP_CHANGE_BUY_POWER_NO{4219},
    OP_CHANGE_GET_BUY_POWER_UI{4220}, OP_CHANGE_POWER_TIP{4221}, OP_GET_RED_POINT{4222}, OP_GET_RED_POINT_UPDATE{4223},
    OP_FUNC_UPDAT{4224}, OP_QUESTION_UPDAT{4225}, OP_MAINBTN_UPDATE{4226}, OP_GC_RECHARGE{4227};

// Bag.
inline constexpr EventCode<> OP_BAG_SELECTED_STATE{4301}, OP_BAG_ITEM_UPDATA{4302}, OP_BAG_DRAGOVER{4303};

// Battle and formation.
inline constexpr EventCode<> OP_BATTLE_RECEIVE_DATA{4401}, OP_BATTLE_RECORD_SEND{4402}, OP_BATTLE_ROUND_BEGIN{4403},
    OP_BATTLE_OVER{4404}, OP_BATTLE_ROUND_OVER{4406}, OP_EMBATTLE_FRESH_ITEMSTATE{4407}, OP_BATTLE_NEW_START{4410},
    OP_BATTLE_DATA_COMPLETE{4411};
inline constexpr EventCode<int64_t> OP_EMBATTLE_CLICK_ITEM{4405};
inline constexpr EventCode<std::string> OP_EMBATTLE_FRESH_HERO_HALOSTATE{4408}, OP_EMBATTLE_FRESH_ENEMY_HALOSTATE{4409};

// Heroes, cards and shared crystals.
inline constexpr EventCode<> OP_HERO_FRESH_VIEW{5001}, OP_HERO_FRESH_INFO{5002}, OP_HERO_LEVEL_LIMIT{5005},
    OP_CARD_UPGRADE_FRESHDATA{5006}, OP_CARD_ADD_MATERIAL{5007}, OP_CARD_QUALITY_CANUP{5008},
    OP_CARD_QUALITY_UPOVER{5009}, OP_CARD_CHANGE_CAMP{5010}, OP_CARD_OPEN_AUTO{5012}, OP_CARD_FRESH_RESET_VIEW{5013},
    OP_CARD_RESET_OVER{5014}, OP_CARD_DISENCHANT_CHOOSE{5015}, OP_CARD_DISENCHANT_AUTO{5016},
    OP_CARD_DISENCHANT_OVER{5017}, OP_OPEN_CRYSTAL_PAENL{5018}, OP_OPEN_CRYSTAL_BAG_PAENL{5019},
    OP_OPEN_CRYSTAL_CHOOSE_ITEM{5020}, OP_FRESH_CRYSTAL_SHARE_ITEMINFO{5021}, OP_OPEN_CRTSTAL_REMOVECARD_PAENL{5023},
    OP_CRYSTAL_CD_OVER{5024}, OP_CRYSTAL_CONFIRM_CHOOSE_CARD{5026};
inline constexpr EventCode<MaterialType> OP_HERO_LEVELUP_FAIL{5003};
inline constexpr EventCode<int> OP_HERO_BREAK_THROUGH{5004};
inline constexpr EventCode<std::string> OP_CARD_PROMPT{5011}, OP_OPEN_CRTSTAL_OPTION_PAENL{5022},
    OP_CRYSTAL_CANTUNLOCK{5025};

// Mail.
inline constexpr EventCode<> OP_MAIL_CHOOSE_ITEM{5301}, OP_MAIL_FRESH_DETAIL{5302}, OP_MAIL_DELETED_FRESH_VIEW{5304},
    OP_MAIL_FRESH_VIEW{5305};
inline constexpr EventCode<std::string> OP_OPEN_MAIL_OPTION_PAENL{5303};

// Recruiting.
inline constexpr EventCode<> OP_DRAWCARD_RETRUN{5502}, OP_DRAWCARD_FRESH_CARDPOOL{5504};
inline constexpr EventCode<int> OP_DRAWCARD_CHECKMONEY_RETURN{5501}, OP_DRAWCARD_SHAKEINGEND{5503};

// Tutorial.
inline constexpr EventCode<> OP_GUIDE_STEP_DISPOSE{6001}, OP_GUIDE_CLEAR_LISTENER{6002}, OP_GUIDE_FRESH_SORT{6003};

// Chapter maps and the main screen.
inline constexpr EventCode<> OP_GC_ENTER_MISSION_STAGE_MAP{6301}, OP_UPDATE_TIME{6301}, OP_GC_OPEN_MISSION_STAGE{6302},
    OP_UPDATE_Main01{6302};

// Chat and friends.
inline constexpr EventCode<> OP_UPDATE_CHAT{7001}, OP_UPDATE_FRIEND{7011}, OP_UPDATE_FRIENDAPPLY{7012},
    OP_UPDATE_FRIENDFIND{7013};

// Clearing the story off the screen.
inline constexpr EventCode<> MEUI_REMOVE_ALL_PLOTSECTION{30001}, MEUI_REMOVE_ALL_PLOTSESSION{30002};

// What an older protocol called the client's messages.
inline constexpr EventCode<> CsAlterHead{40001}, CsAlterName{40002}, CsBulletScreenList{40003},
    CsBulletScreenOption{40004}, CsChatMsg{40005}, CsEnterScene{40006}, CsFuncUpdate{40007}, CsLikeBulletScreen{40008},
    CsPing{40009}, CsPlayerCookieLogin{40010}, CsPlayerLogin{40011}, CsPlayerReconnection{40012}, CsRandomName{40013},
    CsReportBulletScreen{40014}, CsSelectOption{40015}, CsSendBulletScreen{40016}, CsTest{40017}, CsTestBattle{40018},
    CsTestString{40019};

// What it called the server's messages.
inline constexpr EventCode<> ScAlterHead{50001}, ScAlterName{50002}, ScBulletScreenList{50003}, ScChatMsg{50004},
    ScEnterScene{50005}, ScFailedMsg{50006}, ScFuncList{50007}, ScFuncUpdate{50008}, ScLikeBulletScreen{50009},
    ScNotifyException{50010}, ScPing{50011}, ScPlayerReconnection{50012}, ScPropertyChangedNumber{50013},
    ScPropertyChangedString{50014}, ScRandomName{50015}, ScReportBulletScreen{50016}, ScSceneInfo{50017},
    ScSendBulletScreen{50018}, ScShowOptionDlg{50019}, ScSystemMessage{50020}, ScSystemMessageList{50021},
    ScSystemNotice{50022}, ScTest{50023}, ScTestBattle{50024}, ScTestString{50025};

// Its sessions and schedules.
inline constexpr EventCode<> SchdAsyncFinish{60001}, SchdPlayerAsyncFinish{60002}, SysSchedule{60003},
    SysSessionClose{60004}, SysSessionOpen{60005}, SysTestFloodByteAttack{60006}, SysTestMsgLength{60007},
    UnknownMessage{60008};
