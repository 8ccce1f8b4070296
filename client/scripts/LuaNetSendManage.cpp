#include "client/net/NetworkManager.h"
#include "client/protocol/Frames.h"
#include "client/protocol/MessageIds.h"
#include "client/scripts/ScriptFunctions.h"
#include "client/scripts/ScriptRecords.h"
#include "message/proto/hero_message_desc.pb.h"
#include <google/protobuf/descriptor.h>
#include <google/protobuf/message.h>

// What scripts send to the game server: `LuaNetSendManage.SendCGShopBuyBuf("CgShopBuy", timestamp, shopType, shopId,
// count)`. The id comes first, by its name or as a number; then all fields of the message in the schema's order. A list
// or a map of the message is a list of records.

using google::protobuf::EnumDescriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::Message;

namespace {
constexpr std::string_view SentMessages =
    "CGBulletScreenListBuf CGSendBulletScreenBuf CGReportBulletScreenBuf CGLikeBulletScreenBuf "
    "CGBulletScreenOptionBuf CGChatMsgBuf CGPingBuf CGSelectOptionBuf CGHeroLeveUpBuf CGHeroQualityUpBuf "
    "CGHeroLockBuf CGHeroUnlockBuf CGHeroResolveBuf CGHeroBackLevelBuf CGOpenSharedCrystalDlgBuf CGPutSharedCrystalBuf "
    "CGRemoveSharedCrystalBuf CGBuySharedCrystalItemBuf CGKillCdSharedCrystalBuf CGRandomNameBuf "
    "CGOpenChangeNameDlgBuf CGChangeNameBuf CGChangeHeadImageBuf CGChangeHeadFrameBuf CGChangeBirthdayBuf "
    "CGChangeAddressBuf CGChangeSignBuf CGChangeSignSoundBuf CGOpenBuyPowerDlgBuf CGBuyPowerBuf CGPowerTipsBuf "
    "CGOpenBuyHeroCapacityNumDlgBuf CGBuyHeroCapacityNumBuf CGBagUpdateBuf CGUseItemBuf CGSellItemBuf CGMailListBuf "
    "CGReadMailBuf CGDeleteAllMailWithoutAttachBuf CGDrawMailAttachBuf CGDrawAllMailAttachBuf CGOpenMissionBuf "
    "CGOpenMissionStageBuf CGEnterMissionStageMapBuf CGDrawMissionStageRewardBuf CGCleanMissionBuf CGPlayerLoginBuf "
    "CGPlayerCookieLoginBuf CGEnterSceneBuf CGPlayerReconnectionBuf CGShopInfoBuf CGShopBuyBuf CGTestStringBuf "
    "CGTestBattleBuf CGOpenTowerBuf CGDrawTowerRewardBuf";

int MessageIdNamed(const Value& type) {
    const auto name = ReadAs<std::string>(type);
    if (const MessageKind* kind = FindMessageKind(name)) return kind->id;
    if (const std::optional<int> id = ParseNumber<int>(name)) return *id;
    throw std::runtime_error(Str("no message is called \"", name, "\""));
}

int EnumNumber(const EnumDescriptor& type, const Value& value) {
    for (int i = 0; value.IsText() && i < type.value_count(); ++i)
        if (EnumName(&type, type.value(i)->number()) == *value.As<std::string>()) return type.value(i)->number();
    return ReadAs<int>(value);
}

void SetField(Message& message, const FieldDescriptor* field, const Value& value) {
    const google::protobuf::Reflection& fields = *message.GetReflection();
    if (field->is_map()) {
        for (const auto& [name, text] : DataBasePlus::GetDic<std::string, std::string>(ReadAs<ScriptRecords>(value))) {
            Message& entry = *fields.AddMessage(&message, field);
            SetField(entry, entry.GetDescriptor()->map_key(), name);
            SetField(entry, entry.GetDescriptor()->map_value(), text);
        }
    } else if (field->is_repeated() && field->message_type() == proto::HeroQualityUpInfo::descriptor()) {
        for (const auto& info : DataBasePlus::GetList<proto::HeroQualityUpInfo>(ReadAs<ScriptRecords>(value)))
            fields.AddMessage(&message, field)->CopyFrom(info);
    } else if (field->is_repeated()) {
        for (const int64_t id : DataBasePlus::GetList<int64_t>(ReadAs<ScriptRecords>(value)))
            fields.AddInt64(&message, field, id);
    } else {
        switch (field->cpp_type()) {
        case FieldDescriptor::CPPTYPE_INT32: return fields.SetInt32(&message, field, ReadAs<int32_t>(value));
        case FieldDescriptor::CPPTYPE_INT64: return fields.SetInt64(&message, field, ReadAs<int64_t>(value));
        case FieldDescriptor::CPPTYPE_BOOL: return fields.SetBool(&message, field, ReadAs<bool>(value));
        case FieldDescriptor::CPPTYPE_STRING: return fields.SetString(&message, field, ReadAs<std::string>(value));
        case FieldDescriptor::CPPTYPE_ENUM:
            return fields.SetEnumValue(&message, field, EnumNumber(*field->enum_type(), value));
        default: throw std::runtime_error(Str("scripts can't set ", field->full_name()));
        }
    }
}

/// The empty message of that class.
std::unique_ptr<Message> MakeMessage(std::string_view className) {
    for (const MessageKind& kind : MessageKinds())
        if (kind.empty && kind.empty->GetDescriptor()->name() == className)
            return std::unique_ptr<Message>(kind.empty->New());
    throw std::runtime_error(Str("there is no message class ", className));
}

/// Sends the message with those of its fields that are given, in order.
void Send(const Value& type, Message& message, std::span<const Value> values) {
    const int id = MessageIdNamed(type);
    const google::protobuf::Descriptor& fields = *message.GetDescriptor();
    for (int i = 0; i < fields.field_count(); ++i)
        if (static_cast<size_t>(i) < values.size()) SetField(message, fields.field(i), values[i]);
    NetworkManager::Send(id, message);
}

ScriptFunction Sender(std::string_view className) {
    return {Str("Send", className), [className](const Value::List& arguments) {
                if (arguments.empty()) throw std::runtime_error("the message's id is missing");
                Send(arguments[0], *MakeMessage(className), std::span(arguments).subspan(1));
                return Value();
            }};
}

/// Before a battle only the formation goes out; what it is for comes with the start of the battle.
auto SendFormation(int formationType) {
    return [formationType](const Value& type, int64_t timestamp, int32_t, const Value& heroes) {
        Send(type, *MakeMessage("CGFormationInfoBuf"), Value::List{timestamp, formationType, heroes});
    };
}

const ScriptFunctions s_functions{
    "LuaNetSendManage", [] {
        std::vector<ScriptFunction> senders;
        for (const std::string_view name : StringPlus::SplitDelimiter(' ', SentMessages))
            senders.push_back(Sender(name));
        senders.emplace_back("SendTest", [](const Value& type, bool truth, int32_t number) {
            Send(type, *MakeMessage("CGTestBuf"), Value::List{0, number, truth});
        });
        senders.emplace_back("SendCGStartMissionBuf", SendFormation(1));
        senders.emplace_back("SendCGStartTowerBattleBuf", SendFormation(2));
        senders.emplace_back("SendCGFuncUpdateBuf", [] {}); // the server takes no such message
        return senders;
    }()};
}
