#include "game/friends/FriendWindow.h"
#include "client/ui/Screen.h"
#include "client/ui/common/CommonUtil.h"
#include "client/ui/common/IconFeatures.h"
#include "client/ui/common/UIPromptPopWindow.h"
#include "client/ui/lists/UIList.h"
#include "client/values/Fill.h"
#include "engine/ui/InputField.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "game/friends/FriendManager.h"
#include "message/proto/friend_message_desc.pb.h"

using proto::FriendInfo;

namespace {
/// A player with the buttons for his kind: friends can be removed, applicants accepted or refused, and found players
/// asked.
struct UIFriend_nilc : UIBaseNilc {
    static constexpr std::string_view NamePath = "Friend_nilc";
    Ref<Text> player_lv_txt, player_name_txt;
    Ref<Image> head_img;
    Ref<Button> delButton, agree_btn, refuse_btn, add_btn;
    Ref<Scenode> add_finish_img;

    enum class Kind { Friend, Applicant, Found };
    void Show(const FriendInfo& info, Kind kind);
};
DESCRIBE(UIFriend_nilc, player_lv_txt, player_name_txt, head_img, delButton, agree_btn, refuse_btn, add_btn,
         add_finish_img)

struct UIFriendBG : UIBaseBG {};
struct UIFriendRoot : UIBaseRoot {
    Ref<Button> close_btn, search_btn, search_delete_btn, agree_in_one_btn, refuse_in_one_btn;
    Ref<Toggle> list_tgl, add_tgl;
    Ref<Scenode> add_dot_nilc, friend_list_nilc, friend_add_nilc, none_friend_txt, none_search_txt,
        none_application_txt;
    Ref<Text> friend_num_txt;
    Ref<InputField> search_input;
    Ref<ScrollView> friend_list_scrv, application_scrv, search_result_scrv;
};
DESCRIBE(UIFriendRoot, close_btn, search_btn, search_delete_btn, agree_in_one_btn, refuse_in_one_btn, list_tgl, add_tgl,
         add_dot_nilc, friend_list_nilc, friend_add_nilc, none_friend_txt, none_search_txt, none_application_txt,
         friend_num_txt, search_input, friend_list_scrv, application_scrv, search_result_scrv)

struct FriendModel : UIBaseModel {
    Shown<bool> isAdding{this, false};
};

class FriendView : public UIBaseView<UIFriendBG, UIFriendRoot, FriendCtrl, FriendModel> {
    /// One of the three lists, as it is shown.
    struct List {
        UIList<UIFriend_nilc> cells;
        FriendManager::Friends people;
        void Init(const Ref<ScrollView>& view, UIFriend_nilc::Kind kind) {
            cells.Init(view);
            cells.RefreshChile = [this, kind](UIFriend_nilc& cell, int index) { cell.Show(*people[index], kind); };
        }
        void Show(const FriendManager::Friends& all) {
            people = all;
            cells.SetCount(static_cast<int>(people.size()));
        }
    };
    void OnUIInitCompleted() override;
    void OnRefresh() override;
    void Search();

    List m_friends, m_applicants, m_found;
};
}

class FriendCtrl : public ScreenCtrl<FriendModel, FriendView> {
public:
    void ShowAdding(bool isAdding) { m_model.isAdding = isAdding; }

private:
    void OnShow() override {
        Friends().ClearFriendFindList(); // found during an earlier visit
        OnReturn();
    }
    void OnReturn() override {
        FriendManager::SendGetFriendList();
        FriendManager::SendGetFriendApplyList();
    }
};
SCREEN(FriendWindow)

void UIFriend_nilc::Show(const FriendInfo& info, Kind kind) {
    const int64_t uuid = info.roleinfo().roleuuid();
    player_lv_txt->SetText(Str(info.roleinfo().level()));
    player_name_txt->SetText(info.roleinfo().name());
    head_img->SetPicture(IconFeatures::GetSpriteHeroAvatar(info.roleinfo().head()));
    delButton->Node().SetActive(kind == Kind::Friend);
    agree_btn->Node().SetActive(kind == Kind::Applicant);
    refuse_btn->Node().SetActive(kind == Kind::Applicant);
    add_btn->Node().SetActive(kind == Kind::Found && !info.isapply());
    add_finish_img->SetActive(kind == Kind::Found && info.isapply());
    delButton->AddListenerOne(
        [uuid] { UIPromptPopWindow::Ask("是否删除该好友", [uuid] { FriendManager::SendDeleteFriend(uuid); }); });
    agree_btn->AddListenerOne([uuid] {
        if (Friends().IsFull()) return CommonUtil::ShowTip("您的好友已满，不能在同意了");
        FriendManager::SendAgreeFriendApply(uuid);
    });
    refuse_btn->AddListenerOne([uuid] { FriendManager::SendRefuseFriendApply(uuid); });
    add_btn->AddListenerOne([uuid] {
        if (Friends().IsFull()) return CommonUtil::ShowTip("您的好友已满，不能再申请了");
        if (Friends().IsFriend(uuid)) return CommonUtil::ShowTip("该玩家已经是您的好友了");
        FriendManager::SendAddFriend(uuid);
        CommonUtil::ShowTip("您已发出申请");
    });
}

void FriendView::OnUIInitCompleted() {
    Root().close_btn->AddListenerOne([] { FriendWindow::CloseWindow(); });
    Root().list_tgl->Changed.Add([this](bool isOn) { Ctrl().ShowAdding(!isOn); });
    Root().search_btn->AddListenerOne([this] { Search(); });
    Root().search_input->Submitted.Add([this] { Search(); });
    Root().search_delete_btn->AddListenerOne([this] { Root().search_input->SetText(""); });
    Root().agree_in_one_btn->AddListenerOne([] {
        if (Friends().GetFriendApplyList().empty()) return CommonUtil::ShowTip("没有可接受的请求");
        FriendManager::SendAgreeAllFriendApply();
    });
    Root().refuse_in_one_btn->AddListenerOne([] {
        if (Friends().GetFriendApplyList().empty()) return CommonUtil::ShowTip("没有可拒绝的请求");
        FriendManager::SendRefuseAllFriendApply();
    });
    m_friends.Init(Root().friend_list_scrv, UIFriend_nilc::Kind::Friend);
    m_applicants.Init(Root().application_scrv, UIFriend_nilc::Kind::Applicant);
    m_found.Init(Root().search_result_scrv, UIFriend_nilc::Kind::Found);
}

void FriendView::Search() {
    const std::string name = Root().search_input->GetText();
    if (name.empty()) return CommonUtil::ShowTip("请输入搜索的姓名");
    FriendManager::SendFindFriend(name);
    Root().search_input->SetText("");
}

void FriendView::OnRefresh() {
    Root().friend_list_nilc->SetActive(!Model().isAdding);
    Root().friend_add_nilc->SetActive(Model().isAdding);
    Root().friend_num_txt->SetText(
        Fill("好友（{0}/{1}）", Friends().GetFriendList().size(), Friends().GetMaxFriendNum()));
    Root().add_dot_nilc->SetActive(!Friends().GetFriendApplyList().empty());
    m_friends.Show(Friends().GetFriendList());
    m_applicants.Show(Friends().GetFriendApplyList());
    m_found.Show(Friends().GetFriendFindList());
    Root().none_friend_txt->SetActive(Friends().GetFriendList().empty());
    Root().none_application_txt->SetActive(Friends().GetFriendApplyList().empty());
    Root().none_search_txt->SetActive(Friends().GetFriendFindList().empty());
}
