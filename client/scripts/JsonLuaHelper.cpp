#include "client/net/NetworkManager.h"
#include "client/scripts/ScriptFunctions.h"

namespace {
Value Json2Dict(const Value& content) {
    if (content.IsNone()) return {};
    Value dictionary = ParseJson(ReadAs<std::string>(content));
    if (!dictionary.IsMap()) dictionary.Fail("a JSON object");
    return dictionary;
}

const ScriptFunctions s_functions{
    "JsonLuaHelper",
    {{"Dict2Json", [](const Value& data) { return WriteJson(data.IsNone() ? Value(Value::Map()) : data); }},
     {"Json2Dict", Json2Dict},
     {"SendMessage", [](const Value& content) { NetworkManager::SendMessage(Json2Dict(content)); }}}};
}
