#include "client/ui/common/UIPromptPopWindow.h"
#include "client/net/NetworkManager.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/Screen.h"
#include "client/ui/components/TransformPlus.h"
#include "message/proto/common_message_desc.pb.h"

namespace {
struct UIUIPromptPopRoot : UIBaseRoot {
    Ref<Text> prompt_txt;
    Ref<UIRect> one_nilc, two_nilc; // the rows of buttons
    Ref<Button> confirm_one_btn, cancel_btn, confirm_btn;
};
DESCRIBE(UIUIPromptPopRoot, prompt_txt, one_nilc, two_nilc, confirm_one_btn, cancel_btn, confirm_btn)

struct UIPromptPopModel : UIBaseModel {
    Shown<std::string> Text{this};
    Shown<PromptPopType> Type{this};
    CallBack<> actionOk, actionNo;
};

class UIPromptPopView : public UIBaseView<UIBaseBG, UIUIPromptPopRoot, UIPromptPopCtrl, UIPromptPopModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
};
}

class UIPromptPopCtrl : public ScreenCtrl<UIPromptPopModel, UIPromptPopView> {
public:
    void ChangePop(std::string txt, CallBack<> actionOk, CallBack<> actionNo, PromptPopType type);
    void BtnOkOnClick() { Answer(m_model.actionOk); }
    void BtnNoOnClick() { Answer(m_model.actionNo); }

private:
    /// By value: the action may open the next prompt, which replaces both.
    static void Answer(CallBack<> action) {
        UIPromptPopWindow::CloseWindow();
        action();
    }
};
SCREEN(UIPromptPopWindow)

void UIPromptPopWindow::Ask(std::string txt, CallBack<> actionOk, CallBack<> actionNo, PromptPopType type) {
    const std::string& name = TypeName<UIPromptPopWindow>();
    UIManager::PrepareUI(name).As<UIPromptPopWindow>()->ChangePop(std::move(txt), std::move(actionOk),
                                                                  std::move(actionNo), type);
    UIManager::OpenUIWindow(name);
}

void UIPromptPopWindow::AskForServer(std::string txt) {
    proto::CGSelectOptionBuf no;
    no.set_timestamp(2);
    no.set_tag(NetDataManage::Get<proto::GCShowOptionDlgBuf>()->tag());
    proto::CGSelectOptionBuf yes = no;
    yes.set_selected(true);
    Ask(
        std::move(txt), [yes] { NetworkManager::Send(yes); }, [no] { NetworkManager::Send(no); });
}

void UIPromptPopWindow::ChangePop(std::string txt, CallBack<> actionOk, CallBack<> actionNo, PromptPopType type) {
    InitCtrl().ChangePop(std::move(txt), std::move(actionOk), std::move(actionNo), type);
}

void UIPromptPopCtrl::ChangePop(std::string txt, CallBack<> actionOk, CallBack<> actionNo, PromptPopType type) {
    m_model.Type = type;
    m_model.Text = std::move(txt);
    m_model.actionOk = std::move(actionOk);
    m_model.actionNo = std::move(actionNo);
}

void UIPromptPopView::OnUIInitCompleted() {
    Root().cancel_btn->AddListenerOne([this] { Ctrl().BtnNoOnClick(); });
    Root().confirm_btn->AddListenerOne([this] { Ctrl().BtnOkOnClick(); });
    Root().confirm_one_btn->AddListenerOne([] { UIPromptPopWindow::CloseWindow(); });
}

void UIPromptPopView::OnRefresh() {
    Root().prompt_txt->SetText(LanguageManage::Translate(*Model().Text));
    TransformPlus::SetActive(Root().one_nilc, Model().Type == PromptPopType::one);
    TransformPlus::SetActive(Root().two_nilc, Model().Type == PromptPopType::two);
}
