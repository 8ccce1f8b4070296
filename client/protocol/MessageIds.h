#pragma once
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace google::protobuf {
class EnumDescriptor;
class Message;
}

// The messages are generated from `message/proto/`, one header for each schema file. They live in the namespace
// `proto`; a source file that works with them says so once:
//
//     #include "message/proto/shop_message_desc.pb.h"
//     using namespace proto;

/// One message id with its names, and an empty message of its class, whose `New()` makes more. The ids below 1000 have
/// no class.
struct MessageKind {
    int id = 0;
    std::string schemaName; // "CG_SHOP_BUY"
    std::string scriptName; // "CgShopBuy"
    const google::protobuf::Message* empty = nullptr;
    // As its schema says (`message_type_desc.proto`).
    bool isOrder = false;
    std::vector<int> answers; // none: it is neither a question nor an order
    int request = 0;          // the one that it answers; 0 where there is none, or several
};

/// All of them, by rising id.
std::span<const MessageKind> MessageKinds();
/// Either one or none.
const MessageKind* FindMessageKind(int id);
const MessageKind* FindMessageKind(std::string_view schemaOrScriptName);

/// The id under which a message travels; 0 for records, which only travel inside messages.
int MessageIdOf(const google::protobuf::Message& message);
template<class T> int MessageId() {
    static const int id = MessageIdOf(T::default_instance());
    return id;
}

/// Reads what the network brought. Bytes that are no such message (cut short, text that isn't UTF-8) give false, an
/// empty message and one error line in the log. Fields that the schema doesn't know stay with the message, but not with
/// one of more than 5000 bytes: they take far more memory than that.
bool ParseMessage(std::string_view bytes, google::protobuf::Message& message);
/// The same as a new message, or none.
template<class T> std::unique_ptr<T> ParseMessage(std::string_view bytes) {
    auto message = std::make_unique<T>();
    return ParseMessage(bytes, *message) ? std::move(message) : nullptr;
}
/// None, with an error line too, for an id without a class.
std::unique_ptr<google::protobuf::Message> ParseMessage(int id, std::string_view bytes);

/// One line of JSON for the log, with the field names of the schema. Of a long message only what it is.
std::string MessageText(const google::protobuf::Message& message);

/// An enum value as scripts and statistics spell it: `EnumName(HeroQuality_descriptor(), SSR_PLUS_QUALITY)` is
/// "SsrPlusQuality". A number that the enum lacks stays a number.
std::string EnumName(const google::protobuf::EnumDescriptor* type, int value);
