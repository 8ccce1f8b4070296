#include "game/story/BulletScreenWindow.h"
#include "client/messaging/ServerMessages.h"
#include "client/motion/AnimSystem.h"
#include "client/texts/LanguageManage.h"
#include "client/ui/Screen.h"
#include "client/ui/lists/UINilcManage.h"
#include "engine/object/Clock.h"
#include "engine/scene/Template.h"
#include "message/proto/bulletscreen_message_desc.pb.h"
#include <random>
#include <ranges>

namespace {
constexpr float FirstPause = 2, Pause = 3, FlightTime = 20, From = 1200, To = -1300;
constexpr int FirstRemark = 78000, LastRemark = 78023;

const ServerMessages s_messages{[] { On<proto::GCBulletScreenListBuf>(); }};

struct UIBulletItem : UIBaseNilc {
    static constexpr std::string_view NamePath = "BulletItem";
    Ref<Text> content_txt;
};
DESCRIBE(UIBulletItem, content_txt)

struct UIBulletScreenBG : UIBaseBG {};
struct UIBulletScreenRoot : UIBaseRoot {};
struct BulletScreenModel : UIBaseModel {};

class BulletScreenView : public UIBaseView<UIBulletScreenBG, UIBulletScreenRoot, BulletScreenCtrl, BulletScreenModel> {
public:
    void Fly(const std::string& remark);

private:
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
    void OnShow() override { m_left = FirstPause; }
    void OnEndRefresh() override {
        m_left -= Clock::Delta();
        if (m_left > 0) return;
        m_left = Pause;
        m_view.Fly(LanguageManage::GetLang(Any(std::views::iota(FirstRemark, LastRemark + 1))));
    }
    float m_left = 0;
};
SCREEN(BulletScreenWindow)

void BulletScreenView::Fly(const std::string& remark) {
    static constexpr std::array Rows{100, 200, 300, 400, 450, 0, -100, -200, -300, -400};
    static constexpr std::array Colors{Color{1, 1, 1},        Color{1, 0.5f, 0.45f}, Color{0.55f, 1, 0.6f},
                                       Color{0.55f, 0.8f, 1}, Color{0.5f, 1, 1},     Color{1, 0.9f, 0.45f}};
    Scenode& made = UINilcManage::GetGObjByN<UIBulletItem>()->Create(Root().GObj());
    UIBulletItem item;
    UIBaseScenodeExpand::Init(item, Ref(made));
    item.content_txt->SetText(remark);
    item.content_txt->SetTint(Any(Colors));
    const auto row = static_cast<float>(Any(Rows));
    AnimSystem::WixelMove({.target = made,
                           .from = Vec3{From, row, 0},
                           .to = {To, row, 0},
                           .time = FlightTime,
                           .curve = InterpType::Linear,
                           .done = {Ref(made), [gone = Ref(made)] { gone->Destroy(); }}});
}
