#include "game/heroes/CharacterManager.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/NetworkManager.h"
#include "client/platform/phone/BuryManager.h"
#include "client/tables/StringPlus.h"
#include "client/time/DelayManager.h"
#include "client/ui/UIManager.h"
#include "client/ui/common/IconFeatures.h"
#include "engine/object/Log.h"
#include "game/badges/BadgeEvents.h"
#include "game/badges/RedDotManage.h"
#include "game/guide/GuideManager.h"
#include "game/heroes/HeroEvents.h"
#include "game/player/PlayerEvents.h"
#include "message/proto/hero_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "message/proto/redpoint_message_desc.pb.h"

using namespace proto;

namespace {
const ServerMessages s_messages{[] {
    On<GCHeroListBuf>(&CharacterManager::InitData);
    On<GCAddHeroBuf>(&CharacterManager::AddHero);
    On<GCRemoveHeroBuf>([](const GCRemoveHeroBuf& lost) { CharacterManager::Instance().Remove({lost.uuid()}); });
    On<GCHeroLeveUpBuf>(
        [](const GCHeroLeveUpBuf& answer) { CharacterManager::Instance().ReceiveHeroLevelUp(answer.heroinfo()); });
    On<GCPropertyChangedStringBuf>([](const GCPropertyChangedStringBuf& change) {
        if (change.roletype() == HERO) CharacterManager::Instance().ChangeHeroProperty(change);
    });
    EventFactoryClass::AddListener(OP_PLAYER_KNOWN, [] { CharacterManager::Instance().ReadNewCards(); });
    EventFactoryClass::AddListener(OP_GET_RED_POINT, [] {
        if (CharacterManager::HasNewCards()) RedDotManage::Set(NEW_HREO, true);
    });
}};
const bool s_lessons = [] {
    for (const int owned : {GuideManager::HeroOwned, GuideManager::HeroOwnedToo})
        GuideManager::AddCheck(owned, CharacterManager::IsHaveCardByTemplateID);
    return true;
}();

std::string QualityName(const HeroInfo& hero) { return EnumName(HeroQuality_descriptor(), hero.quality()); }

/// Tells statistics of the first six heroes.
void TellHeroes(const HeroMap& heroes) {
    std::vector<std::string> codes;
    for (size_t i = 0; i < std::min<size_t>(heroes.size(), 6); ++i)
        codes.push_back(Str(heroes[i]->templateid(), ',', heroes[i]->level(), ',', int{heroes[i]->quality()}));
    BuryManager::Send("game_event", "player_develop", {{"card_code", StringPlus::SpliceDelimiter('|', codes)}});
}
}

std::shared_ptr<HeroMap> CharacterManager::GetCharacterByCamp(int campID) {
    if (campID == 0) return Instance().m_CharacterList;
    auto camp = std::make_shared<HeroMap>();
    for (const HeroMap::Hero& hero : GetCharacterList())
        if (hero->camptype() == campID) camp->Add(hero);
    return camp;
}

bool CharacterManager::IsHaveCardByTemplateID(int templateID) {
    return std::ranges::any_of(GetCharacterList(),
                               [&](const HeroMap::Hero& hero) { return hero->templateid() == templateID; });
}

void CharacterManager::OpenCharacterDetailWindow(HeroMap neighbours, int64_t uuid) {
    m_showList = std::move(neighbours);
    ChooseUUID = uuid;
    UIManager::OpenUIWindow("CharacterDetailWindow");
}

void CharacterManager::InitData(const GCHeroListBuf& list) {
    if (m_lists.IsFirst()) {
        ++m_visits;
        for (const HeroMap::Hero& hero : *m_CharacterList) m_unconfirmed.insert(hero->uuid());
    }
    for (const HeroInfo& hero : list.heroinfolist()) {
        const bool isKnown = m_CharacterList->Find(hero.uuid()) != nullptr;
        if (isKnown && !m_unconfirmed.contains(hero.uuid())) {
            Log::Error("角色已存在 key:", hero.uuid());
            continue;
        }
        Keep(hero);
        const bool cameDuringBreak = !isKnown && m_visits > 1;
        if (cameDuringBreak && !IsNew(hero.uuid())) m_newCards.push_back(hero.uuid());
    }
    m_CharacterList->SortByLevel();
    m_CharacterList->SortByID();
    m_CharacterList->SortByQuality();
    TellHeroes(*m_CharacterList);
    WriteNewCards();
    EventFactoryClass::Broadcast(OP_RECIEW_CARD_DATA);

    constexpr const char* Tag = "heroes";
    DelayManager::Cancel(Tag);
    DelayManager::Call(Tag, UnscaledSeconds(1), [] { Instance().ForgetWhoIsGone(); });
}

