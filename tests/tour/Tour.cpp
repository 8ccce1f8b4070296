#include "tests/tour/Tour.h"
#include "client/app/ApplicationManager.h"
#include "client/events/EventFactoryClass.h"
#include "client/protocol/Frames.h"
#include "client/ui/UIManager.h"
#include "engine/device/Files.h"
#include "engine/device/Preferences.h"
#include "engine/device/WallClock.h"
#include "engine/input/Pointers.h"
#include "engine/object/Engine.h"
#include "engine/object/Log.h"
#include "engine/render/Display.h"
#include "engine/render/Texture.h"
#include "engine/ui/InputField.h"
#include "engine/ui/UIRect.h"
#include "game/accounts/PrivacyWindow.h"
#include "message/proto/guide_message_desc.pb.h"
#include "message/proto/player_message_desc.pb.h"
#include "practice/campaign/Campaign.h"
#include "practice/campaign/Guide.h"
#include "tests/tour/Sight.h"
#include <chrono>

namespace {
constexpr float FrameTime = 1 / 30.0f, Patience = 10;

void Push(PointerInput::Kind kind, Vec2 at) { Pointers::Push({kind, at}); }
}

Visitor::Visitor() {
    m_subscription = Log::Subscribe([this](const LogLine& line) {
        if (line.level == LogLevel::Info || line.level == LogLevel::Warning) return;
        const std::lock_guard guard(m_logLock);
        m_errors.push_back(line.text);
    });
    Preferences::Reload();
    Preferences::SetInt(PrivacyWindow::Agreed, 1);
    WallClock::Replace([this] { return WallClock::Time(std::chrono::milliseconds(network.world.Now())); });
    Restart();
}

Visitor::~Visitor() {
    Engine::Reset();
    WallClock::Replace(nullptr);
    Log::Unsubscribe(m_subscription);
}

void Visitor::Restart() {
    network.Break();
    Engine::Reset();
    Preferences::Reload();
    network.Connect();
    ApplicationManager::Start();
}

practice::Player& Visitor::Me() { return *network.world.Everybody().at(0); }

void Visitor::Prepare(const std::function<void(practice::Player&)>& prepare, int guest) {
    Preferences::SetText("PLAYER_NAME", Str(guest)); // the number by which guests are known
    practice::Player& me = network.world.Enter(Str("guest ", guest));
    practice::LetTimePass(me);
    me.Of<practice::Profile>().isNamed = true;
    practice::EndGuides(me);
    if (prepare) prepare(me);
}

void WinMissions(practice::Player& me, int mission) {
    for (int won = mission / 100 * 100 + 1; won <= mission; ++won) me.Of<practice::Campaign>().won[won] = 1;
}

void EndOnlyGuides(practice::Player& me, std::initializer_list<int> guides) {
    me.Of<practice::Guides>().states.clear();
    for (const int guide : guides) me.Of<practice::Guides>().states[guide] = proto::END;
}

void Visitor::Enter(const std::function<void(practice::Player&)>& prepare, Here here) {
    Prepare(prepare);
    Press("MainLoginWindow/start_btn", here);
    See("Main01Window", {}, here);
    Wait(0.5f); // looks around, and sees whether the cat has come
}

void Visitor::TakeOfferedName(Here here) {
    Until([&] { return Read("NameWindow/name_inputf", here).empty() ? "none has come" : ""; }, "take a name", here);
    Press("NameWindow/confirm_btn", here);
    CantSee("NameWindow", here);
}

void Visitor::GoToFormation() {
    Wait(1);
    Press("main02Window/LevelEntry_btn_2");
    Press("WorldMap2Window/chapter_1_btn/click_btn");
    Press("GameLevel2Window/play_btn");
    See("GetReadyWindow");
    CantSee("LoadingWindow");
}

void Visitor::PlaceThreeHeroes() {
    for (const int card : {0, 1, 2}) Press(Str("GetReadyWindow/getready_card_nilc[", card, "]/click_btn"));
}

void Visitor::EnterElsewhere(Here here) {
    proto::CGPlayerCookieLoginBuf login;
    login.set_tokenvalue(Preferences::GetText("PLAYER_NAME"));
    network.server.Hear(network.server.Join({[](const std::string&) {}, [] {}}), WriteFrame(login));
    // What may not be a refusal is taken for one only after a minute and a half.
    for (int second = 0; second < 100 && !FindControl("MainLoginWindow").node; ++second) Wait(1);
    See("MainLoginWindow", {}, here);
    Press("UIPromptPopWindow/confirm_one_btn", here);
}

void Visitor::Press(std::string_view control, Here here) {
    Until([&] { return Obstacle(control); }, Str("press ", control), here);
    Touch(PlaceOf(*FindControl(control).node));
}

void Visitor::Hold(std::string_view control, float seconds, Here here) {
    Until([&] { return Obstacle(control); }, Str("hold ", control), here);
    const Vec2 at = PlaceOf(*FindControl(control).node);
    Push(PointerInput::Down, at);
    Wait(seconds);
    Push(PointerInput::Up, at);
    Push(PointerInput::Lost, at);
    Step();
}

