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

/// The progress of a long task.
struct ProgressBarManage {
    float nowNum = 0, maxNum = 0;
    void OpenWindow() { nowNum = 0; }
};

/// Starts the managers that live as long as the game, in a fixed order, and gives access to each of them.
///
/// To add a manager, create it in `OnInit` (game/Start.cpp). The client's first state is entered before that.
class MainGameManager : public StagelSingleton<MainGameManager> {
public:
    /// Whether news may open a screen: not at the login screen, in a fight, at its victory, in a story, or on the way
    /// there. What the player has gained isn't dropped then, but shown later.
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
