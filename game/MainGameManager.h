#pragma once
#include "client/app/Singleton.h"

class AttributeManager;
class BattleEffectManager;
class BattleReportManager;
class BattleRoleInfoMgr;
class CharacterManager;
class DrawCardManager;
class GetMobileType;
class GetReadyManager;
class GuideManager;
class InterfaceJumpManage;
class LanguageManage;
class MailManager;

/// How far something long has come.
struct ProgressBarManage {
    float nowNum = 0, maxNum = 0;
    void OpenWindow() { nowNum = 0; }
};

/// Starts the managers that live as long as the game, in a fixed order, and leads to each of them. One whose part of
/// the client has not joined is none.
///
/// A manager joins with its line in `OnInit`, which stands in game/Start.cpp. The first state is entered before this
/// starts.
class MainGameManager : public StagelSingleton<MainGameManager> {
public:
    /// Whether news may open a screen: it interrupts neither a fight nor a story, nor the way there.
    static bool HasTimeForNews();

    // In the order in which they start: formations and recruiting read the heroes.
    Ref<AttributeManager> AttributeMgr;
    Ref<CharacterManager> CharacterMgr;
    Ref<BattleEffectManager> BattleEffectMgr;
    Ref<GetReadyManager> GetReadyMgr;
    ProgressBarManage ProgressBarMgr;
    Ref<BattleReportManager> BattleReportMgr;
    Ref<LanguageManage> LanguageMgr;
    Ref<InterfaceJumpManage> InterfaceJumpMgr;
    Ref<MailManager> MailMgr;
    Ref<GetMobileType> GetMoblieType;
    Ref<BattleRoleInfoMgr> BattleRoleMgr;
    Ref<DrawCardManager> DrawCardMgr;
    Ref<GuideManager> GuideMgr;

private:
    void OnInit() override;
};
