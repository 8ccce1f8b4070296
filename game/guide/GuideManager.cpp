#include "game/guide/GuideManager.h"
#include "client/messaging/ServerMessages.h"
#include "client/net/NetworkManager.h"
#include "client/platform/phone/BuryManager.h"
#include "client/tables/DataBasePlus.h"
#include "client/tables/StringPlus.h"
#include "client/time/DelayManager.h"
#include "client/ui/UIManager.h"
#include "client/ui/UISystemEvent.h"
#include "client/ui/UIWindowBase.h"
#include "engine/object/Log.h"
#include "game/guide/GuideEvents.h"
#include "game/guide/GuideUIWindow.h"
#include "game/player/AttributeManager.h"
#include "game/player/PlayerEvents.h"
#include "message/proto/guide_message_desc.pb.h"
#include "message/proto/human_message_desc.pb.h"
#include "tables/client_window.h"
#include "tables/guide_condition.h"
#include "tables/guide_step.h"
#include <map>

using namespace proto;

namespace {
constexpr int LeastUrgent = 99;

std::map<int, std::function<bool(int)>>& Checks() {
    static std::map<int, std::function<bool(int)>> checks;
    return checks;
}
std::map<int, std::function<std::string()>>& Reports() {
    static std::map<int, std::function<std::string()>> reports;
    return reports;
}

GuideManager& Guide() { return GuideManager::Instance(); }
const ServerMessages s_messages{[] {
    On<GCGuideStepInitBuf>(&GuideManager::Take);
    On<GCGuideStepBuf>(&GuideManager::Take);
    On<GCGuideMissionInfoBuf>();
    Login::Returned().Add([] { Guide().Return(); });
    const auto tell = [](UIEvent event, int trigger) {
        UISystemEvent::RegisterAllUIEvent(
            event, [trigger](UIWindowBase& window) { Guide().CheckMainTiggerState(trigger, window.UIName()); });
    };
    tell(UIEvent::OnOpened, GuideManager::WindowOpened);
    tell(UIEvent::OnStartExitAnim, GuideManager::WindowClosed); // one that is taken away tells nothing
    EventFactoryClass::AddListener(OP_NAME_CHANGENAME, [](const auto&) { Guide().CheckMainGudieState(); });
}};

void Send(int guide, GuideState state, const std::string& param = "") {
    if (guide == 0) return;
    CGGuideStepBuf report;
    report.set_timestamp(2);
    report.mutable_info()->set_guideid(guide);
    report.mutable_info()->set_state(state);
    if (!param.empty()) report.mutable_info()->set_param(param);
    NetworkManager::Send(report);
}

bool IsWindow(int id, std::string_view name) {
    const auto row = DataBasePlus::GetDicInt<client_windowCSVData>().Find(id);
    if (!row) Log::Error("界面信息配置有误 PanelID：", id);
    return row && row->E_name == name;
}

bool IsOpen(std::string_view windowId) {
    const auto row = DataBasePlus::GetDicInt<client_windowCSVData>().Find(ParseNumber<int>(windowId).value_or(0));
    return row && UIManager::GetUI(row->E_name);
}

const guide_stepCSVData* NextAfter(const guide_stepCSVData& step) {
    return DataBasePlus::GetDicInt<guide_stepCSVData>().Find(static_cast<int>(step.NextStep));
}

/// Such a trigger has no condition besides.
bool IsMoment(int trigger) {
    return trigger == GuideManager::EndReported || trigger == GuideManager::CardChosen ||
           trigger == GuideManager::ScreenChanged;
}

/// "3|500": so much of a currency.
bool Owns(std::string_view value) {
    const auto parts = StringPlus::SplitDelimiter('|', value);
    const int kind = parts.empty() ? 0 : ParseNumber<int>(parts[0]).value_or(0);
    const std::optional<int> amount = parts.size() == 2 ? ParseNumber<int>(parts[1]) : std::nullopt;
    if (!amount || kind < 1 || kind > 7) return Log::Error("no currency and amount: ", value), false;
    const CurrencyBase owned = kind == 1 || kind == 3 ? AttributeManager::GetDiamond()
                               : kind == 4            ? AttributeManager::experience()
                                                      : AttributeManager::GetGoldCoin();
    return owned.GetCurrency() >= *amount;
}
}

