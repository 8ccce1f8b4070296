#pragma once
#include "client/messaging/Login.h"
#include "game/heroes/HeroMap.h"
#include "game/heroes/HeroValues.h"

namespace proto {
class GCHeroQualityUpBuf;
}

/// A proposal of the one-key raise.
struct CardAutoItem {
    bool IsChoosed = true; // the player keeps it
    int64_t MainCardId = 0, MaterialId1 = 0, MaterialId2 = 0;
};

/// Raises a hero's quality by one, for which others are used up. The table "character_upgrade" says who may serve.
class QualityUp : public OfLogin<QualityUp> {
public:
    /// In place of a second material where none is needed.
    static constexpr int64_t NotNeeded = 1;

    int64_t MainCardId = 0, MaterialCardId1 = 0, MaterialCardId2 = 0;
    HeroValues preview;  // of the main card, once it has risen
    int64_t risen = 0;   // the hero that has risen last, until that is shown
    HeroValues old;      // that hero's, before
    bool IsAuto = false; // the last request was for the proposals
    std::vector<CardAutoItem> autoList;

    /// Who can rise with the others that are shown.
    static std::vector<int64_t> CheckMaterial(const HeroMap& shown);
    static bool CanRise(const proto::HeroInfo& hero);
    /// Who can serve a hero and isn't in the player's team, the lowest level first.
    static std::vector<HeroMap::Hero> Spares(const proto::HeroInfo& hero);
    /// For the tutorial: a hero of that template, then its spares, then all others as they stood.
    static HeroMap SortForLesson(const HeroMap& shown, int templateId);

    /// Chooses the main card and locks all others that can't be its material; a second time lets go of everything.
    void ChooseMainCard(int64_t uuid);
    /// Adds a material, or takes it out again.
    void ChooseMaterialCardId(int64_t uuid);
    /// Shows on the cards who is chosen, and who can't serve.
    void MarkCards();
    void Forget() { MainCardId = MaterialCardId1 = MaterialCardId2 = 0; }

    /// Asks for confirmation with OP_CARD_QUALITY_CANUP, or says what is missing.
    void ClickSingleUpGrade();
    void SingleUpGrade();
    /// Proposes whom to raise at once: cards of the lowest quality, each with two of its camp.
    void CheckAutoUpList();
    void AutoUpGrade();
    void ReceiveQualityUp(const proto::GCHeroQualityUpBuf& answer);

private:
    void AutoCampCard(std::vector<HeroMap::Hero> candidates);

    std::map<int64_t, HeroValues> m_asked; // who is to rise, as they were at the request
};
