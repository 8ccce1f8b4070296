#include "client/protocol/MessageIds.h"
#include "engine/object/Bytes.h"
#include "engine/object/Log.h"
#include "message/proto/message_type_desc.pb.h"
#include <algorithm>
#include <google/protobuf/util/json_util.h>
#include <google/protobuf/wire_format_lite.h>
#include <vector>

using namespace google::protobuf;

namespace {
bool IsLower(char c) { return c >= 'a' && c <= 'z'; }
bool IsUpper(char c) { return c >= 'A' && c <= 'Z'; }
bool IsDigit(char c) { return c >= '0' && c <= '9'; }

/// "MissionStatus" gives "MISSION_STATUS_".
std::string ValuePrefix(const std::string& enumName) {
    std::string prefix;
    for (const char c : enumName) {
        if (IsUpper(c) && !prefix.empty()) prefix += '_';
        prefix += IsLower(c) ? char(c - 'a' + 'A') : c;
    }
    return prefix + '_';
}

/// Drops the enum's own name from the front and writes the words in camel case; a letter after a digit starts a word.
std::string EnumName(const EnumValueDescriptor& value) {
    std::string_view words = value.name();
    const std::string prefix = ValuePrefix(value.type()->name());
    if (words.starts_with(prefix)) words.remove_prefix(prefix.size());
    std::string name;
    bool wordStarts = true;
    for (const char c : words) {
        if (c != '_') name += IsUpper(c) && !wordStarts ? char(c - 'A' + 'a') : c;
        wordStarts = c == '_' || IsDigit(c);
    }
    return name;
}

/// "CgShopBuy" belongs to the class CGShopBuyBuf.
const Message* EmptyMessage(const std::string& package, const std::string& scriptName) {
    const std::string type =
        Str(package, ".", scriptName[0], char(scriptName[1] - 'a' + 'A'), scriptName.substr(2), "Buf");
    const Descriptor* descriptor = DescriptorPool::generated_pool()->FindMessageTypeByName(type);
    return descriptor ? MessageFactory::generated_factory()->GetPrototype(descriptor) : nullptr;
}

/// No honest server sends a list that is nearly as long. So code that makes cells or tables of one needs no limit of
/// its own.
constexpr int LongestList = 5000;

bool HasOverlongList(const Message& message) {
    const Reflection& values = *message.GetReflection();
    std::vector<const FieldDescriptor*> fields;
    values.ListFields(message, &fields);
    return std::ranges::any_of(fields, [&](const FieldDescriptor* field) {
        const int count = field->is_repeated() ? values.FieldSize(message, field) : 0;
        if (count > LongestList) return true;
        if (field->cpp_type() != FieldDescriptor::CPPTYPE_MESSAGE || field->is_map()) return false;
        if (!field->is_repeated()) return HasOverlongList(values.GetMessage(message, field));
        for (int i = 0; i < count; ++i)
            if (HasOverlongList(values.GetRepeatedMessage(message, field, i))) return true;
        return false;
    });
}

/// Of a whole message. An empty record takes two bytes on its way, and two hundred once it is read.
constexpr int MostRecords = 100'000;

/// Those in the bytes of a message, however deep. What is damaged is left to the reader.
int CountRecords(io::CodedInputStream& bytes, const Descriptor& type) {
    using Wire = internal::WireFormatLite;
    int count = 0;
    while (const uint32_t tag = bytes.ReadTag()) {
        const FieldDescriptor* const field = type.FindFieldByNumber(Wire::GetTagFieldNumber(tag));
        const bool isRecord = field && field->message_type() && !field->is_map() &&
                              Wire::GetTagWireType(tag) == Wire::WIRETYPE_LENGTH_DELIMITED;
        uint32_t size = 0;
        if (!(isRecord ? bytes.ReadVarint32(&size) : Wire::SkipField(&bytes, tag))) break;
        if (!isRecord) continue;
        const auto [outside, levelsLeft] = bytes.IncrementRecursionDepthAndPushLimit(static_cast<int>(size));
        if (levelsLeft < 0) break;
        count += 1 + CountRecords(bytes, *field->message_type());
        if (!bytes.DecrementRecursionDepthAndPopLimit(outside)) break;
    }
    return count;
}
bool HasTooManyRecords(std::string_view bytes, const Message& message) {
    if (bytes.size() <= 2 * MostRecords) return false;
    io::CodedInputStream stream(Bytes(bytes), static_cast<int>(bytes.size()));
    return CountRecords(stream, *message.GetDescriptor()) > MostRecords;
}

// Protobuf's own messages go to our log. While a message is read, they become part of the one line about it.
thread_local std::string* s_complaint = nullptr;
void TakeComplaint(google::protobuf::LogLevel, const char*, int, const std::string& text) {
    if (s_complaint) {
        *s_complaint = text.substr(0, text.find(" when parsing"));
    } else {
        Log::Warning(text);
    }
}
[[maybe_unused]] const auto s_formerHandler = SetLogHandler(TakeComplaint);
}

