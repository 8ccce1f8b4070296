#include "game/story/BulletScreenWindow.h"
#include "client/messaging/ServerMessages.h"
#include "client/motion/AnimSystem.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/Screen.h"
#include "client/ui/lists/UINilcManage.h"
#include "engine/input/Pointers.h"
#include "engine/object/Clock.h"
#include "engine/object/Log.h"
#include "engine/scene/Template.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Layout.h"
#include "game/story/StoryEvents.h"
#include "message/proto/bulletscreen_message_desc.pb.h"
#include <random>
#include <ranges>

namespace {
constexpr float FirstPause = 2, Pause = 3, FlightTime = 20, From = 1200, To = -1300;
constexpr int FirstRemark = 78000, LastRemark = 78023;

const ServerMessages s_messages{[] {
    On<proto::GCBulletScreenListBuf>([](const proto::GCBulletScreenListBuf& list) {
        if (!list.bulletscreeninfolist().empty()) Log::Info(list.bulletscreeninfolist(0).bulletscreenid());
    });
    On<proto::GCSendBulletScreenBuf>();
}};

struct UIBulletItem : UIBaseNilc {
    static constexpr std::string_view NamePath = "BulletItem";
    Ref<Image> BG_Image;
    Ref<Text> content_txt;
};
DESCRIBE(UIBulletItem, BG_Image, content_txt)

struct UIBulletScreenBG : UIBaseBG {};
struct UIBulletScreenRoot : UIBaseRoot {};
struct BulletScreenModel : UIBaseModel {};

class BulletScreenView : public UIBaseView<UIBulletScreenBG, UIBulletScreenRoot, BulletScreenCtrl, BulletScreenModel> {
public:
    void Fly(const std::string& remark);
    /// Stops the remark under a pointer. Touches still reach the controls below.
    void HoldPointedAt();

private:
    struct Remark {
        Ref<Scenode> node;
        Ref<Image> plate;
        float row;
        bool isHeld = false;
    };
    /// A row with room for a remark of that width.
    float FreeRow(float width) const;
    static void Cross(const Ref<Scenode>& remark, std::optional<Vec3> from, float row);

    std::vector<Remark> m_remarks;
    void OnClose() override {
        while (Root().GObj().ChildCount() > 0) {
            AnimSystem::StopAnim(Root().GObj().Child(0));
            Root().GObj().Child(0).Destroy();
        }
    }
};

auto Any(const auto& list) {
    static std::mt19937 random{std::random_device()()};
    return list[std::uniform_int_distribution<size_t>(0, std::size(list) - 1)(random)];
}
}

class BulletScreenCtrl : public ScreenCtrl<BulletScreenModel, BulletScreenView> {
public:
    void Say(const std::string& remark) { m_view.Fly(remark); }

private:
    void OnInit() override {
        Listen(OP_SESSION_OVER_OK, [] { BulletScreenWindow::CloseWindow(); }); // they end with their story
    }
    void OnShow() override {
        m_left = FirstPause;
        BulletScreenControlWindow::OpenWindow();
    }
    void OnClose() override {
        if (const Ref<UIWindowBase> bar = UIManager::GetUI<BulletScreenControlWindow>())
            UIManager::CloseUIWindow(bar, false);
    }
    void OnEndRefresh() override {
        m_view.HoldPointedAt();
        m_left -= Clock::Delta();
        if (m_left > 0) return;
        m_left = Pause;
        m_view.Fly(LanguageManage::GetLang(Any(std::views::iota(FirstRemark, LastRemark + 1))));
    }
    float m_left = 0;
};
SCREEN(BulletScreenWindow)

Routine BulletScreenWindow::ExitAnim() {
    BulletScreenControlWindow::CloseWindow(); // both fade out together
    return Fading::ExitAnim();
}

