#include "client/assets/ScenodeManager.h"
#include "client/console/GUIUtil.h"
#include "client/net/probes/IPGeolocationManager.h"
#include "client/states/GameStatus.h"
#include "client/ui/UIManager.h"
#include "client/ui/lists/CircularList.h"
#include "client/values/JsonUtils.h"
#include "engine/input/Keys.h"
#include "engine/panels/Panels.h"
#include "engine/text/Text.h"
#include "game/badges/RedDotManage.h"
#include "game/devtools/LogText.h"
#include "game/formation/ListItemLogic.h"
#include "message/proto/redpoint_message_desc.pb.h"
#include <imgui.h>

// Each tries one service, on whatever object of a test scene it is put. The gallery of tests has all of them.

namespace {
/// Makes objects and opens a window, as long as a key is held.
class RuntimeTest : public Component {
    void OnFrame() override {
        constexpr std::string_view Window = "MianMenu";
        if (Keys::IsDown("A")) ScenodeManager::CreateScenode("Scenode");
        if (Keys::IsDown("B")) ScenodeManager::CreateScenode("UItest");
        if (Keys::IsDown("U")) UIManager::OpenUIWindow(Window);
        if (Keys::IsDown("I")) UIManager::CloseUIWindow(Window);
    }
};
COMPONENT(RuntimeTest)

/// Says whether something new lies in the bag.
class TestCD : public Component {
    void OnStart() override { Log::Info(!RedDotManage::GetRedDotIOData(proto::BAG).empty()); }
};
COMPONENT(TestCD)

/// Draws a badge on a rectangle, moves it from corner to corner and takes it away, by keys.
class RedDotTest : public Component {
    SETTINGS(RedDotTest, rtf)
    void OnFrame() override {
        using UIRectPlus::Edge;
        if (!rtf) return;
        if (Keys::IsPressedNow("A")) RedDotManage::AddRedDot(RedDotType::Dot, *rtf, Edge::RightAndTop);
        if (Keys::IsPressedNow("R")) RedDotManage::RemoveRedDot(*rtf);
        for (const auto& [key, corner] : {std::pair("Q", Edge::LeftAndTop), std::pair("W", Edge::RightAndTop),
                                          std::pair("Z", Edge::LeftAndBottom), std::pair("X", Edge::RightAndBottom)})
            if (Keys::IsPressedNow(key)) RedDotManage::ChangeRedDot(RedDotType::Dot, *rtf, corner);
    }
    Ref<UIRect> rtf;
};
COMPONENT(RedDotTest)

/// Fills the long list of the scene's "ScrollView".
class TestList : public Component {
    void OnStart() override {
        CircularList& uiList = *Scenode::FindActive("ScrollView")->Get<CircularList>();
        uiList.Init([](Scenode& cell, int) {
            cell.Get("TextContent").Get<Text>()->SetText("大王");
            cell.GetOrAdd<ListItemLogic>();
        });
        uiList.ShowList(50);
    }
};
COMPONENT(TestList)

/// A panel that asks where the device is, with the log below it.
class TestIP : public Component {
    void OnStart() override {
        Panels::Show();
        Panels::Add("IP", {*this, &TestIP::Draw}, {0.66f, 0.5f, 0.33f, 0.45f});
        Panels::SetOpen("IP", true);
    }
    void Draw() {
        if (GUIUtil::WideButton("Get IPGeolocation")) {
            showDetail = "Start Get IP。。。。";
            IPGeolocationManager::GetIPGeolocation({this, [this](const std::optional<IPGeolocationDetail>& place) {
                                                        showDetail =
                                                            place ? JsonUtils::ToJson(*place) : "Get IP failed!";
                                                    }});
        }
        if (GUIUtil::WideButton("Clear")) {
            showDetail.clear();
            logStr.Clear();
        }
        ImGui::TextWrapped("%s", showDetail.c_str());
        ImGui::Separator();
        ImGui::TextWrapped("%s", logStr.Get().c_str());
    }

    std::string showDetail;
    LogText logStr{[](const LogLine& line) {
        constexpr std::string_view Types[] = {"Error", "Assert", "Warning", "Log", "Exception"};
        return Str("[", Types[static_cast<int>(line.level)], "]", line.text);
    }};
};
COMPONENT(TestIP)

/// A game that starts with test data, of which there is none yet.
class GameStatus_two : public GameStatus {};
STATUS(GameStatus_two)
}
