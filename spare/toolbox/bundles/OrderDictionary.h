#pragma once
#include <algorithm>
#include <functional>
#include <unordered_map>
#include <vector>

/// Says how two stand to each other: below 0, 0 or above.
template<class T> using LComparer = std::function<int(const T&, const T&)>;

/// Values by key that also stand in a row: in the order in which they came, or in that of the last sorting.
template<class Key, class T> class OrderDictionary {
public:
    explicit OrderDictionary(size_t capacity = 0) : Capacity(capacity) {
        m_dictionary.reserve(capacity);
        m_list.reserve(capacity);
    }
    const size_t Capacity;

    size_t Count() const { return m_list.size(); }
    const std::vector<T>& Values() const { return m_list; }
    /// The value's default beyond the end.
    T operator[](size_t index) const { return index < m_list.size() ? m_list[index] : T(); }

    /// A key that is there already keeps its value.
    void Add(const Key& key, T value) {
        if (m_dictionary.emplace(key, value).second) m_list.push_back(std::move(value));
    }
    bool Remove(const Key& key) {
        const auto found = m_dictionary.find(key);
        if (found == m_dictionary.end()) return false;
        m_list.erase(std::ranges::find(m_list, found->second));
        m_dictionary.erase(found);
        return true;
    }
    /// Null when there is none.
    const T* TryGetValue(const Key& key) const {
        const auto found = m_dictionary.find(key);
        return found == m_dictionary.end() ? nullptr : &found->second;
    }
    bool ContainsKey(const Key& key) const { return m_dictionary.contains(key); }
    void Clear() {
        m_dictionary.clear();
        m_list.clear();
    }
    /// Look-ups by key stay as they were.
    void SortByComparer(const LComparer<T>& comparer) {
        if (comparer) std::ranges::stable_sort(m_list, [&](const T& a, const T& b) { return comparer(a, b) < 0; });
    }

    // Over keys with their values, in no order.
    auto begin() const { return m_dictionary.begin(); }
    auto end() const { return m_dictionary.end(); }

private:
    std::unordered_map<Key, T> m_dictionary;
    std::vector<T> m_list;
};
