#include "client/net/bytes/ByteProtocol.h"
#include "client/net/bytes/ByteArray.h"
#include "engine/object/Log.h"
#include <cmath>
#include <regex>
#include <sstream>

namespace {
/// "0F-A0".
std::string Pairs(std::string_view bytes) {
    std::string text;
    for (const char byte : bytes) {
        char pair[4];
        std::snprintf(pair, sizeof pair, "-%02X", static_cast<uint8_t>(byte));
        text += pair;
    }
    return text.substr(std::min<size_t>(text.size(), 1));
}
}

ByteProtocol::ByteProtocol(std::string_view schema, std::string_view methods) {
    ReadSchema(schema);
    static const std::regex method(R"(^(\d+),(\w+))");
    std::istringstream lines{std::string(methods)};
    for (std::string line; std::getline(lines, line);) {
        std::smatch parts;
        if (!std::regex_search(line, parts, method)) continue;
        const int index = ParseNumber<int>(parts.str(1)).value();
        if (!m_methodNameInfo.emplace(index, parts[2]).second || !m_methodIndexInfo.emplace(parts[2], index).second)
            throw std::runtime_error("the method table has this twice: " + line);
    }
}

void ByteProtocol::ReadSchema(std::string_view text) {
    static const std::regex head(R"(^message\s(\w+))"), words(R"(^\s+\w+\s+(\w+)\s+(\w+))");
    static constexpr std::pair<std::string_view, FieldType> types[] = {
        {"int32", FieldType::Int32},   {"int16", FieldType::Int16},   {"int8", FieldType::Int8},
        {"string", FieldType::String}, {"double", FieldType::Double}, {"bool", FieldType::Bool}};
    const auto has = [](const std::string& line, std::string_view word) {
        return line.find(word) != std::string::npos;
    };

    Block again; // takes the fields of a block that is there already
    Block* open = nullptr;
    std::istringstream lines{std::string(text)};
    for (std::string line; std::getline(lines, line);) {
        std::smatch parts;
        if (!open) {
            if (!has(line, "message")) continue;
            std::regex_search(line, parts, head);
            const auto [block, isNew] = m_protocolInfo.try_emplace(parts.str(1));
            if (!isNew) Log::Error("protocol 有重复的Key! :", parts.str(1));
            open = isNew ? &block->second : &again;
        } else if (has(line, "}")) {
            open = nullptr;
        } else if (has(line, "required") || has(line, "repeated")) {
            std::regex_search(line, parts, words);
            const auto type = std::ranges::find_if(types, [&](const auto& known) { return has(line, known.first); });
            const bool isCustom = type == std::end(types);
            open->push_back({parts.str(2), isCustom ? FieldType::Custom : type->second, isCustom ? parts.str(1) : "",
                             !has(line, "required")});
        }
    }
}

const ByteProtocol::Block& ByteProtocol::Find(const std::string& block) const {
    const auto found = m_protocolInfo.find(block);
    if (found == m_protocolInfo.end()) throw std::runtime_error("ProtocolInfo NOT Exist ->" + block + "<-");
    return found->second;
}

std::string ByteProtocol::Say(std::string_view what, std::string_view block, const Field& field) {
    static constexpr std::string_view names[] = {"string", "int32", "double", "bool", "custom", "int8", "int16"};
    return Str(what, block, "<-\nFieldName:->", field.name, "<-\nFieldType:->TYPE_",
               names[static_cast<int>(field.type) - 1], "<-\nRepeatType:->",
               field.isRepeated ? "RT_repeated" : "RT_equired", "<-\nCustomType:->", block, "<-\n");
}

std::string ByteProtocol::Write(const std::string& type, const Value& data) const {
    ByteArray fields;
    try {
        WriteBlock("m_" + type + "_s", data, fields);
    } catch (const std::exception& failure) {
        throw std::runtime_error("ProtocolService GetSendByte Excepiton messageType is ->" + type + "<-\n" +
                                 failure.what());
    }
    const auto method = m_methodIndexInfo.find(type);
    if (method == m_methodIndexInfo.end()) throw std::runtime_error("GetMethodIndex ERROR! NOT Find " + type);
    const size_t length = fields.Bytes.size() + 3;
    if (length > UINT16_MAX) throw std::length_error("the message is too long for its protocol: " + type);
    ByteArray message;
    message.WriteShort(static_cast<int32_t>(length));
    message.WriteInt8(method->second / 100);
    message.WriteShort(method->second);
    return message.Bytes + fields.Bytes;
}

