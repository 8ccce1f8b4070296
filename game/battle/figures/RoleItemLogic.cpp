#include "game/battle/figures/RoleItemLogic.h"
#include "client/assets/ResourceManager.h"
#include "client/assets/TexturePackerHelper.h"
#include "client/tables/DataBasePlus.h"
#include "engine/object/Clock.h"
#include "engine/text/Text.h"
#include "engine/ui/Image.h"
#include "game/player/LevelText.h"
#include "tables/client_camp_icon.h"

COMPONENT(RoleItemLogic)

namespace {
constexpr float TransitionSeconds = 0.5f;
float Part(float value, float of) { return of > 0 ? std::clamp(value / of, 0.f, 1.f) : 0; }
}

void RoleItemLogic::OnCreate() {
    const Ref<Scenode> hud = Node().Find("HUDCanvas/HUD");
    if (!hud) return;
    const auto image = [&](std::string_view path) {
        const Ref<Scenode> node = hud->Find(path);
        return node ? node->Get<Image>() : nullptr;
    };
    m_blood = hud->Find("blood");
    m_level = hud->Find("level");
    m_hpBar = image("blood/blood_nilc/bloodValue");
    m_hpTransitionBar = image("blood/blood_nilc/transitionValue");
    m_eneryBar = image("blood/energy_nilc/energyValue");
    m_levelCampImg = image("level/camp_img");
    if (const Ref<Scenode> text = hud->Find("level/Level_img/Text")) m_levelText = text->Get<Text>();
}

void RoleItemLogic::SetEnemy() {
    if (m_hpBar) m_hpBar->SetPicture(ResourceManager::Hold<Sprite>("bar_fill_hp_red"));
}

void RoleItemLogic::SetBloodActive(bool isActive) {
    if (m_blood) m_blood->SetActive(isActive);
}

void RoleItemLogic::SetLevelActive(bool isActive) {
    if (m_level) m_level->SetActive(isActive);
}

void RoleItemLogic::ResetLevel(int level, int campID) {
    if (m_levelText) m_levelText->SetText(LevelText(level));
    const auto camps = DataBasePlus::GetDicInt<client_camp_iconCSVData>();
    if (const client_camp_iconCSVData* camp = camps.Find(campID); camp && m_levelCampImg)
        m_levelCampImg->SetPicture(TexturePackerHelper::GetSprite(ParseNumber<int>(camp->icon_path).value_or(0)));
}

void RoleItemLogic::ShowLevel(int level, int campID) {
    ResetLevel(level, campID);
    SetLevelActive(true);
    SetBloodActive(false);
}

void RoleItemLogic::Resetblood(float maxblood, float maxEnery, float curHp, float curEnery) {
    m_maxBlood = maxblood;
    m_maxEnery = maxEnery;
    m_transitionTime = -1;
    if (m_hpBar) m_hpBar->SetFillAmount(Part(curHp, maxblood));
    if (m_hpTransitionBar) m_hpTransitionBar->SetFillAmount(Part(curHp, maxblood));
    if (m_eneryBar) m_eneryBar->SetFillAmount(Part(curEnery, maxEnery));
}

float RoleItemLogic::Blood() const { return m_hpBar ? m_hpBar->FillAmount() * m_maxBlood : 0; }

void RoleItemLogic::AddBlood(float value) {
    if (!m_hpBar) return;
    const float more = Part(value, m_maxBlood), filled = m_hpBar->FillAmount() + more;
    m_hpBar->SetFillAmount(std::min(filled, 1.f));
    if (m_hpTransitionBar) m_hpTransitionBar->SetFillAmount(filled > 1 ? 1 : m_hpTransitionBar->FillAmount() + more);
}

void RoleItemLogic::SubtractBlood(float value, bool lastAtk) {
    if (!m_hpBar) return;
    m_hpBar->SetFillAmount(std::max(m_hpBar->FillAmount() - Part(value, m_maxBlood), 0.f));
    if (!lastAtk || !m_hpTransitionBar) return;
    m_transitionFrom = m_hpTransitionBar->FillAmount();
    m_transitionTime = 0;
}

void RoleItemLogic::AddEnery(float value) {
    if (m_eneryBar && m_maxEnery > 0)
        m_eneryBar->SetFillAmount(std::clamp(m_eneryBar->FillAmount() + value / m_maxEnery, 0.f, 1.f));
}

void RoleItemLogic::OnFrame() {
    if (m_transitionTime < 0 || !m_hpBar || !m_hpTransitionBar) return;
    m_transitionTime += Clock::Delta();
    const float part = std::min(m_transitionTime / TransitionSeconds, 1.f);
    m_hpTransitionBar->SetFillAmount(std::lerp(m_transitionFrom, m_hpBar->FillAmount(), part));
    if (part == 1) m_transitionTime = -1;
}
