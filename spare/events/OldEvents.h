/*
 * Defines event codes as compile-time constants without any logic. Each block has its own range of
 * numbers, counted up without gaps: from 0, from 40001, from 50001 and from 60001. A number
 * identifies its event, so an added code has to take a free one and the existing ones must stay as
 * they are.
 */
#pragma once
#include "client/events/EventCode.h"

// Codes that scripts may know and the client no longer raises: counters and the radar of an older game, and what its
// protocol called the messages.
inline constexpr EventCode<> OP_START_COUNTING{0}, OP_RESET_COUNTING{1}, OP_STOP_COUNTING{2}, OP_SET_ROLE_VISIBLE{3},
    OP_SET_ROLE_INVISIBLE{4}, OP_TELL_RADAR_SHOW_ME_ON_SCREEN{5}, OP_TELL_RADAR_HIDE_ME_FROM_SCREEN{6},
    OP_TELL_ENEMY_TEAM_I_HAVE_BEEN_DISCOVERED{7}, OP_TELL_ENEMY_TEAM_I_AM_INVISIBLE{8};

// These run from 40001 to 40019, in alphabetical order.
inline constexpr EventCode<> CsAlterHead{40001}, CsAlterName{40002}, CsBulletScreenList{40003},
    CsBulletScreenOption{40004}, CsChatMsg{40005}, CsEnterScene{40006}, CsFuncUpdate{40007}, CsLikeBulletScreen{40008},
    CsPing{40009}, CsPlayerCookieLogin{40010}, CsPlayerLogin{40011}, CsPlayerReconnection{40012}, CsRandomName{40013},
    CsReportBulletScreen{40014}, CsSelectOption{40015}, CsSendBulletScreen{40016}, CsTest{40017}, CsTestBattle{40018},
    CsTestString{40019};

// Equal name endings do not mean equal offsets: CsPing is 40009 but ScPing is 50011, so neither
// can be computed from the other.
inline constexpr EventCode<> ScAlterHead{50001}, ScAlterName{50002}, ScBulletScreenList{50003}, ScChatMsg{50004},
    ScEnterScene{50005}, ScFailedMsg{50006}, ScFuncList{50007}, ScFuncUpdate{50008}, ScLikeBulletScreen{50009},
    ScNotifyException{50010}, ScPing{50011}, ScPlayerReconnection{50012}, ScPropertyChangedNumber{50013},
    ScPropertyChangedString{50014}, ScRandomName{50015}, ScReportBulletScreen{50016}, ScSceneInfo{50017},
    ScSendBulletScreen{50018}, ScShowOptionDlg{50019}, ScSystemMessage{50020}, ScSystemMessageList{50021},
    ScSystemNotice{50022}, ScTest{50023}, ScTestBattle{50024}, ScTestString{50025};

// Names with different prefixes share this range, which ends at 60008.
inline constexpr EventCode<> SchdAsyncFinish{60001}, SchdPlayerAsyncFinish{60002}, SysSchedule{60003},
    SysSessionClose{60004}, SysSessionOpen{60005}, SysTestFloodByteAttack{60006}, SysTestMsgLength{60007},
    UnknownMessage{60008};
