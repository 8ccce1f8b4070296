#pragma once
#include "spare/arena/behaviour/Param.h"
#include <algorithm>
#include <memory>

namespace Behavior {
class FSM;

/// Shared things in their order, each of them once.
template<class T> class ListOnce {
public:
    /// Also answers what was added.
    const std::shared_ptr<T>& Add(std::shared_ptr<T> item) {
        const auto found = std::ranges::find(m_items, item);
        return found == m_items.end() ? m_items.emplace_back(std::move(item)) : *found;
    }
    void Remove(const std::shared_ptr<T>& item) { std::erase(m_items, item); }
    void Clear() { m_items.clear(); }
    /// Those that lead from one state to another.
    std::vector<std::shared_ptr<T>> Get(std::string_view srcStateName, std::string_view targetStateName) const {
        std::vector<std::shared_ptr<T>> found;
        for (const std::shared_ptr<T>& item : m_items)
            if (item->SrcStateName == srcStateName && item->TargetStateName == targetStateName) found.push_back(item);
        return found;
    }
    auto begin() const { return m_items.begin(); }
    auto end() const { return m_items.end(); }
    size_t Size() const { return m_items.size(); }

private:
    std::vector<std::shared_ptr<T>> m_items;
};

/// A question about a parameter of the machine.
struct Condition {
    std::string ParamName;
    ParamObject Args; // what the parameter is held against, or a function is given
    ConditionType Type;

    /// Not for a parameter that the machine lacks. Throws for one that nothing can be asked about, and for a whole
    /// number that is held against another kind.
    bool Check(const FSM& fsm) const;
    static bool CheckBool(bool a, bool b, ConditionType type);
    static bool CheckValueAndTarget(double value, double target, ConditionType type);
    static bool ContainType(ConditionType type, ConditionType beContainedType);
};

/// Is open when all its conditions hold, and when it has none.
struct Pipeline {
    std::string SrcStateName, TargetStateName;
    ListOnce<const Condition> Conditions;

    bool Check(const FSM& fsm) const;
};

/// Leads to the target of the first open one among its pipelines.
struct Transition {
    std::string SrcStateName, TargetStateName;
    ListOnce<Pipeline> Pipelines;

    void Update(FSM& fsm) const;
};
}
