#include "tests/tour/Wander.h"
#include "client/ui/UIManager.h"
#include "engine/device/Files.h"
#include "engine/render/Display.h"
#include "engine/ui/InputField.h"
#include "message/proto/reward_message_desc.pb.h"
#include "practice/goods/Gift.h"
#include "tests/tour/Sight.h"
#include "tests/tour/Tour.h"
#include <random>
#include <set>
#if __has_include(<sanitizer/allocator_interface.h>)
#include <sanitizer/allocator_interface.h>
#endif

namespace {
/// What the game says of a server that behaves like this later than in the frame in which it does, and what it is to
/// say of one that repeats itself or of what can't be done.
constexpr const char* Explained[] = {
    "配置表有误",         // a garbled message left numbers that are in no table
    "角色已存在",         // heroes that were already listed
    "等级已达上限",       // a hero who can't rise any further
    "接收到数据扫荡数据", // each sweep is logged so
};

/// Between these the player goes about; all others can be left.
const std::set<std::string> Homes{"MainLoginWindow", "Main01Window", "main02Window", "CurrencyWindow"};

double MegabytesInUse() {
#if defined(__SANITIZE_ADDRESS__) || (defined(__has_feature) && __has_feature(address_sanitizer))
    return static_cast<double>(__sanitizer_get_current_allocated_bytes()) / 1e6;
#else
    return 0;
#endif
}

class Wanderer {
public:
    explicit Wanderer(uint32_t seed) : m_dice(seed) {
        for (const char* words : Explained) i.Expect(words);
    }

    bool Go(float minutes) {
        i.Enter(GiveAll);
        i.network.server.trouble = {.late = 5, .garbled = 1, .twice = 5, .never = 5};
        for (int minute = 0; static_cast<float>(minute) < minutes; ++minute) {
            for (const float end = Minute * static_cast<float>(minute + 1); m_time < end;)
                if (!Act()) return false;
            if (!IsMemoryLevel(minute)) return false;
        }
        return true;
    }

private:
    static constexpr float Minute = 60;

    /// So much that every door is open.
    static void GiveAll(practice::Player& me) {
        for (const int mission : {10109, 10209, 20109, 20209}) WinMissions(me, mission);
        practice::Happen(me, [&](practice::Replies& news) {
            practice::Gift gift{.currency = {{2, 1'000'000}, {3, 100'000}, {4, 800}, {5, 100'000}, {6, 5000}, {7, 500}},
                                .item = {{1001, 50}, {1002, 50}, {1003, 50}, {1004, 20}, {1005, 20}, {2001, 60}},
                                .hero = {104, 202, 302, 404, 501, 501, 601, 704, 804}};
            practice::Give(me, gift, news);
        });
    }

    int Roll(int count) { return static_cast<int>(m_dice() % static_cast<uint32_t>(count)); }
    float Part() { return static_cast<float>(Roll(1001)) / 1000; }

    /// Whether all is well afterwards.
    bool Act() {
        const int kind = Roll(1000);
        if (kind < 4) {
            Say("breaks the link");
            i.network.isReachable = Roll(2) == 0;
            i.network.Break();
        } else if (kind < 80) {
            Say("waits");
            Pass(Part() * 4);
        } else if (kind < 160) {
            const Vec2 screen = Camera::ScreenSize(), from = screen * Vec2{Part(), Part()};
            Say(Str("draws from ", from.x, ", ", from.y));
            i.Touch(from, screen * Vec2{Part() - 0.5f, Part() - 0.5f});
        } else {
            TouchSomething();
        }
        Pass(0.1f + Part() * 0.4f);
        if (Roll(20) == 0) i.network.isReachable = true;
        for (const std::string& error : i.TakeErrors()) return Fail("an error in the log: " + error);
        return !IsStuck();
    }

    void TouchSomething() {
        std::vector<Ref<Control>> reachable = UIManager::UIManagerGo().GetInChildren<Control>();
        std::erase_if(reachable, [](const Ref<Control>& control) { return !Obstacle(control->Node()).empty(); });
        if (reachable.empty()) { // a popup covers the middle of all, and closes when somebody touches beside it
            const Vec2 place = Camera::ScreenSize() * Vec2{Part(), Part()};
            Say(Str("touches ", place.x, ", ", place.y));
            return i.Touch(place);
        }
        const Ref<Control> control = reachable[static_cast<size_t>(Roll(static_cast<int>(reachable.size())))];
        Say("touches " + NameIn(control->Node()));
        const bool takesText = dynamic_cast<InputField*>(control.Get()) != nullptr;
        i.Touch(PlaceOf(control->Node()));
        if (!takesText) return;
        constexpr const char* Texts[] = {"燈", "moon", "&<FCP:AND>|~,", "0", "青燈行者", "‮\t\"{0}"};
        Keys::Push({KeyInput::Text, Texts[Roll(std::size(Texts))]});
        i.Step();
    }

    void Pass(float seconds) {
        i.Wait(seconds);
        m_time += seconds;
    }

    /// The same windows stay open whatever the player touches.
    bool IsStuck() {
        constexpr int Patience = 400;
        std::set<std::string> open;
        for (const Ref<UIWindowBase>& window : UIManager::UIManagerGo().GetInChildren<UIWindowBase>())
            if (!Homes.contains(window->Node().Name())) open.insert(window->Node().Name());
        const size_t known = m_seen.size();
        m_seen.insert(open.begin(), open.end());
        if (m_seen.size() > known) m_newSince = m_time;
        if (open.empty() || open != m_open) m_actsHere = 0;
        m_open = std::move(open);
        if (++m_actsHere < Patience) return false;
        std::string names;
        for (const std::string& name : m_open) names += " " + name;
        return !Fail("can't be left:" + names);
    }

    /// Once no new window has shown for ten minutes, everything has been met, and no more may be needed than until
    /// then.
    bool IsMemoryLevel(int minute) {
        constexpr float Settled = 10 * Minute;
        constexpr double Margin = 1.1;
        const double used = MegabytesInUse();
        std::cout << minute + 1 << " min: " << m_acts << " acts, " << m_seen.size() << " windows, "
                  << static_cast<int>(used) << " MB" << std::endl;
        const bool isSettled = m_time - m_newSince > Settled;
        if (!isSettled) m_most = std::max(m_most, used);
        return !isSettled || used <= m_most * Margin || Fail("the memory in use keeps growing");
    }

    void Say(const std::string& what) {
        ++m_acts;
        m_log.Write(Str(m_time, " ", what, "\n"));
    }

    bool Fail(const std::string& why) {
        const std::string picture = "build/tour/failed/wander.png";
        Files::Write(picture, Display::Shoot().ToPng());
        std::cout << "after " << m_time << " s: " << why << "\n(" << picture << ", " << LogFile << ")" << std::endl;
        return false;
    }

    static constexpr const char* LogFile = "build/tour/wander.log";
    std::minstd_rand m_dice;
    float m_time = 0, m_newSince = 0; // a window that was never seen before
    int m_acts = 0, m_actsHere = 0;
    double m_most = 0;
    std::set<std::string> m_open, m_seen;
    FileAppender m_log{(Files::Delete(LogFile), Files::CreateFolder("build/tour"), LogFile)};
    Visitor i;
};
}

bool Wander(float minutes, uint32_t seed) {
    std::cout << "seed " << seed << std::endl;
    return Wanderer(seed).Go(minutes);
}