/// The list may come in several messages, and nothing marks the last: it is whole once no more have come for a while.
void CharacterManager::ForgetWhoIsGone() {
    if (m_unconfirmed.empty() || !NetworkManager::IsConnect()) return; // lost again: the next return tells
    Remove(std::exchange(m_unconfirmed, {}));
}

void CharacterManager::Keep(const HeroInfo& hero) {
    constexpr int HighestLevel = 1'000'000; // far above all tables: whatever the server says, one more can be counted
    const HeroMap::Hero known = m_CharacterList->Find(hero.uuid());
    if (!known) Lists::CheckRoom(m_CharacterList->size());
    const HeroMap::Hero kept = known ? known : std::make_shared<HeroInfo>();
    *kept = hero; // open screens show it
    m_unconfirmed.erase(hero.uuid());
    kept->set_level(std::clamp(hero.level(), 0, HighestLevel));
    if (!known) m_CharacterList->Add(kept);
}

void CharacterManager::AddHero(const GCAddHeroBuf& gained) {
    const HeroInfo& hero = gained.heroinfo();
    Keep(hero);
    if (gained.gainheroway() == CLIP_GIVE)
        BuryManager::Send("game_event", "card_get",
                          {{"type", "synthetic"},
                           {"id", Str(hero.templateid())},
                           {"name", IconFeatures::GetNameHero(hero.templateid())}});
    MarkAsNew(hero.uuid());
    EventFactoryClass::Broadcast(OP_RECIEW_CARD_DATA);
}

void CharacterManager::MarkAsNew(int64_t uuid) {
    if (IsNew(uuid)) return;
    m_newCards.push_back(uuid);
    WriteNewCards();
}

void CharacterManager::Remove(const std::unordered_set<int64_t>& gone) {
    m_CharacterList->Remove(gone);
    m_showList.Remove(gone);
    if (std::erase_if(m_newCards, [&](int64_t uuid) { return gone.contains(uuid); })) WriteNewCards();
    EventFactoryClass::Broadcast(OP_RECIEW_CARD_DATA);
}

void CharacterManager::ReceiveHeroLevelUp(const HeroInfo& hero) {
    const HeroMap::Hero known = m_CharacterList->Find(hero.uuid());
    if (!known) return Log::Error("数据获取有误 ID:", hero.uuid());
    BuryManager::Send("game_event", "card_upgrade",
                      {{"action", "lv_up"},
                       {"hero_code", Str(hero.templateid())},
                       {"now_lv", Str(hero.level())},
                       {"now_quality", QualityName(hero)},
                       {"up_num", Str(int64_t{hero.level()} - known->level())}});
    Keep(hero);
    EventFactoryClass::Broadcast(OP_HERO_FRESH_INFO);
}

void CharacterManager::ChangeHeroProperty(const GCPropertyChangedStringBuf& change) {
    const HeroMap::Hero hero = m_CharacterList->Find(change.roleuuid());
    if (!hero) return;
    for (auto& [key, value] : *hero->mutable_properties())
        if (const auto changed = change.properties().find(key); changed != change.properties().end())
            value = changed->second;
    EventFactoryClass::Broadcast(OP_HERO_FRESH_INFO);
}

bool CharacterManager::IsNew(int64_t uuid) {
    const std::vector<int64_t>& newCards = Instance().m_newCards;
    return std::ranges::find(newCards, uuid) != newCards.end();
}

bool CharacterManager::HasNewCards() {
    return std::ranges::any_of(Instance().m_newCards, [](int64_t uuid) { return GetCharacterByKey(uuid) != nullptr; });
}

void CharacterManager::FreshNewCards(int64_t uuid) {
    if (std::erase(Instance().m_newCards, uuid)) Instance().WriteNewCards();
}

void CharacterManager::ReadNewCards() {
    const std::string text = RedDotManage::GetRedDotIOData(NEW_HREO);
    for (const std::string_view part : StringPlus::SplitDelimiter('|', text))
        if (const auto uuid = ParseNumber<int64_t>(part); uuid && !IsNew(*uuid)) m_newCards.push_back(*uuid);
    WriteNewCards();
}

void CharacterManager::WriteNewCards() {
    RedDotManage::Set(NEW_HREO, HasNewCards());
    if (m_newCards.empty()) return RedDotManage::ClearRedDotIO(NEW_HREO);
    RedDotManage::SaveRedDotIO(NEW_HREO, Joined(m_newCards, "|"));
}