void GuideManager::AddCheck(int trigger, std::function<bool(int)> check) { Checks()[trigger] = std::move(check); }
void GuideManager::AddReport(int guide, std::function<std::string()> param) { Reports()[guide] = std::move(param); }

const guide_stepCSVData* GuideManager::Step() const {
    return DataBasePlus::GetDicInt<guide_stepCSVData>().Find(m_step);
}
bool GuideManager::IsKeyStep() const {
    const auto step = Step();
    return step && step->IsKeyStep == 1 && !m_over.contains(m_guide);
}
bool GuideManager::IsCantUseInput() const {
    const auto step = Step();
    return step && step->forbidden_input == 1;
}
int GuideManager::HeroOf(int guide) const {
    const auto row = DataBasePlus::GetDicInt<guide_conditionCSVData>().Find(guide);
    return IsGuiding() && m_guide == guide && row ? ParseNumber<int>(row->Value2).value_or(0) : 0;
}

void GuideManager::Take(const GCGuideStepInitBuf& guides) {
    if (!IsGuiding()) GuideUIWindow::CloseWindow(); // the last player's
    m_over.clear();
    for (const GuideStepInfo& info : guides.info()) {
        if (info.state() == END) m_over.insert(info.guideid());
        if (info.state() == START && !IsGuiding()) m_guide = info.guideid();
    }
    if (m_hasEntered && !m_isActive) // the messages that conditions read may still be on their way
        DelayManager::Call(UnscaledSeconds(0.1f), [] { Guide().CheckMainGudieState(); });
}

void GuideManager::Enter() {
    m_hasEntered = true;
    CheckMainGudieState();
}

void GuideManager::Return() {
    if (!IsGuiding()) return;
    if (m_isReported && m_over.contains(m_guide))
        CheckMainTiggerState(EndReported); // the list has it, though the answer got lost
    else if (m_isReported)
        Report();
    if (IsGuiding()) ShowStep();
}

void GuideManager::CheckMainGudieState() {
    const auto known = NetDataManage::Get<GCGuideStepInitBuf>();
    const bool hasName = known && (!known->noname() || NetDataManage::Get<GCChangeNameBuf>());
    m_isActive = m_hasEntered && hasName;
    if (!EnableGuide || !m_isActive || IsGuiding()) return;
    if (m_guide != 0) return Begin(m_guide, true);
    const int offered = Choose([](const guide_conditionCSVData& row) { return row.isUnrefuseRepeat == 1; });
    m_isRepeat = offered != 0 && HasAll(offered);
    if (m_isRepeat) return Send(offered, START);
    // The window that starts a guide may be open already.
    Send(Choose([&](const guide_conditionCSVData& row) {
             return row.ConditonType1 == WindowOpened && IsOpen(row.Value1) && HasAll(row.Id);
         }),
         START);
}

template<class Fits> int GuideManager::Choose(Fits fits) const {
    int best = 0, priority = LeastUrgent;
    for (const guide_conditionCSVData& row : DataBasePlus::GetDicInt<guide_conditionCSVData>())
        if (row.Priority < priority && !m_over.contains(row.Id) && fits(row)) best = row.Id, priority = row.Priority;
    return best;
}

bool GuideManager::HasAll(int guide) const {
    const guide_conditionCSVData& row = DataBasePlus::GetDicInt<guide_conditionCSVData>().At(guide);
    if (row.has_anti == 0) return true;
    bool hasAny = false;
    for (const auto& [trigger, value] :
         {std::pair(row.ConditonType2, row.Value2), std::pair(row.ConditonType3, row.Value3),
          std::pair(row.ConditonType4, row.Value4), std::pair(row.ConditonType5, row.Value5),
          std::pair(row.ConditonType6, row.Value6)}) {
        if (trigger == 0) continue;
        if (!Holds(trigger, value, {})) return false;
        hasAny = true;
    }
    return hasAny;
}

