#pragma once
#include "client/messaging/Login.h"
#include "game/heroes/HeroMap.h"

namespace proto {
class GCAddHeroBuf;
class GCHeroListBuf;
class GCPropertyChangedStringBuf;
}

/// The player's heroes, as the server last told. "message/proto/hero_message_desc.pb.h" says what is known of one.
///
///     for (const HeroMap::Hero& hero : CharacterManager::GetCharacterList()) …
class CharacterManager : public OfLogin<CharacterManager> {
public:
    /// All of them. Who sorts this list sorts it for everybody.
    static HeroMap& GetCharacterList() { return *Instance().m_CharacterList; }
    /// None when the player doesn't have it.
    static HeroMap::Hero GetCharacterByKey(int64_t uuid) { return GetCharacterList().Find(uuid); }
    /// Those of one camp; for 0 the list above itself.
    static std::shared_ptr<HeroMap> GetCharacterByCamp(int campID);
    static bool IsHaveCardByTemplateID(int templateID);

    // Heroes that the player has not looked at yet. This device remembers them; who isn't in the list above counts for
    // nothing.
    static bool IsNew(int64_t uuid);
    static bool HasNewCards();
    static void FreshNewCards(int64_t uuid);

    /// Shows a hero and lets the player page through its neighbours.
    void OpenCharacterDetailWindow(HeroMap neighbours, int64_t uuid);
    HeroMap m_showList;
    int64_t ChooseUUID = 0; // what the hero screens have chosen

    // What the server sends.
    void InitData(const proto::GCHeroListBuf& list);
    void AddHero(const proto::GCAddHeroBuf& gained);
    void Remove(const std::unordered_set<int64_t>& gone);
    void ReceiveHeroLevelUp(const proto::HeroInfo& hero);
    void ChangeHeroProperty(const proto::GCPropertyChangedStringBuf& change);
    /// Adds what this device remembers of the player.
    void ReadNewCards();

    /// Stores what a message says of a hero.
    void Keep(const proto::HeroInfo& hero);

private:
    void ForgetWhoIsGone();
    void MarkAsNew(int64_t uuid);
    void WriteNewCards();

    std::shared_ptr<HeroMap> m_CharacterList = std::make_shared<HeroMap>();
    std::vector<int64_t> m_newCards;
    Lists m_lists;
    int m_visits = 0;                          // so many have brought a list: the login, and each return
    std::unordered_set<int64_t> m_unconfirmed; // heroes from before, whom the server hasn't named since the last return
};
