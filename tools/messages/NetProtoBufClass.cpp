#include "tools/messages/NetProtoBufClass.h"
#include "client/protocol/MessageIds.h"
#include "engine/device/Files.h"
#include "engine/object/Str.h"
#include <google/protobuf/descriptor.h>
#include <google/protobuf/message.h>

using google::protobuf::Descriptor;
using google::protobuf::FieldDescriptor;

namespace {
void WriteLines(const std::string& name, const NetProtoBufClass::Lines& lines) {
    std::string text;
    for (const std::string& line : lines) text += line + "\n";
    Files::Write("EditorTxt/" + name, text);
}

std::string TypeOf(const FieldDescriptor& field) {
    if (field.is_map()) return "Dictionary`2";
    if (field.is_repeated()) return "List`1";
    switch (field.cpp_type()) {
    case FieldDescriptor::CPPTYPE_INT32: return "Int32";
    case FieldDescriptor::CPPTYPE_INT64: return "Int64";
    case FieldDescriptor::CPPTYPE_UINT32: return "UInt32";
    case FieldDescriptor::CPPTYPE_UINT64: return "UInt64";
    case FieldDescriptor::CPPTYPE_DOUBLE: return "Double";
    case FieldDescriptor::CPPTYPE_FLOAT: return "Single";
    case FieldDescriptor::CPPTYPE_BOOL: return "Boolean";
    case FieldDescriptor::CPPTYPE_ENUM: return field.enum_type()->name();
    case FieldDescriptor::CPPTYPE_STRING: return field.type() == FieldDescriptor::TYPE_BYTES ? "Byte[]" : "String";
    case FieldDescriptor::CPPTYPE_MESSAGE: return field.message_type()->name();
    }
    return "";
}
}

NetProtoBufClass::Lines NetProtoBufClass::GetSendList(const Descriptor& message) {
    std::string parameters;
    Lines values;
    for (int i = 0; i < message.field_count(); ++i) {
        const std::string& name = message.field(i)->name();
        parameters += Str(",", TypeOf(*message.field(i)), " ", name);
        values.push_back(Str("\tcg.", name, " = ", name, ";"));
    }
    Lines lines{Str("public static void Send", message.name(), "(string type ", parameters, "){"),
                "\tNetMessageType netMessage = (NetMessageType)Enum.Parse(typeof(NetMessageType), type);",
                Str("\t", message.name(), " cg = new ", message.name(), "();")};
    lines.insert(lines.end(), values.begin(), values.end());
    lines.insert(lines.end(), {"\tnetMessage.PackageAndSend(cg);", "}"});
    return lines;
}

void NetProtoBufClass::GetTypes() {
    Lines lines;
    for (const MessageKind& kind : MessageKinds()) {
        if (!kind.empty || kind.empty->GetDescriptor()->name().starts_with("GC")) continue;
        const Lines method = GetSendList(*kind.empty->GetDescriptor());
        lines.insert(lines.end(), method.begin(), method.end());
    }
    WriteLines("SendList.txt", lines);
}

NetProtoBufClass::Lines NetProtoBufClass::MessageTable() {
    Lines lines{"LuaNetMessageType={"};
    for (const MessageKind& kind : MessageKinds())
        lines.push_back(Str("\t", kind.scriptName, " = \"", kind.scriptName, "\","));
    for (const MessageKind& kind : MessageKinds()) lines.push_back(Str("\t", kind.scriptName, "_int = ", kind.id, ","));
    lines.emplace_back("}");
    return lines;
}

void NetProtoBufClass::GetNetMessageType() { WriteLines("NetMessageType.txt", MessageTable()); }
