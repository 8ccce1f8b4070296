/*
 * Lets a developer type or copy a server command, send it, and read a battle report as lines of
 * words, some of which can be clicked. The model's tab decides which parts are visible. Buttons,
 * toggles and clicked words call the controller, which changes the model, and the view's OnRefresh
 * then sets up the panel from it; the view itself doesn't write to the model. A command travels as
 * a chat message with a scope of its own. The lists get their scroll views in OnUIInitCompleted,
 * which must come before a refresh sets their counts.
 */
#include "game/devtools/UIGMWindow.h"
#include "client/net/NetworkManager.h"
#include "client/ui/Screen.h"
#include "client/ui/lists/UIList.h"
#include "engine/input/EventTrigger.h"
#include "engine/object/Log.h"
#include "engine/scene/Camera.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "game/chat/ChatEvents.h"
#include "game/devtools/BattleWords.h"
#include "message/proto/chat_message_desc.pb.h"
#include "message/proto/mission_message_desc.pb.h"

using namespace proto;

namespace {
constexpr int CommandScope = 4; // no chat channel: the server takes it for a command

/// {0}, {1} and {2} are for the developer to replace.
struct GMCommand {
    const char *c_name, *command, *prompt;
};
// The position in this array is the index that the list cells and CopyGMCommandOnClick use. The
// count is taken from the array too, so an entry can be added or moved without touching other
// code.
constexpr GMCommand Catalogue[] = {
    {"增加钻石", "!givemoney 1 {1}", "{1}:为钻石的数量\n更改{1}即可"},
    {"增加金币", "!givemoney 2 {1}", "{1}:为金币的数量\n更改{1}即可"},
    {"增加体力", "!givemoney 4 {1}", "{1}:为体力的数量\n更改{1}即可"},
    {"增加经验", "!givemoney 5 {1}", "{1}:为经验的数量\n更改{1}即可"},
    {"减少钻石", "!costmoney 1 {1}", "{1}:为钻石的数量\n更改{1}即可"},
    {"减少金币", "!costmoney 2 {1}", "{1}:为金币的数量\n更改{1}即可"},
    {"减少体力", "!costmoney 4 {1}", "{1}:为体力的数量\n更改{1}即可"},
    {"减少经验", "!costmoney 5 {1}", "{1}:为经验的数量\n更改{1}即可"},
    {"获取道具", "!giveitem {0} {1}", "{0}:为道具的ID;{1}:为道具的数量\n更改{0}和{1}即可"},
    {"获取卡牌", "!givehero {0} {1}", "{0}:为卡牌的ID;{1}:为卡牌位置\n更改{0}和{1}即可"},
    {"通关", "!passmission {0} {1}", "{0}:1 : 普通;2 : 精英;{1}:关卡id\n更改{0}和{1}即可"},
    {"关闭新手引导", "!guide 2", "直接发送即可\n发送完重新打开游戏"},
    {"开启所有功能", "!func 1", "直接发送即可\n发送完重新打开游戏"},
    {"增加玩家经验", "!addexp {1}", "{1}:为玩家经验的数量\n更改{1}即可"},
    {"添加一个没附件的邮件", "!addmail 1", "直接发送即可"},
    {"添加一个有附件的邮件", "!addmail 1 {2}", "{2}:为道具的Id\n更改{2}即可"},
};

struct UIgm_command_nilc : UIBaseNilc {
    static constexpr std::string_view NamePath = "gm_command_nilc";
    Ref<Text> name_txt, prompt_txt;
    Ref<Button> copy_btn;
};
DESCRIBE(UIgm_command_nilc, name_txt, prompt_txt, copy_btn)

struct UIgm_send_Command_txt : UIBaseNilc {
    static constexpr std::string_view NamePath = "gm_send_Command_txt";
};
struct UItext_base_nilc : UIBaseNilc {
    static constexpr std::string_view NamePath = "text_base_nilc";
};

struct UIGMBG : UIBaseBG {};
struct UIGMRoot : UIBaseRoot {
    Ref<Button> entrance_btn, return_btn, send_btn, note_btn;
    Ref<Toggle> input_tgl, log_tgl, all_tgl;
    Ref<Scenode> panel_nilc, input_nilc, log_nilc, all_nilc;
    Ref<InputField> command_input;
    Ref<Text> note_txt;
    Ref<ScrollView> sent_scrv, log_scrv, all_scrv;
};
DESCRIBE(UIGMRoot, entrance_btn, return_btn, send_btn, note_btn, input_tgl, log_tgl, all_tgl, panel_nilc, input_nilc,
         log_nilc, all_nilc, command_input, note_txt, sent_scrv, log_scrv, all_scrv)

struct UIGMModel : UIBaseModel {
    // BattleLogPrompt is the battle log with a note over it, so it shares the log's part of the
    // panel and has no toggle.
    enum class Tab { Closed, Input, BattleLog, BattleLogPrompt, Catalogue };
    Shown<Tab> tab{this, Tab::Closed};
    std::string command; // in the input
    std::vector<std::string> sent;