float BulletScreenView::FreeRow(float width) const {
    // Over the page's words and buttons only when there is no room between them.
    static constexpr std::array Between{100, 200, 300, 0, -100}, Over{400, 450, -200, -300, -400};
    constexpr float Height = 60, Distance = 60;
    const auto isFree = [&](int row) {
        return std::ranges::none_of(m_remarks, [&](const Remark& other) {
            if (!other.node || std::abs(other.row - static_cast<float>(row)) >= Height) return false;
            const float end = other.node->LocalPosition().x + UIRect::Get(other.plate->Node()).Size().x / 2;
            return other.isHeld || end + Distance > From - width / 2;
        });
    };
    for (const auto& rows : {Between, Over}) {
        std::vector<int> free;
        std::ranges::copy_if(rows, std::back_inserter(free), isFree);
        if (!free.empty()) return static_cast<float>(Any(free));
    }
    return static_cast<float>(Any(Between));
}

void BulletScreenView::Fly(const std::string& remark) {
    static constexpr std::array Colors{Color{1, 1, 1},        Color{1, 0.5f, 0.45f}, Color{0.55f, 1, 0.6f},
                                       Color{0.55f, 0.8f, 1}, Color{0.5f, 1, 1},     Color{1, 0.9f, 0.45f}};
    Scenode& made = UINilcManage::GetGObjByN<UIBulletItem>()->Create(Root().GObj());
    UIBulletItem item;
    UIBaseScenodeExpand::Init(item, Ref(made));
    item.content_txt->SetText(remark);
    item.content_txt->SetTint(Any(Colors));
    item.BG_Image->SetAlpha(0); // until a pointer rests on it
    Layout::RunNow(made);
    const float row = FreeRow(UIRect::Get(item.BG_Image->Node()).Size().x);
    m_remarks.push_back({made, item.BG_Image, row});
    Cross(made, Vec3{From, row, 0}, row);
}

void BulletScreenView::HoldPointedAt() {
    std::erase_if(m_remarks, [](const Remark& remark) { return !remark.node; });
    for (Remark& remark : m_remarks) {
        const bool isHeld = std::ranges::any_of(Pointers::All(), [&](const Pointer& pointer) {
            const auto at = UIManager::GetCamera().ScreenToPlane(pointer.position, remark.plate->Node());
            return at && remark.plate->Area().Contains(*at);
        });
        if (std::exchange(remark.isHeld, isHeld) == isHeld) continue;
        remark.plate->SetAlpha(isHeld ? 1 : 0);
        if (isHeld)
            AnimSystem::StopAnim(remark.node);
        else
            Cross(remark.node, {}, remark.row);
    }
}

void BulletScreenView::Cross(const Ref<Scenode>& remark, std::optional<Vec3> from, float row) {
    AnimSystem::WixelMove({.target = remark,
                           .from = from,
                           .to = {To, row, 0},
                           .time = FlightTime,
                           .curve = InterpType::Linear,
                           .done = {remark, [remark] { remark->Destroy(); }}});
}

namespace {
struct UIBulletScreenControlRoot : UIBaseRoot {
    Ref<Button> input;
    Ref<Scenode> input_box;
    Ref<InputField> input_field;
};
DESCRIBE(UIBulletScreenControlRoot, input, input_box, input_field)

class BulletScreenControlView
    : public UIBaseView<UIBaseBG, UIBulletScreenControlRoot, BulletScreenControlCtrl, BulletScreenModel> {
    void OnUIInitCompleted() override {
        Root().input->AddListenerOne([this] {
            Root().input_box->SetActive(true);
            Root().input_field->Focus();
        });
        Root().input_field->Ended.Add([this](const std::string& remark) { Say(remark); });
    }
    void OnShow() override { Root().input_box->SetActive(false); }
    void Say(const std::string& remark) {
        const Ref<BulletScreenWindow> remarks = UIManager::GetUI<BulletScreenWindow>();
        if (remarks && !remark.empty()) remarks->InitCtrl().Say(remark);
        Root().input_field->SetText("");
        Root().input_box->SetActive(false);
    }
};
}

class BulletScreenControlCtrl : public ScreenCtrl<BulletScreenModel, BulletScreenControlView> {};
SCREEN(BulletScreenControlWindow)
