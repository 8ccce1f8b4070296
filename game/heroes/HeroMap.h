#pragma once
#include <cstdint>
#include <memory>
#include <unordered_map>
#include <unordered_set>
#include <vector>

namespace proto {
class HeroInfo;
}

/// Heroes by their uuid, and in an order. Copies share the heroes themselves, which only the roster changes.
class HeroMap {
public:
    using Hero = std::shared_ptr<proto::HeroInfo>;

    size_t size() const { return m_order.size(); }
    bool empty() const { return m_order.empty(); }
    auto begin() const { return m_order.begin(); }
    auto end() const { return m_order.end(); }
    const Hero& operator[](size_t index) const { return m_order.at(index); }

    /// None when it isn't among them.
    Hero Find(int64_t uuid) const;
    /// At the end; a hero that is among them already stays as it is.
    void Add(Hero hero);
    void Remove(int64_t uuid) { Remove(std::unordered_set{uuid}); }
    void Remove(const std::unordered_set<int64_t>& uuids);

    // The highest first; equals stay as they are.
    void SortByLevel();
    void SortByID();
    /// By the quality that the hero's row in the table "character" has.
    void SortByQuality();
    /// Those to whom the tutorial leads stand first.
    void SortForGuide(int templateId);

private:
    template<class Key> void Sort(Key key);

    std::vector<Hero> m_order;
    std::unordered_map<int64_t, Hero> m_byUuid;
};
