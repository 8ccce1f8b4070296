#include "game/devtools/UIGMWindow.h"
#include "client/net/NetworkManager.h"
#include "client/ui/Screen.h"
#include "client/ui/lists/UIList.h"
#include "client/values/Fill.h"
#include "engine/object/Log.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/ScrollView.h"
#include "message/proto/chat_message_desc.pb.h"

namespace {
constexpr int CommandScope = 4; // no chat channel: the server takes it for a command

/// {0}, {1} and {2} are for the developer to replace.
struct GMCommand {
    const char *c_name, *command, *prompt;
};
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

struct UIGMBG : UIBaseBG {};
struct UIGMRoot : UIBaseRoot {
    Ref<Button> entrance_btn, return_btn, input_tab_btn, all_tab_btn, send_btn;
    Ref<Scenode> panel_nilc, input_nilc, all_nilc;
    Ref<InputField> command_input;
    Ref<Text> sent_txt;
    Ref<ScrollView> all_scrv;
};
DESCRIBE(UIGMRoot, entrance_btn, return_btn, input_tab_btn, all_tab_btn, send_btn, panel_nilc, input_nilc, all_nilc,
         command_input, sent_txt, all_scrv)

struct UIGMModel : UIBaseModel {
    enum class Tab { Closed, Input, Catalogue };
    Shown<Tab> tab{this, Tab::Closed};
    Shown<std::string> command{this};
    std::vector<std::string> sent;
};

class UIGMView : public UIBaseView<UIGMBG, UIGMRoot, UIGMCtrl, UIGMModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;

    UIList<UIgm_command_nilc> m_commands;
};
}

class UIGMCtrl : public ScreenCtrl<UIGMModel, UIGMView> {
public:
    using Tab = UIGMModel::Tab;
    void Open(Tab tab) { m_model.tab = tab; }
    void Copy(int index) {
        m_model.command = Catalogue[index].command;
        Open(Tab::Input);
    }
    void Send(const std::string& command);
};
SCREEN(UIGMWindow)

void UIGMCtrl::Send(const std::string& command) {
    proto::CGChatMsgBuf message;
    message.set_timestamp(2);
    message.set_scope(static_cast<proto::ChatChannel>(CommandScope));
    message.set_content(command);
    message.set_destrolename("0");
    message.set_destroleuuid("0");
    NetworkManager::Send(message);
    m_model.command = command;
    m_model.sent.push_back(Fill("当前发送的GM命令\n{0}", command));
    Log::Info(m_model.sent.back());
    m_model.MakeDirty();
}

void UIGMView::OnUIInitCompleted() {
    using Tab = UIGMModel::Tab;
    Root().entrance_btn->AddListenerOne([this] { Ctrl().Open(Tab::Input); });
    Root().return_btn->AddListenerOne([this] { Ctrl().Open(Tab::Closed); });
    Root().input_tab_btn->AddListenerOne([this] { Ctrl().Open(Tab::Input); });
    Root().all_tab_btn->AddListenerOne([this] { Ctrl().Open(Tab::Catalogue); });
    Root().send_btn->AddListenerOne([this] { Ctrl().Send(Root().command_input->GetText()); });
    m_commands.Init(Root().all_scrv);
    m_commands.RefreshChile = [this](UIgm_command_nilc& cell, int index) {
        cell.name_txt->SetText(Catalogue[index].c_name);
        cell.prompt_txt->SetText(Str(Catalogue[index].command, "\n", Catalogue[index].prompt));
        cell.copy_btn->AddListenerOne([this, index] { Ctrl().Copy(index); });
    };
}

void UIGMView::OnRefresh() {
    using Tab = UIGMModel::Tab;
    Root().entrance_btn->Node().SetActive(Model().tab == Tab::Closed);
    Root().panel_nilc->SetActive(Model().tab != Tab::Closed);
    Root().input_nilc->SetActive(Model().tab == Tab::Input);
    Root().all_nilc->SetActive(Model().tab == Tab::Catalogue);
    Root().command_input->SetText(*Model().command);
    std::string sent;
    for (const std::string& command : Model().sent) sent += command + "\n";
    Root().sent_txt->SetText(sent);
    m_commands.SetCount(Model().tab == Tab::Catalogue ? static_cast<int>(std::size(Catalogue)) : 0);
}
