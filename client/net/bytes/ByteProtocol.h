#pragma once
#include "engine/object/Value.h"
#include <map>

class ByteArray;

/// An older way to write messages: the fields of a map, in the order that a schema gives them. A second text numbers
/// the types.
///
///     message m_Move_s            1405,Move
///     {
///         required int32 x
///         repeated string names
///         repeated Step steps     ← another block
///     }
class ByteProtocol {
public:
    /// Throws when two types share a number or a name.
    ByteProtocol(std::string_view schema, std::string_view methods);

    /// What the client sends, under the block "m_" + type + "_s".
    std::string Write(const std::string& type, const Value& data) const;
    /// What it receives, a whole message, under "m_" + type + "_c". Returns the type and its data.
    std::pair<std::string, Value> Read(std::string message) const;

private:
    enum class FieldType { String = 1, Int32, Double, Bool, Custom, Int8, Int16 };
    struct Field {
        std::string name;
        FieldType type;
        std::string block; // for `Custom`
        bool isRepeated;
    };
    using Block = std::vector<Field>;

    void ReadSchema(std::string_view text);
    const Block& Find(const std::string& block) const;
    void WriteBlock(const std::string& block, const Value& data, ByteArray& to) const;
    void WriteItem(const Field& field, const Value& item, ByteArray& to) const;
    Value ReadBlock(const std::string& block, ByteArray& from, int depth) const;
    Value ReadItem(const Field& field, ByteArray& from, int depth) const;
    static std::string Say(std::string_view what, std::string_view block, const Field& field);

    std::map<std::string, Block> m_protocolInfo;
    std::map<int, std::string> m_methodNameInfo;
    std::map<std::string, int> m_methodIndexInfo;
};