void ByteProtocol::WriteBlock(const std::string& block, const Value& data, ByteArray& to) const {
    for (const Field& field : Find(block)) {
        const Value* const value = data.Find(field.name);
        if (!value) {
            if (field.type == FieldType::String) to.WriteShort(0);
            continue;
        }
        try {
            if (!field.isRepeated) {
                WriteItem(field, *value, to);
                continue;
            }
            ByteArray items;
            for (const Value& item : value->Items()) WriteItem(field, item, items);
            // The lengths in front of texts don't count here.
            const size_t size = items.Bytes.size() - (field.type == FieldType::String ? 2 * value->Items().size() : 0);
            to.WriteShort(static_cast<int32_t>(value->Items().size()));
            to.WriteInt(static_cast<int32_t>(size));
            to.Bytes += items.Bytes;
        } catch (const std::exception& failure) {
            throw std::runtime_error(Say("GetCustomTypeByte Excepiton CustomType is ->", block, field) +
                                     failure.what());
        }
    }
}

void ByteProtocol::WriteItem(const Field& field, const Value& item, ByteArray& to) const {
    const auto as = [&item]<class T>(T value) {
        ::Read(item, value);
        return value;
    };
    switch (field.type) {
    case FieldType::String: return to.WriteString(as(std::string()));
    case FieldType::Int32: return to.WriteInt(as(int32_t()));
    case FieldType::Int16: return to.WriteShort(as(int32_t()));
    case FieldType::Int8: return to.WriteInt8(as(int32_t()));
    case FieldType::Bool: return to.WriteInt8(as(bool()));
    case FieldType::Double: return to.WriteDouble(as(float()));
    case FieldType::Custom: break;
    }
    ByteArray inner;
    WriteBlock(field.block, item, inner);
    to.WriteInt(static_cast<int32_t>(inner.Bytes.size()));
    to.Bytes += inner.Bytes;
}

std::pair<std::string, Value> ByteProtocol::Read(std::string message) const {
    ByteArray bytes(std::move(message));
    bytes.ReadBytes(3); // length and module
    const int index = bytes.ReadUShort();
    Log::Info("methodIndex ", index);
    if (Log::IsEnabled()) Log::Info("ReceiveDataLoad : ", Pairs(bytes.Bytes));
    const auto type = m_methodNameInfo.find(index);
    if (type == m_methodNameInfo.end()) throw std::runtime_error(Str("没有找到消息号！ ", index));
    return {type->second, ReadBlock("m_" + type->second + "_c", bytes, 0)};
}

Value ByteProtocol::ReadBlock(const std::string& block, ByteArray& from, int depth) const {
    if (depth > 100) throw std::runtime_error("the message is nested too deeply");
    Value::Map data;
    for (const Field& field : Find(block)) {
        try {
            if (!field.isRepeated) {
                data.emplace_back(field.name, ReadItem(field, from, depth));
                continue;
            }
            Value::List items;
            int left = from.ReadUShort();
            from.ReadBytes(4);
            for (; left > 0; --left) items.push_back(ReadItem(field, from, depth));
            data.emplace_back(field.name, std::move(items));
        } catch (const std::exception& failure) {
            if (depth > 0)
                throw std::runtime_error(Say("ReadDictionary Excepiton DictName is ->", block, field) + failure.what());
            const std::string type = block.substr(2, block.size() - 4); // between "m_" and "_c"
            throw std::runtime_error(Say("AnalysisData Excepiton Data is ->", type, field) + failure.what());
        }
    }
    return data;
}

Value ByteProtocol::ReadItem(const Field& field, ByteArray& from, int depth) const {
    switch (field.type) {
    case FieldType::String: return from.ReadString();
    case FieldType::Int32: return from.ReadInt32();
    case FieldType::Int16: return from.ReadInt16();
    case FieldType::Int8: return from.ReadInt8();
    case FieldType::Bool: return from.ReadInt8() != 0;
    case FieldType::Double: return std::floor(from.ReadDouble() * 1000) / 1000;
    case FieldType::Custom: break;
    }
    if (from.ReadInt32() != 0) return ReadBlock(field.block, from, depth + 1);
    Log::Info("return");
    return Value::Map();
}