std::span<const MessageKind> MessageKinds() {
    static const std::vector<MessageKind> kinds = [] {
        const EnumDescriptor& ids = *proto::NetMessageType_descriptor();
        std::vector<MessageKind> all;
        std::multimap<int, int> requests; // by their answers
        for (int i = 0; i < ids.value_count(); ++i) {
            const EnumValueDescriptor& id = *ids.value(i);
            const std::string scriptName = EnumName(id);
            MessageKind kind{id.number(), id.name(), scriptName, EmptyMessage(ids.file()->package(), scriptName)};
            if (kind.empty) {
                const MessageOptions& options = kind.empty->GetDescriptor()->options();
                kind.isOrder = options.ExtensionSize(proto::order_answer) > 0;
                const auto answers =
                    options.GetRepeatedExtension(kind.isOrder ? proto::order_answer : proto::question_answer);
                kind.answers.assign(answers.begin(), answers.end());
                for (const int answer : answers) requests.emplace(answer, kind.id);
            }
            all.push_back(std::move(kind));
        }
        for (MessageKind& kind : all)
            if (requests.count(kind.id) == 1) kind.request = requests.find(kind.id)->second;
        std::ranges::sort(all, {}, &MessageKind::id);
        return all;
    }();
    return kinds;
}

const MessageKind* FindMessageKind(int id) {
    const auto kinds = MessageKinds();
    const auto found = std::ranges::lower_bound(kinds, id, {}, &MessageKind::id);
    return found != kinds.end() && found->id == id ? &*found : nullptr;
}

const MessageKind* FindMessageKind(std::string_view name) {
    for (const MessageKind& kind : MessageKinds()) {
        if (kind.scriptName == name || kind.schemaName == name) return &kind;
    }
    return nullptr;
}

int MessageIdOf(const Message& message) {
    return message.GetDescriptor()->options().GetExtension(proto::net_message_type);
}

bool ParseMessage(std::string_view bytes, Message& message) {
    std::string complaint;
    s_complaint = &complaint;
    const bool isEndless = HasTooManyRecords(bytes, message);
    const bool read = !isEndless && message.ParseFromArray(bytes.data(), static_cast<int>(bytes.size()));
    s_complaint = nullptr;
    if (isEndless)
        complaint = "it has too many records";
    else if (read && bytes.size() > LongestList && HasOverlongList(message)) // each entry takes a byte at least
        complaint = "one of its lists is too long";
    else if (read) {
        if (bytes.size() > LongestList) message.DiscardUnknownFields(); // whose memory has no other limit
        return true;
    }
    message.Clear();
    Log::Error("message ", MessageIdOf(message), " ", message.GetDescriptor()->name(), " of ", bytes.size(),
               " bytes can't be read: ", complaint.empty() ? "it is cut short or damaged" : complaint);
    return false;
}

std::unique_ptr<Message> ParseMessage(int id, std::string_view bytes) {
    const MessageKind* kind = FindMessageKind(id);
    if (!kind || !kind->empty) {
        Log::Error("message ", id, " of ", bytes.size(), " bytes can't be read: no class has this id");
        return nullptr;
    }
    std::unique_ptr<Message> message(kind->empty->New());
    return ParseMessage(bytes, *message) ? std::move(message) : nullptr;
}

std::string MessageText(const Message& message) {
    if (const size_t size = message.ByteSizeLong(); size > Log::LongestText)
        return Str(message.GetDescriptor()->name(), " of ", size, " bytes");
    util::JsonPrintOptions options;
    options.preserve_proto_field_names = true;
    std::string text;
    const auto status = util::MessageToJsonString(message, &text, options);
    return status.ok() ? text : status.ToString();
}

std::string EnumName(const EnumDescriptor* type, int value) {
    const EnumValueDescriptor* known = type->FindValueByNumber(value);
    return known ? EnumName(*known) : Str(value);
}
