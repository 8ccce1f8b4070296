#pragma once
#include "engine/object/Ref.h"
#include <memory>
#include <string>
#include <typeinfo>

class Value;

/// Something that the game loads by name: a text, a sprite, a sound, a template … An asset stays usable for as long as
/// somebody holds a pointer to it.
class Asset : public Tracked {
public:
    const std::string& Name() const { return m_name; }
    void SetName(std::string name) { m_name = std::move(name); }
    int InstanceId() const { return m_instanceId; }
    /// About how many bytes it keeps.
    virtual size_t MemorySize() const { return 0; }

protected:
    Asset() = default;

private:
    std::string m_name;
    int m_instanceId = ++s_lastId;
    static inline int s_lastId = 0;
};

/// A text file as it stands, without a byte-order mark.
class TextAsset : public Asset {
public:
    explicit TextAsset(std::string text) : text(std::move(text)) {}
    size_t MemorySize() const override { return text.size(); }
    const std::string text;
};

/// In data an asset stands by its name; an empty one means none. An unlisted name is an error that says the line.
std::shared_ptr<Asset> ReadAsset(const Value& name, const std::type_info& kind);
template<class T>
requires std::is_base_of_v<Asset, T>
void ReadValue(const Value& from, std::shared_ptr<T>& to) {
    to = std::static_pointer_cast<T>(ReadAsset(from, typeid(T)));
}
