#include "game/development/SharedCrystal.h"
#include "client/events/EventFactoryClass.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/NetworkManager.h"
#include "client/texts/LanguageManage.h"
#include "client/time/Timer.h"
#include "client/values/ParseArgsHelper.h"
#include "game/heroes/CharacterManager.h"
#include "game/heroes/HeroEvents.h"
#include "game/player/AttributeManager.h"
#include "game/player/PlayerEvents.h"
#include "message/proto/common_message_desc.pb.h"
#include "message/proto/hero_message_desc.pb.h"

using namespace proto;

namespace {
int QuestionText(int type) {
    switch (type) {
    case OPTION_DLG_TYPE_KILL_CD_SHARED_CRYSTAL: return 60920;
    case OPTION_DLG_TYPE_BUY_SHARED_CRYSTAL_BOND: return 60921;
    case OPTION_DLG_TYPE_BUY_SHARED_CRYSTAL_DEFAULT: return 60922;
    default: return 0;
    }
}
void AskPlayer(const GCShowOptionDlgBuf& question) {
    if (question.clienthitwindowtype() != OP_CARD_CRYSTAL_HINT) return;
    const std::string text = LanguageManage::GetLang(QuestionText(question.optiondlgtype()));
    EventFactoryClass::Broadcast(OP_OPEN_CRTSTAL_OPTION_PAENL,
                                 ParseArgsHelper::ParseArgs({question.args().begin(), question.args().end()}, text));
}

const ServerMessages s_messages{[] {
    On<GCOpenSharedCrystalDlgBuf>(&SharedCrystal::Take);
    On<GCUpdateSharedCrystalInfoBuf>(&SharedCrystal::Take);
    On<GCShowOptionDlgBuf>(&AskPlayer);
    EventFactoryClass::AddListener(OP_CHANGE_ATTRIBUTE_STRING, [] { SharedCrystal::Instance().CountPlaces(); });
}};

template<class Request> Request Ask() {
    Request request;
    request.set_timestamp(2);
    return request;
}
template<class Request> Request AskAt(int place) {
    auto request = Ask<Request>();
    request.set_index(place);
    return request;
}

std::string NameOfRest(size_t place) { return Str("crystal ", place); }
}

bool SharedCrystal::Holds(int64_t uuid) const {
    return uuid && std::ranges::count(shareItemState, uuid, &CrystalShareState::CardID) > 0;
}

int SharedCrystal::ShareCount() const {
    return static_cast<int>(
        std::ranges::count_if(shareItemState, [](const CrystalShareState& place) { return place.CardID != 0; }));
}

bool SharedCrystal::IsNext(int index) const {
    return index == AttributeManager::Crystal().m_nowLattice && shareItemState.at(static_cast<size_t>(index)).Lock1;
}

HeroMap SharedCrystal::CrystalBagItems() const {
    HeroMap free;
    for (const HeroMap::Hero& hero : CharacterManager::GetCharacterList())
        if (!Holds(hero->uuid()) && !std::ranges::count(SigntchingCards, hero->uuid())) free.Add(hero);
    return free;
}

void SharedCrystal::CheckCrystalBagHero(int64_t uuid) {
    ChooseShareBagID = uuid == ChooseShareBagID ? 0 : uuid;
    const HeroMap::Hero chosen = CharacterManager::GetCharacterByKey(ChooseShareBagID);
    const bool isTwin = chosen && std::ranges::any_of(shareItemState, [&](const CrystalShareState& place) {
                            const HeroMap::Hero hero = CharacterManager::GetCharacterByKey(place.CardID);
                            return hero && hero->templateid() == chosen->templateid();
                        });
    EventFactoryClass::Broadcast(isTwin ? OP_CRYSTAL_CONFIRM_CHOOSE_CARD : OP_OPEN_CRYSTAL_CHOOSE_ITEM);
}

void SharedCrystal::SendOpenCrystalPanel() { NetworkManager::Send(Ask<CGOpenSharedCrystalDlgBuf>()); }
void SharedCrystal::SendBuySharedCrystalItem() { NetworkManager::Send(Ask<CGBuySharedCrystalItemBuf>()); }

void SharedCrystal::SendPutSharedCrystal() const {
    if (!CrystalBagItems().Find(ChooseShareBagID)) return;
    auto request = AskAt<CGPutSharedCrystalBuf>(ChooseShareIndex);
    request.set_herouuid(ChooseShareBagID);
    NetworkManager::Send(request);
}

void SharedCrystal::SendRemoveSharedCrystal(int64_t uuid) const {
    const auto place = std::ranges::find(shareItemState, uuid, &CrystalShareState::CardID);
    if (place == shareItemState.end()) return;
    NetworkManager::Send(AskAt<CGRemoveSharedCrystalBuf>(static_cast<int>(place - shareItemState.begin())));
}

void SharedCrystal::SendKillShareCD() const { NetworkManager::Send(AskAt<CGKillCdSharedCrystalBuf>(ChooseShareIndex)); }

void SharedCrystal::Take(const GCOpenSharedCrystalDlgBuf& crystal) {
    SigntchingCards.assign(crystal.sharedcrystalherouuidlist().begin(), crystal.sharedcrystalherouuidlist().end());
    m_isTold = true;
    CountPlaces();
    for (size_t i = 0; i < shareItemState.size(); ++i) {
        shareItemState[i] = {};
        Timer::DestroyTimer(NameOfRest(i)); // it stood still with the phone, or was another player's
    }
    for (const SharedCrystalItemInfo& item : crystal.sharedcrystaliteminfolist()) FreshShareItemInfo(item);
    EventFactoryClass::Broadcast(OP_OPEN_CRYSTAL_PAENL);
}

/// Of a place that was bought, a server may say only that there is one more.
void SharedCrystal::CountPlaces() {
    if (!m_isTold) return;
    constexpr int Most = 100; // whatever the server says
    const CrystalHelper places = AttributeManager::Crystal();
    shareItemState.resize(static_cast<size_t>(std::clamp(places.m_maxLattice, 0, Most)));
    const int known =
        std::exchange(m_open, std::clamp(places.m_nowLattice, 0, static_cast<int>(shareItemState.size())));
    for (int i = known; i < m_open; ++i) shareItemState[static_cast<size_t>(i)].Lock1 = false;
}

void SharedCrystal::Take(const GCUpdateSharedCrystalInfoBuf& change) {
    if (FreshShareItemInfo(change.sharedcrystaliteminfo()))
        EventFactoryClass::Broadcast(OP_FRESH_CRYSTAL_SHARE_ITEMINFO);
}

bool SharedCrystal::FreshShareItemInfo(const SharedCrystalItemInfo& item) {
    if (item.index() < 0 || static_cast<size_t>(item.index()) >= shareItemState.size()) return false;
    CrystalShareState& place = shareItemState[static_cast<size_t>(item.index())];
    place.Lock1 = false;
    place.CardID = item.herouuid();
    place.CountDown = item.cdtime() > 0;
    if (!place.CountDown) {
        if (place.timer) Timer::DestroyTimer(std::exchange(place.timer, {}));
    } else if (!place.timer) {
        const auto seconds = static_cast<float>(std::max<int64_t>(item.cdtime() / 1000, 1));
        place.timer = Timer::AddTimer(seconds, &SharedCrystal::SendOpenCrystalPanel, 0,
                                      NameOfRest(static_cast<size_t>(item.index())));
    }
    return true;
}
