#include "game/player/NameWindow.h"
#include "client/messaging/ServerMessages.h"
#include "client/ui/Screen.h"
#include "client/ui/common/UIPromptPopWindow.h"
#include "engine/ui/InputField.h"
#include "game/player/NameManager.h"
#include "game/player/PlayerEvents.h"
#include "message/proto/human_message_desc.pb.h"

using namespace proto;

namespace {
struct UINameBG : UIBaseBG {};

struct UINameRoot : UIBaseRoot {
    Ref<InputField> name_inputf;
    Ref<Button> confirm_btn, dice_btn, close_btn;
};
DESCRIBE(UINameRoot, name_inputf, confirm_btn, dice_btn, close_btn)

struct NameModel : UIBaseModel {
    Shown<std::string> name{this};
    Shown<bool> canLeave{this};
};

class NameView : public UIBaseView<UINameBG, UINameRoot, NameCtrl, NameModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
};

const ServerMessages s_messages{[] {
    On<GCOpenChangeNameDlgBuf>([](const GCOpenChangeNameDlgBuf& ask) {
        EventFactoryClass::Broadcast(OP_NAME_OPENCHANGENAMEDLG, ask);
        NameWindow::OpenWindow();
    });
}};
}

class NameCtrl : public ScreenCtrl<NameModel, NameView> {
public:
    void SetCanLeave(bool canLeave) { m_model.canLeave = canLeave; }
    void ChangeName(const std::string& name);
    void AskForOffer() {
        m_awaitsOffer = true;
        NameManager::SendRondomName();
    }
    /// A name that the server offers doesn't replace what the player has typed meanwhile.
    void Type(const std::string& name) {
        if (name == *m_model.name) return;
        m_model.name = name;
        m_awaitsOffer = false;
    }

private:
    void OnShow() override;
    void TakeOffer(const GCRandomNameBuf& offer) {
        if (m_awaitsOffer) m_model.name = offer.randomname();
    }

    bool m_awaitsOffer = false;
};
SCREEN(NameWindow)

void NameWindow::OpenWindow(bool canLeave) { OpenFilled(&NameCtrl::SetCanLeave, canLeave); }

void NameCtrl::OnShow() {
    Listen(OP_NAME_GETRONDOMNAME, &NameCtrl::TakeOffer);
    Listen(OP_NAME_CHANGENAME, [](const GCChangeNameBuf&) { NameWindow::CloseWindow(); });
    AskForOffer();
}

void NameCtrl::ChangeName(const std::string& name) {
    const std::string fault = NameManager::CheckName(name);
    if (fault.empty())
        NameManager::SendChangeName(name);
    else
        UIPromptPopWindow::Ask(fault, {}, {}, PromptPopType::one);
}

void NameView::OnUIInitCompleted() {
    Root().confirm_btn->AddListenerOne([this] { Ctrl().ChangeName(Root().name_inputf->GetText()); });
    Root().dice_btn->AddListenerOne([this] { Ctrl().AskForOffer(); });
    Root().name_inputf->Submitted.Add([this](const std::string& name) { Ctrl().ChangeName(name); });
    Root().name_inputf->Changed.Add([this](const std::string& name) { Ctrl().Type(name); });
    Root().close_btn->AddListenerOne([] { NameWindow::CloseWindow(); });
}

void NameView::OnRefresh() {
    Root().name_inputf->SetText(*Model().name);
    Root().close_btn->Node().SetActive(Model().canLeave);
}
