#include "game/heroes/HeroMap.h"
#include "client/tables/DataBasePlus.h"
#include "message/proto/hero_message_desc.pb.h"
#include "tables/character.h"
#include <algorithm>

HeroMap::Hero HeroMap::Find(int64_t uuid) const {
    const auto found = m_byUuid.find(uuid);
    return found == m_byUuid.end() ? nullptr : found->second;
}

void HeroMap::Add(Hero hero) {
    if (m_byUuid.emplace(hero->uuid(), hero).second) m_order.push_back(std::move(hero));
}

void HeroMap::Remove(const std::unordered_set<int64_t>& uuids) {
    for (const int64_t uuid : uuids) m_byUuid.erase(uuid);
    std::erase_if(m_order, [&](const Hero& hero) { return uuids.contains(hero->uuid()); });
}

template<class Key> void HeroMap::Sort(Key key) { std::ranges::stable_sort(m_order, std::ranges::greater(), key); }

void HeroMap::SortByLevel() {
    Sort([](const Hero& hero) { return hero->level(); });
}
void HeroMap::SortByID() {
    Sort([](const Hero& hero) { return hero->templateid(); });
}
void HeroMap::SortByQuality() {
    Sort([heroes = DataBasePlus::GetDicInt<characterCSVData>()](const Hero& hero) {
        const characterCSVData* row = heroes.Find(hero->templateid());
        return row ? static_cast<int>(row->qualityId) : 0;
    });
}
void HeroMap::SortForGuide(int templateId) {
    Sort([templateId](const Hero& hero) { return hero->templateid() == templateId; });
}
