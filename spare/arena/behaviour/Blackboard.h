#pragma once
#include "engine/object/Signal.h"
#include <any>
#include <map>
#include <string>

namespace Behavior {
enum class BlackboardUpdateType { OP_ADD, OP_REMOVE, OP_MODIFY };

/// Things that the states of a machine read, by name.
class Blackboard {
public:
    Signal<Blackboard&, BlackboardUpdateType> UpdateEvent;

    void AddData(std::string name, std::any data) {
        const bool isNew = m_datasStore.insert_or_assign(std::move(name), std::move(data)).second;
        UpdateEvent(*this, isNew ? BlackboardUpdateType::OP_ADD : BlackboardUpdateType::OP_MODIFY);
    }
    /// Also answers what it was.
    std::any RemoveData(const std::string& name) {
        auto removed = m_datasStore.extract(name);
        if (removed.empty()) return {};
        UpdateEvent(*this, BlackboardUpdateType::OP_REMOVE);
        return std::move(removed.mapped());
    }
    /// Tells that what stands there has changed by itself.
    void UpdateData(const std::string& name) {
        if (m_datasStore.contains(name)) UpdateEvent(*this, BlackboardUpdateType::OP_MODIFY);
    }
    /// Throws when nothing has that name, or something of another type.
    template<class T> T GetData(const std::string& name) const {
        const std::any& data = m_datasStore.at(name);
        return data.has_value() ? std::any_cast<T>(data) : T();
    }
    bool HaveDatas() const { return !m_datasStore.empty(); }

private:
    std::map<std::string, std::any> m_datasStore;
};
}