bool GuideManager::Holds(int trigger, std::string_view value, std::string_view window) const {
    if (IsMoment(trigger)) return true;
    if (trigger == CurrencyOwned) return Owns(value);
    const std::optional<int> number = ParseNumber<int>(value);
    if (!number) return Log::Error("a guide's condition is no number: ", value), false;
    switch (trigger) {
    case WindowOpened:
    case WindowClosed: return IsWindow(*number, window);
    case MissionReached: {
        const auto progress = NetDataManage::Get<GCGuideMissionInfoBuf>();
        return progress && progress->missionid() >= *number;
    }
    case GuideOver: return m_over.contains(*number);
    case LevelReached: return AttributeManager::HumanLevel().m_level >= *number;
    default: {
        const auto check = Checks().find(trigger);
        return check != Checks().end() && check->second(*number);
    }
    }
}

void GuideManager::CheckMainTiggerState(int trigger, std::string_view window) {
    if (!EnableGuide || !m_isActive) return;
    // Once a guide is over for the server, the player may go his own way: to a window that it leads to, or to another
    // guide.
    const bool isOver = m_over.contains(m_guide);
    if (IsGuiding() && (GoOnBy(trigger, window) || !isOver)) return;
    StartBy(trigger, window);
}

bool GuideManager::GoOnBy(int trigger, std::string_view window) {
    for (auto step = Step(); step; step = NextAfter(*step)) {
        if (step->StepConditonType1 == trigger && Holds(trigger, step->StepConditonValue1, window)) {
            m_step = step->Id;
            GoOn();
            return true;
        }
        if (trigger != WindowOpened || !m_over.contains(m_guide)) break;
    }
    return false;
}

void GuideManager::StartBy(int trigger, std::string_view window) {
    const int chosen = Choose([&](const guide_conditionCSVData& row) {
        return row.ConditonType1 == trigger && Holds(trigger, row.Value1, window) && HasAll(row.Id);
    });
    if (chosen == 0) return;
    m_isRepeat = false;
    Send(chosen, START);
}

void GuideManager::Take(const GCGuideStepBuf& answer) {
    if (answer.info().state() == END) {
        m_over.insert(answer.info().guideid());
        return CheckMainTiggerState(EndReported);
    }
    if (answer.info().state() == START) Begin(answer.info().guideid(), m_isRepeat);
}

void GuideManager::Begin(int guide, bool again) {
    const auto row = DataBasePlus::GetDicInt<guide_conditionCSVData>().Find(guide);
    const int first = !row ? 0 : again ? row->Repeat : row->Guide_id;
    if (!DataBasePlus::GetDicInt<guide_stepCSVData>().Find(first)) {
        Log::Error("no guide ", guide, ", or it has no first step");
        m_guide = 0;
        return;
    }
    m_guide = guide;
    m_step = first;
    m_isReported = false;
    if (EnableGuide) ShowStep();
}

void GuideManager::ShowStep() const {
    GuideUIWindow::OpenWindow();
    EventFactoryClass::Broadcast(OP_GUIDE_STEP_DISPOSE);
}

void GuideManager::GoOn() {
    if (IsKeyStep() && !m_isReported) Report(); // the press has led on before it was reported
    const guide_stepCSVData &last = *Step(), *next = NextAfter(last);
    if (!next) {
        if (last.NextStep != 0) Log::Error("no step ", last.NextStep, " of guide ", m_guide);
        return End();
    }
    m_step = next->Id;
    // The player may have done this already, and wouldn't do it again.
    if (!IsMoment(next->StepConditonType1) && Holds(next->StepConditonType1, next->StepConditonValue1, {}))
        return GoOn();
    ShowStep();
}

void GuideManager::End() {
    m_over.insert(m_guide);
    m_guide = m_step = 0;
    GuideUIWindow::CloseWindow();
}

void GuideManager::SendKeyStep() {
    if (!EnableGuide || !IsGuiding()) return;
    EventFactoryClass::Broadcast(OP_GUIDE_CLEAR_LISTENER);
    Report();
}

void GuideManager::Report() {
    if (!std::exchange(m_isReported, true)) // the server may have to be told again
        BuryManager::Send("game_guide", "game_guide_step", {{"step", Str(m_step)}});
    if (const auto report = Reports().find(m_guide); report != Reports().end()) Send(m_guide, END, report->second());
    Send(m_guide, END);
}