    std::string BattleLogPromptText; // of a word that was clicked, and where that stands
    Vec3 BattleLogPromptPlace;
};

class UIGMView : public UIBaseView<UIGMBG, UIGMRoot, UIGMCtrl, UIGMModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
    void RefreshBattle();
    void ShowLine(Scenode& row, const BattleWords::Line& line);

    UIList<UIgm_command_nilc> m_commands;
    UIList<UIgm_send_Command_txt> m_sent;
    UIList<UItext_base_nilc> m_lines;
    // The report whose lines are in m_lines, null until the first one is shown.
    std::shared_ptr<const GCMissionBattleReportBuf> m_shownBattle;
};
}

class UIGMCtrl : public ScreenCtrl<UIGMModel, UIGMView> {
public:
    using Tab = UIGMModel::Tab;
    void Open(Tab tab) { m_model.tab = tab; }
    // Stores the command before it switches the tab, since the refresh for Input copies the
    // model's text into the field.
    void CopyGMCommandOnClick(int index) {
        m_model.command = Catalogue[index].command;
        Open(Tab::Input);
    }
    // Keeps the model in step with the field. GMSendOnClick sends the model's text, and a refresh
    // would otherwise put an older one back over what was typed.
    void GMInputValueChanged(const std::string& command) { m_model.command = command; }
    void GMSendOnClick();
    // Copies the text and the place instead of keeping the word, because ShowLine destroys the
    // words of a row when it fills that row again.
    void TextOnClick(const TextUIData& word) {
        m_model.BattleLogPromptText = word.data.txt;
        m_model.BattleLogPromptPlace = word.Node().Position();
        Open(Tab::BattleLogPrompt);
    }

private:
    void OnInit() override {
        Listen(OP_UPDATE_CHAT, [] {
            if (const auto line = NetDataManage::Get<GCChatMsgBuf>()) Log::Error("聊天或命令消息\n", line->content());
        });
    }
};
SCREEN(UIGMWindow)

void UIGMCtrl::GMSendOnClick() {
    CGChatMsgBuf message;
    message.set_timestamp(2);
    message.set_scope(static_cast<ChatChannel>(CommandScope));
    // The text goes out as it stands, for nothing here fills in the placeholders: a copied
    // "!givemoney 1 {1}" has to be edited first, for example to "!givemoney 1 500".
    message.set_content(m_model.command);
    message.set_destrolename("0");
    message.set_destroleuuid("0");
    NetworkManager::Send(message);
    m_model.sent.push_back(Str("当前发送的GM命令\n", m_model.command));
    Log::Error(m_model.sent.back());
    // Adding to a plain vector tells nobody, so the refresh that brings the new line into the list
    // is requested here.
    m_model.MakeDirty();
}

void UIGMView::OnUIInitCompleted() {
    using Tab = UIGMModel::Tab;
    // The note is a button itself: a click on it leads back to the log beneath.
    const std::pair<Ref<Button>, Tab> ways[] = {
        {Root().entrance_btn, Tab::Input}, {Root().return_btn, Tab::Closed}, {Root().note_btn, Tab::BattleLog}};
    // The closure holds its own copy of the tab, as the array is gone when this method returns.
    for (const auto& [button, tab] : ways) button->AddListenerOne([this, tab = tab] { Ctrl().Open(tab); });
    const std::pair<Ref<Toggle>, Tab> tabs[] = {
        {Root().input_tgl, Tab::Input}, {Root().log_tgl, Tab::BattleLog}, {Root().all_tgl, Tab::Catalogue}};
    for (const auto& [toggle, tab] : tabs)
        toggle->Changed.Add([this, tab = tab](bool isOn) {
            // A toggle that goes off reports a change too, and must not open the tab that is being
            // left.
            if (isOn) Ctrl().Open(tab);
        });
    Root().send_btn->AddListenerOne([this] { Ctrl().GMSendOnClick(); });
    Root().command_input->Submitted.Add([this] { Ctrl().GMSendOnClick(); });
    Root().command_input->Changed.Add([this](const std::string& text) { Ctrl().GMInputValueChanged(text); });
    Scenode& entrance = Root().entrance_btn->Node();
    // The pointer's place is converted to the parent's plane, because the local position is
    // measured there. If the conversion yields nothing, the button stays where it is.
    entrance.GetOrAdd<EventTrigger>().Add(PointerAct::Drag, [&entrance](const PointerEvent& drag) {
        if (const auto place = drag.camera->ScreenToPlane(drag.position, *entrance.Parent()))
            entrance.SetLocalPosition({*place, 0});
    });

    m_commands.Init(Root().all_scrv);
    m_commands.RefreshChile = [this](UIgm_command_nilc& cell, int index) {
        cell.name_txt->SetText(Catalogue[index].c_name);
        cell.prompt_txt->SetText(Str(Catalogue[index].command, "\n", Catalogue[index].prompt));
        // The index is captured by value, since the click comes long after this call has ended.
        cell.copy_btn->AddListenerOne([this, index] { Ctrl().CopyGMCommandOnClick(index); });
    };
    m_sent.Init(Root().sent_scrv);
    m_sent.RefreshChile = [this](UIgm_send_Command_txt& cell, int index) {
        cell.asText()->SetText(Model().sent[index]);
    };
    m_sent.CountChange = [this] {
        // The layout has to run before the scrolling, so that the end is that of the list with its
        // new line and not of the old one.
        Layout::RunNow(m_sent.Scv()->Node());
        m_sent.Scv()->SetPosition({0, 0}); // the newest stands at the end
    };
    m_lines.Init(Root().log_scrv);
    m_lines.SetUnlimitedList();
}

