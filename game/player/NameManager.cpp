#include "game/player/NameManager.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/NetworkManager.h"
#include "client/texts/LanguageManage.h"
#include "engine/text/Utf8.h"
#include "game/player/AttributeManager.h"
#include "game/player/PlayerEvents.h"
#include "message/proto/human_message_desc.pb.h"

using namespace proto;

namespace {
const ServerMessages s_messages{[] {
    On<GCRandomNameBuf>(OP_NAME_GETRONDOMNAME);
    On<GCChangeNameBuf>([](const GCChangeNameBuf& answer) {
        AttributeManager::Instance().Take(answer);
        EventFactoryClass::Broadcast(OP_NAME_CHANGENAME, answer);
    });
}};
}

void NameManager::SendRondomName() { NetworkManager::Send(CGRandomNameBuf()); }

void NameManager::SendChangeName(std::string nameStr) {
    CGChangeNameBuf request;
    request.set_name(std::move(nameStr));
    NetworkManager::Send(request);
}

std::string NameManager::CheckName(std::string_view nameStr) {
    if (nameStr.empty()) return LanguageManage::GetLang(20212);
    if (StrLength(nameStr) < 4) return LanguageManage::GetLang(20231);
    return IsNumberAndWordAndChinese(nameStr) ? "" : LanguageManage::GetLang(20230);
}

int NameManager::StrLength(std::string_view inputString) {
    int length = 0;
    for (size_t at = 0; at < inputString.size();) {
        const char32_t character = Utf8::Next(inputString, at);
        length += character > 0x7F || character == '?' ? 2 : 1;
    }
    return length;
}

bool NameManager::IsNumberAndWordAndChinese(std::string_view value) {
    const auto among = [](char32_t character, char32_t first, char32_t last) {
        return first <= character && character <= last;
    };
    for (size_t at = 0; at < value.size();) {
        const char32_t character = Utf8::Next(value, at);
        if (!among(character, 'a', 'z') && !among(character, 'A', 'Z') && !among(character, '0', '9') &&
            !among(character, 0x4E00, 0x9FBB) && character != '-')
            return false;
    }
    return !value.empty();
}
