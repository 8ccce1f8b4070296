#include "game/development/CharacterDeveLop.h"
#include "client/messaging/ServerMessages.h"
#include "game/badges/RedDotManage.h"
#include "game/development/Disenchant.h"
#include "game/development/HeroReset.h"
#include "game/development/QualityUp.h"
#include "game/guide/GuideManager.h"
#include "game/heroes/CharacterManager.h"
#include "game/heroes/HeroEvents.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/redpoint_message_desc.pb.h"

using namespace proto;

namespace {
const ServerMessages s_messages{
    [] { EventFactoryClass::AddListener(OP_RECIEW_CARD_DATA, [] { Cards().FreshData(); }); }};
}

void CharacterDeveLop::FreshData() {
    HeroMap all = *CharacterManager::GetCharacterByCamp(ShowCampType);
    all.SortByLevel();
    all.SortByID();
    all.SortByQuality();
    const int guided = GuideManager::Instance().HeroOf(15);
    if (guided) all.SortForGuide(guided);

    m_ItemStates.clear();
    m_showDic = {};
    const auto show = [&](const auto& belongs) {
        for (const HeroMap::Hero& hero : all)
            if (belongs(*hero)) m_showDic.Add(hero);
    };
    switch (ShowUIType) {
    case CardDevelopTab::OP_CARDDEVELOP_TAB_UPGRADE: {
        show([](const HeroInfo& hero) { return hero.quality() != N_QUALITY; });
        for (const int64_t uuid : QualityUp::CheckMaterial(m_showDic)) StateOf(uuid).RedPoint = true;
        HeroMap sorted;
        for (const bool canRise : {true, false})
            for (const HeroMap::Hero& hero : m_showDic)
                if (StateOf(hero->uuid()).RedPoint == canRise) sorted.Add(hero);
        m_showDic = guided ? QualityUp::SortForLesson(sorted, guided) : std::move(sorted);
        if (ShowCampType == 0) {
            m_canAnybodyRise = !m_showDic.empty() && StateOf(m_showDic[0]->uuid()).RedPoint;
            RedDotManage::Set(HERO_LEVELUP, m_canAnybodyRise);
        }
        QualityUp::Instance().CheckAutoUpList();
        break;
    }
    case CardDevelopTab::OP_CARDDEVELOP_TAB_RESET: show([](const HeroInfo& hero) { return hero.level() > 1; }); break;
    case CardDevelopTab::OP_CARDDEVELOP_TAB_DISENCHANT:
        show([](const HeroInfo& hero) { return hero.quality() < R_QUALITY; });
        break;
    case CardDevelopTab::OP_CARDDEVELOP_TAB_CRYSTAL: m_showDic = std::move(all); break;
    }
    // What was chosen stays so, also while another camp is looked at, as long as the player has it.
    Disenchant::Instance().ForgetWhoIsGone();
    QualityUp::Instance().MarkCards();
    StateOf(HeroReset::Instance().ChooseResetCardID).Ok = true;
    for (const int64_t uuid : Disenchant::Instance().DisenchantList) StateOf(uuid).Ok = true;
    EventFactoryClass::Broadcast(OP_CARD_CHANGE_CAMP);
}

CardItemState& CharacterDeveLop::StateOf(int64_t uuid) {
    if (!m_showDic.Find(uuid)) return m_nobody = {};
    return m_ItemStates[uuid];
}

void CharacterDeveLop::ResetCartItemData() {
    for (auto& [uuid, state] : m_ItemStates) state.Lock1 = state.Ok = false;
    QualityUp::Instance().Forget();
    HeroReset::Instance().ChooseResetCardID = 0;
    Disenchant::Instance().Forget();
}

bool CharacterDeveLop::IsCanUpgrade(int templateID) {
    return std::ranges::any_of(m_showDic, [&](const HeroMap::Hero& hero) {
        return hero->templateid() == templateID && StateOf(hero->uuid()).RedPoint;
    });
}