// Sets the visibility of every part from the tab alone, so it doesn't matter which tab was open
// before. Lists and texts are filled just for the tab that shows them; opening a note therefore
// leaves the lines of the log untouched.
void UIGMView::OnRefresh() {
    using Tab = UIGMModel::Tab;
    const Tab tab = Model().tab;
    Root().entrance_btn->Node().SetActive(tab == Tab::Closed);
    Root().panel_nilc->SetActive(tab != Tab::Closed);
    Root().input_nilc->SetActive(tab == Tab::Input);
    Root().log_nilc->SetActive(tab == Tab::BattleLog || tab == Tab::BattleLogPrompt);
    Root().all_nilc->SetActive(tab == Tab::Catalogue);
    Root().note_btn->Node().SetActive(tab == Tab::BattleLogPrompt);
    if (tab == Tab::Input) {
        Root().input_tgl->SetOn(true); // also after a command has been copied
        Root().command_input->SetText(Model().command);
        m_sent.SetCount(static_cast<int>(Model().sent.size()));
    }
    if (tab == Tab::Catalogue) m_commands.SetCount(static_cast<int>(std::size(Catalogue)));
    if (tab == Tab::BattleLog) RefreshBattle();
    if (tab == Tab::BattleLogPrompt) {
        Root().note_txt->SetText(Model().BattleLogPromptText);
        Root().note_btn->Node().SetPosition(Model().BattleLogPromptPlace);
    }
}

void UIGMView::RefreshBattle() {
    const auto battle = NetDataManage::Get<GCMissionBattleReportBuf>();
    // The exchange stores the current report and returns the one shown before. If both are the
    // same object, the lines stay as they are; the first report meets a null and goes on. Pointers
    // are compared, not contents.
    if (!battle || std::exchange(m_shownBattle, battle) == battle) return;
    const std::vector<BattleWords::Line> lines = BattleWords::Of(battle->battlereportrecordinfo());
    // The function owns a copy of the lines, which it needs whenever a row is filled later. It is
    // replaced before the count is set, so that no row takes its words from the previous battle.
    m_lines.RefreshChile = [this, lines](UItext_base_nilc& cell, int index) { ShowLine(cell.GObj(), lines[index]); };
    m_lines.SetCount(static_cast<int>(lines.size()));
}

// Fills a row from scratch, as it may still hold the words of another line. The loop relies on
// Destroy taking the child out of the row at once, otherwise the count would never fall.
void UIGMView::ShowLine(Scenode& row, const BattleWords::Line& line) {
    while (row.ChildCount() > 0) row.Child(0).Destroy();
    Vec2 corner{12, -6};
    // Works on a copy, because the size and the click handler are changed and the data is then
    // moved away, while the line must stay whole for the next filling.
    for (TextData data : line) {
        data.size = 24;
        // Has to be set before CtreatText, which looks just once whether there is a handler and
        // makes the text clickable accordingly.
        if (data.type != TextDataType::nil) data.OnClick = [this](TextUIData& word) { Ctrl().TextOnClick(word); };
        TextUIData& word = TextUIData::CtreatText(row, std::move(data));
        word.SetPosition(corner);
        // The next word begins where this one ends: three characters at size 24 are 72 wide, so
        // after a start at 12 it stands at 84.
        corner.x += word.v2Size.x;
    }
}
