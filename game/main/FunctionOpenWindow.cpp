#include "game/main/FunctionOpenWindow.h"
#include "client/messaging/ServerMessages.h"
#include "client/tables/DataBasePlus.h"
#include "client/time/DelayManager.h"
#include "client/ui/Screen.h"
#include "client/ui/common/IconFeatures.h"
#include "game/MainGameManager.h"
#include "game/main/InterfaceJump.h"
#include "message/proto/func_message_desc.pb.h"
#include "tables/func.h"

namespace {
/// The numbers of the table's `func_type`.
enum class WindowType { AutoClose = 1, StrongGuidance, WeakGuidance };

struct UIFunctionOpenBG : UIBaseBG {};

struct UIFunctionOpenRoot : UIBaseRoot {
    Ref<Text> function_txt;
    Ref<Image> function_img;
    Ref<Scenode> close_txt, one_nilc, two_nilc;
    Ref<Button> confirm_one_btn, confirm_btn, cancel_btn;
};
DESCRIBE(UIFunctionOpenRoot, function_txt, function_img, close_txt, one_nilc, two_nilc, confirm_one_btn, confirm_btn,
         cancel_btn)

struct FunctionOpenModel : UIBaseModel {
    const funcCSVData* function = nullptr;
};

/// What the server has told of since the login.
struct News : OfLogin<News> {
    std::vector<const funcCSVData*> functions;
    size_t seen = 0; // so many of them
};

const ServerMessages s_news{[] {
    On<proto::GCFuncUpdateBuf>([](const proto::GCFuncUpdateBuf& update) {
        auto& known = News::Instance().functions;
        for (const proto::FuncShowInfo& info : update.funcinfolist())
            if (const auto function = DataBasePlus::GetDicInt<funcCSVData>().Find(info.functype());
                function && !std::ranges::count(known, function))
                known.push_back(function);
    });
}};

class FunctionOpenView : public UIBaseView<UIFunctionOpenBG, UIFunctionOpenRoot, FunctionOpenCtrl, FunctionOpenModel> {
    void OnUIInitCompleted() override;
    void OnRefresh() override;
};
}

class FunctionOpenCtrl : public ScreenCtrl<FunctionOpenModel, FunctionOpenView> {
public:
    void ConfirmBtnClicked();

private:
    void OnShow() override;
};
SCREEN(FunctionOpenWindow)

void FunctionOpenWindow::ShowNews() {
    const News& news = News::Instance();
    if (news.seen < news.functions.size() && MainGameManager::HasTimeForNews() &&
        !UIManager::GetUI<FunctionOpenWindow>())
        OpenWindow();
}

void FunctionOpenCtrl::OnShow() {
    News& news = News::Instance();
    if (news.seen < news.functions.size()) ++news.seen; // else a script shows the last one again
    m_model.function = news.seen ? news.functions[news.seen - 1] : nullptr;
    m_model.MakeDirty();
    constexpr const char* Tag = "FunctionOpenWindow";
    DelayManager::Cancel(Tag);
    if (m_model.function && m_model.function->func_type == static_cast<int>(WindowType::AutoClose))
        DelayManager::Call(Tag, 3, FunctionOpenWindow::CloseWindow);
}

void FunctionOpenCtrl::ConfirmBtnClicked() {
    FunctionOpenWindow::CloseWindow();
    if (m_model.function) InterfaceJump::JumpUI(m_model.function->jumptype);
}

void FunctionOpenView::OnUIInitCompleted() {
    for (const auto& confirm : {Root().confirm_one_btn, Root().confirm_btn})
        confirm->AddListenerOne([this] { Ctrl().ConfirmBtnClicked(); });
    Root().cancel_btn->AddListenerOne([] { FunctionOpenWindow::CloseWindow(); });
}

void FunctionOpenView::OnRefresh() {
    if (!Model().function) return;
    const funcCSVData& function = *Model().function;
    Root().function_txt->SetText(function.C_name);
    Root().function_img->SetPicture(IconFeatures::GetSprite(function.ui_path));
    const auto type = static_cast<WindowType>(function.func_type);
    Root().close_txt->SetActive(type == WindowType::AutoClose);
    Root().one_nilc->SetActive(type == WindowType::StrongGuidance);
    Root().two_nilc->SetActive(type == WindowType::WeakGuidance);
}
