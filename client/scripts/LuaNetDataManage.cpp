#include "client/scripts/LuaNetDataManage.h"
#include "client/messaging/NetDataManage.h"
#include "client/protocol/MessageIds.h"
#include "client/scripts/ScriptFunctions.h"
#include "message/proto/test_message_desc.pb.h"

using namespace google::protobuf;

namespace {
Value Fields(const Message& message);

/// The value of a field, or the one at that place of a list.
Value FieldValue(const Message& message, const FieldDescriptor* field, int index = -1) {
    const Reflection& fields = *message.GetReflection();
    const auto get = [&](auto single, auto repeated) -> Value {
        return index < 0 ? (fields.*single)(message, field) : (fields.*repeated)(message, field, index);
    };
    switch (field->cpp_type()) {
    case FieldDescriptor::CPPTYPE_INT32: return get(&Reflection::GetInt32, &Reflection::GetRepeatedInt32);
    case FieldDescriptor::CPPTYPE_INT64: return get(&Reflection::GetInt64, &Reflection::GetRepeatedInt64);
    case FieldDescriptor::CPPTYPE_BOOL: return get(&Reflection::GetBool, &Reflection::GetRepeatedBool);
    case FieldDescriptor::CPPTYPE_STRING: return get(&Reflection::GetString, &Reflection::GetRepeatedString);
    case FieldDescriptor::CPPTYPE_ENUM: return get(&Reflection::GetEnumValue, &Reflection::GetRepeatedEnumValue);
    case FieldDescriptor::CPPTYPE_MESSAGE:
        if (index >= 0) return Fields(fields.GetRepeatedMessage(message, field, index));
        return fields.HasField(message, field) ? Fields(fields.GetMessage(message, field)) : Value();
    default: throw std::runtime_error(Str("scripts can't read ", field->full_name()));
    }
}

Value Fields(const Message& message) {
    Value::Map members;
    for (int i = 0; i < message.GetDescriptor()->field_count(); ++i) {
        const FieldDescriptor* field = message.GetDescriptor()->field(i);
        if (!field->is_repeated()) {
            members.emplace_back(field->name(), FieldValue(message, field));
            continue;
        }
        Value::List list;
        for (int entry = 0; entry < message.GetReflection()->FieldSize(message, field); ++entry)
            list.push_back(FieldValue(message, field, entry));
        if (!field->is_map()) {
            members.emplace_back(field->name(), std::move(list));
            continue;
        }
        Value::Map map;
        for (const Value& entry : list) Read(entry["key"], map.emplace_back("", entry["value"]).first);
        members.emplace_back(field->name(), std::move(map));
    }
    return members;
}

struct ReceivedMessage { // as `LuaEntry` hands it over
    int msgCode = 0;
    std::string msgContent;
};
DESCRIBE(ReceivedMessage, msgCode, msgContent)

const ScriptFunctions s_functions{
    "LuaNetDataManage",
    {{"Read", [](const ReceivedMessage& m) { return LuaNetDataManage::Read(m.msgCode, m.msgContent); }},
     {"GetTestData", LuaNetDataManage::GetTestData}}};
}

Value LuaNetDataManage::Read(int msgCode, std::string_view msgContent) {
    const std::unique_ptr<Message> message = ParseMessage(msgCode, msgContent);
    return message ? Fields(*message) : Value();
}

std::optional<ScriptRecords> LuaNetDataManage::GetTestData() {
    if (!NetDataManage::GetFlag<proto::GCTestBuf>()) return std::nullopt;
    NetDataManage::SetFlag<proto::GCTestBuf>(false);
    const auto message = NetDataManage::Get<proto::GCTestBuf>();
    StringPlusData record;
    record.SetData("Testbool", "bool", StringPlus::StringByT(message->testbool()));
    record.SetData("Testint", "int", StringPlus::StringByT(message->testint()));
    return ScriptRecords{record};
}
