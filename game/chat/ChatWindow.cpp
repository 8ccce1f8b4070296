#include "game/chat/ChatWindow.h"
#include "client/ui/Screen.h"
#include "client/ui/common/CommonUtil.h"
#include "client/ui/common/IconFeatures.h"
#include "client/ui/lists/UIList.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"
#include "game/chat/ChatManager.h"
#include "message/proto/chat_message_desc.pb.h"

namespace {
struct UIChatCell : UIBaseNilc {
    static constexpr std::string_view NamePath = "ChatCell";
    Ref<Scenode> other_chat_nilc, my_chat_nilc;
    Ref<Text> player_name_txt, chat_txt, my_name_txt, my_chat_txt;
    Ref<Image> chat_bg_img, my_chat_bg_img, other_head_img, my_head_img;
};
DESCRIBE(UIChatCell, other_chat_nilc, my_chat_nilc, player_name_txt, chat_txt, my_name_txt, my_chat_txt, chat_bg_img,
         my_chat_bg_img, other_head_img, my_head_img)

/// A speech bubble beside a face: the player's own stand on the right.
struct ChatItem : UIChatCell {
    Vec2 largest; // a bubble as the template has it
    void OnInit() override { largest = UIRect::Get(chat_bg_img->Node()).Size(); }
    void Show(const proto::GCChatMsgBuf& line);
};

struct UIChatBG : UIBaseBG {
    Ref<Button> veil_btn;
};
DESCRIBE(UIChatBG, veil_btn)
struct UIChatRoot : UIBaseRoot {
    Ref<ScrollView> chat_scrv;
    Ref<InputField> chat_input;
    Ref<Button> yes_btn, close_btn;
};
DESCRIBE(UIChatRoot, chat_scrv, chat_input, yes_btn, close_btn)

class ChatView : public UIBaseView<UIChatBG, UIChatRoot, ChatCtrl, UIBaseModel> {
    void OnUIInitCompleted() override;
    void OnShow() override { m_newest = nullptr; } // it begins at the end again
    void OnRefresh() override;
    void Send();

    UIList<ChatItem> m_lines;
    std::shared_ptr<const proto::GCChatMsgBuf> m_newest; // that is shown
};
}

class ChatCtrl : public ScreenCtrl<UIBaseModel, ChatView> {};
SCREEN(ChatWindow)

void ChatView::OnUIInitCompleted() {
    BG().veil_btn->AddListenerOne([] { ChatWindow::CloseWindow(); });
    Root().close_btn->AddListenerOne([] { ChatWindow::CloseWindow(); });
    Root().yes_btn->AddListenerOne([this] { Send(); });
    Root().chat_input->Submitted.Add([this] {
        Send();
        Root().chat_input->Focus();
    });
    m_lines.Init(Root().chat_scrv);
    m_lines.RefreshChile = [](ChatItem& cell, int index) {
        cell.Show(*ChatManager::Instance().GetWorldMessageList()[index]);
    };
}

void ChatView::Send() {
    const std::string text = Root().chat_input->GetText();
    if (ChatManager::CheckChatMsg(text)) ChatManager::SendWorldChatMsg(text);
    Root().chat_input->SetText("");
    Root().chat_scrv->SetPosition({0, 0});
}

void ChatView::OnRefresh() {
    const auto& lines = ChatManager::Instance().GetWorldMessageList();
    if (lines.empty() || std::exchange(m_newest, lines.back()) == lines.back())
        return; // the player may read older ones
    m_lines.SetCount(static_cast<int>(lines.size()));
    Layout::RunNow(Root().chat_scrv->Node());
    Root().chat_scrv->SetPosition({0, 0});
}

void ChatItem::Show(const proto::GCChatMsgBuf& line) {
    constexpr float Widest = 400, Margins = 40, Height = 69;
    const bool isMine = ChatManager::CheckIsMe(line.fromroleuuid());
    my_chat_nilc->SetActive(isMine);
    other_chat_nilc->SetActive(!isMine);
    (isMine ? my_name_txt : player_name_txt)->SetText(line.fromrolename());
    (isMine ? my_head_img : other_head_img)->SetPicture(IconFeatures::GetSpriteHeroAvatar(line.fromrolehead()));
    const Ref<Text> text = isMine ? my_chat_txt : chat_txt;
    text->SetText(line.content());
    const float width = CommonUtil::GetTextWidth(*text);
    UIRect::Get((isMine ? my_chat_bg_img : chat_bg_img)->Node())
        .SetSize(width < Widest ? Vec2{width + Margins, Height} : largest);
}