void Visitor::CantPress(std::string_view control, std::string_view reason, Here here) {
    Until(
        [&] {
            const std::string obstacle = Obstacle(control);
            return obstacle.find(reason) != obstacle.npos && !obstacle.empty() ? ""
                   : obstacle.empty()                                          ? "it can be pressed"
                                                                               : obstacle;
        },
        Str("find ", control, " ", reason), here);
}

void Visitor::Type(std::string_view input, std::string_view text, Here here) {
    Press(input, here);
    const Ref<InputField> field = FindControl(input).node->Get<InputField>();
    if (!field) Fail(Str("can't type into ", input, ": it is no input"), here);
    Keys::Push({KeyInput::Down, "A", true});
    Keys::Push({KeyInput::Up, "A", true});
    Keys::Push({KeyInput::Text, std::string(text)});
    Step();
}

void Visitor::Drag(std::string_view control, Vec2 way, Here here) {
    Until([&] { return Obstacle(control); }, Str("drag ", control), here);
    Touch(PlaceOf(*FindControl(control).node), way * Camera::ScreenSize().y);
}

void Visitor::Touch(Vec2 from, Vec2 way) {
    constexpr int Frames = 10;
    Push(PointerInput::Down, from);
    PassUnseen();
    for (int i = 1; i <= Frames && way != Vec2(); ++i) {
        Push(PointerInput::Move, from + way * (static_cast<float>(i) / Frames));
        PassUnseen();
    }
    Push(PointerInput::Up, from + way);
    Push(PointerInput::Lost, from + way);
    PassUnseen();
}

void Visitor::See(std::string_view control, std::optional<std::string_view> text, Here here) {
    Until(
        [&]() -> std::string {
            const FoundControl found = FindControl(control);
            if (!found.node || !text) return found.problem;
            const std::string shown = TextOf(*found.node);
            return shown == *text ? "" : Str("it says \"", shown, "\"");
        },
        Str("see ", control, text ? Str(" say \"", *text, "\"") : ""), here);
}

void Visitor::CantSee(std::string_view control, Here here) {
    Until([&] { return FindControl(control).node ? "it is still there" : ""; }, Str("lose ", control), here);
}

std::string Visitor::Read(std::string_view control, Here here) {
    See(control, {}, here);
    return TextOf(*FindControl(control).node);
}

void Visitor::Shoot(const std::string& name) {
    const auto look = [] { // no time passes
        Display::Hide(false);
        Engine::Step(0);
        Display::Hide(true);
        return Display::Shoot();
    };
    Wait(1);
    const Picture seen = look();
    Files::Write(Str("build/tour/", name, ".png"), seen.ToPng());

    const uint64_t textures = Texture::ChangeCount();
    EventCenter::News()();
    const Picture later = look();
    if (later.pixels == seen.pixels || Texture::ChangeCount() != textures) return; // a film goes on by itself
    const std::string picture = Str("build/tour/failed/", name, ".png");
    Files::Write(picture, later.ToPng());
    ADD_FAILURE() << name << " looks different once it is drawn again (" << picture << ")";
}

void Visitor::Open(const std::string& window) {
    std::cout << "opened by its name: " << window << std::endl;
    UIManager::OpenUIWindow(window);
    Step();
}

void Visitor::Wait(float seconds) {
    for (float passed = 0; passed < seconds; passed += FrameTime) passed + FrameTime < seconds ? PassUnseen() : Step();
}

void Visitor::Step() {
    Display::Hide(false);
    PassUnseen();
    Display::Hide(true);
}

void Visitor::PassUnseen() {
    const auto countErrors = [&] { return std::lock_guard(m_logLock), m_errors.size(); };
    const size_t errors = countErrors();
    const int garbled = network.server.Garbled();
    network.Step(FrameTime);
    Engine::Step(FrameTime);
    if (network.server.Garbled() == garbled) return;
    const std::lock_guard guard(m_logLock);
    m_errors.resize(errors);
}

void Visitor::Until(const std::function<std::string()>& obstacle, const std::string& wish, Here here) {
    for (float waited = 0;; waited += FrameTime) {
        std::string last;
        try {
            last = obstacle();
        } catch (const std::exception& mistake) { // in the step itself: waiting won't mend it
            Fail(Str("can't ", wish, ": ", mistake.what()), here);
        }
        if (last.empty()) return;
        if (waited > Patience) Fail(Str("can't ", wish, ": ", last), here);
        PassUnseen();
    }
}

void Visitor::Fail(const std::string& why, Here here) {
    const auto* test = testing::UnitTest::GetInstance()->current_test_info();
    std::string name = test->name();
    std::ranges::replace(name, '/', '_');
    const std::string picture = Str("build/tour/failed/", name, ".png");
    Step();
    Files::Write(picture, Display::Shoot().ToPng());
    throw std::runtime_error(Str(here.file_name(), ":", here.line(), ": ", why, " (", picture, ")"));
}

std::vector<std::string> Visitor::TakeErrors() {
    const std::lock_guard guard(m_logLock);
    std::vector<std::string> errors = std::exchange(m_errors, {});
    std::erase_if(errors, [&](const std::string& line) {
        return std::ranges::any_of(m_expected, [&](const std::string& words) { return line.find(words) != line.npos; });
    });
    return errors;
}

void Tour::TearDown() {
    for (const std::string& error : i.TakeErrors()) ADD_FAILURE() << "an error in the log: " << error;
}
