#include "client/scripts/LuaEntry.h"
#include "client/messaging/ServerMessages.h"
#include "client/scripts/ScriptFunctions.h"
#include "tests/client/ClientTest.h"
#include "tests/engine/Failure.h"
#include "tests/engine/MemoryAssets.h"
#include "tests/engine/Quiet.h"
#include <filesystem>

namespace {
std::string s_heard; // what scripts have said since the last look
Signal<const std::string&> s_news;
Signal<const std::string&>& News() { return s_news; }

const ScriptFunctions s_functions{
    "Test",
    {{"Say", [](const Value& words) { s_heard += WriteJson(words) + " "; }},
     {"Add", [](int32_t a, int64_t b) { return a + b; }},
     {"Fail", [](const std::string& why) { throw std::runtime_error(why); }},
     {"Call", [](const std::string& function) { LuaEntry::CallLuaFuntion(function, "again"); }},
     {"News", News}}};

class LuaEntryTest : public ClientTest {
protected:
    LuaEntryTest() { s_heard.clear(); }
    LuaEntry& Start(std::string script) {
        m_assets.Set({{"Entry.lua", std::move(script)}, {"scripts/tides.lua", "return { low = 'ebb' }"}});
        LuaEntry& entry = LuaEntry::Start("Entry");
        Engine::Step(0.5f);
        return entry;
    }
    /// What a script says, or why it fails.
    std::string Run(const std::string& script) {
        const Quiet quiet;
        Start(script).Node().Destroy();
        Engine::Step(0);
        if (!quiet.Lines().empty()) s_heard += quiet.Lines().front();
        const std::string heard = std::exchange(s_heard, {});
        return heard.substr(0, heard.find('\n'));
    }

    MemoryAssets m_assets;
};
}

TEST_F(LuaEntryTest, CallsTheHooksThatAScriptDefines) {
    LuaEntry& entry = Start(R"(
        function OnLuaStart() Test.Say("start") end
        function OnLuaUpdate(seconds) Test.Say(seconds) end
        function OnLuaDestroy() Test.Say("end") end
        function g_open_window(name) Test.Say(name) end)");
    LuaEntry::CallLuaFuntion("g_open_window", "BagWindow");
    LuaEntry::CallLuaFuntion("nobody knows this", "");
    entry.Node().Destroy();
    Engine::Step(0.5f);
    EXPECT_EQ(s_heard, R"("start" 0.5 "BagWindow" "end" )");
    LuaEntry::CallLuaFuntion("g_open_window", "BagWindow"); // nobody is there
}

TEST_F(LuaEntryTest, AFailingHookCostsItselfOnly) {
    const Quiet quiet;
    Start(R"(
        function OnLuaStart() error("no wind") end
        function OnLuaUpdate() Test.Say("sails") end)");
    EXPECT_EQ(s_heard, "\"sails\" ");
    ASSERT_EQ(quiet.Lines().size(), 1u);
    EXPECT_NE(quiet.Lines()[0].find("Entry:2: no wind"), std::string::npos) << quiet.Lines()[0];
}

TEST_F(LuaEntryTest, AFunctionHearsEachThingOnceAsLongAsItsScriptsRun) {
    const Quiet quiet;
    const std::string script = R"(
        function OnNews(words) Test.Say(words) end
        function OnBadNews(words) error(words) end
        for _, name in ipairs { "OnBadNews", "OnNews", "OnNews", "Nobody" } do Test.News(name) end)";
    Start(script).Node().Destroy();
    s_news("they end");
    Start(script);
    s_news("rain");
    EXPECT_EQ(s_heard, "\"rain\" ");
    ASSERT_EQ(quiet.Lines().size(), 2u);
    EXPECT_NE(quiet.Lines()[0].find("Entry:3: rain"), std::string::npos) << quiet.Lines()[0];
    EXPECT_EQ(quiet.Lines()[1], "listener: scripts have no function \"Nobody\"");
}

TEST_F(LuaEntryTest, WithoutItsEntryScriptNothingStarts) {
    const Quiet quiet;
    Start(R"(
        function OnLuaStart() Test.Say("start") end
        function OnLuaUpdate() Test.Say("update") end
        missing.thing = 1)");
    EXPECT_EQ(s_heard, "");
    EXPECT_EQ(quiet.Lines().size(), 1u);
}

TEST_F(LuaEntryTest, DataCrossesBothWays) {
    const std::string Failed = "LuaEntry.OnStart on LuaEntry: Entry:1: ";
    for (const auto& [script, result] : std::initializer_list<std::pair<std::string, std::string>>{
             {"Test.Say({1, 'two', 3.5, true, { deep = { -1 } }})", R"([1,"two",3.5,true,{"deep":[-1]}] )"},
             {"Test.Say({ b = 1, a = 2, [7] = 3 })", R"({"7":3,"a":2,"b":1} )"},
             {"Test.Say({ 1, nil, 3 })", R"({"1":1,"3":3} )"},
             {"Test.Say(9007199254740993) Test.Say('a\\0b')", "9007199254740993 \"a\\u0000b\" "},
             {"Test.Say(Test.Add(2, 9007199254740993))", "9007199254740995 "},
             {"Test.Add(5000000000, 1)", Failed + "expected a smaller number, found 5000000000"},
             {"Test.Say(print)", Failed + "a function can't leave the script"},
             {"local t = {} t.t = t Test.Say(t)", Failed + "the table is nested too deeply"},
             {"Test.Say(pcall(Test.Fail, 'x'))", "false "},
             // From the game back into the script, also from within a coroutine.
             {"function Hear(w) Test.Say(w) end coroutine.wrap(function() Test.Call('Hear') Test.Say(1) end)()",
              R"("again" 1 )"},
             {"function Hear(w) error('far away') end Test.Say(pcall(Test.Call, 'Hear')) Test.Say(2)", "false 2 "},
         })
        EXPECT_EQ(Run(script), result) << script;
}

TEST_F(LuaEntryTest, ScriptsReachNothingButTheGame) {
    for (const char* name : {"io", "os", "debug", "package", "load", "loadfile", "dofile"})
        EXPECT_EQ(Run(Str("Test.Say(", name, " == nil)")), "true ") << name;
    for (const char* module : {"/etc/hostname", "..secret", "a/../../b", "\\0"})
        EXPECT_EQ(Run(Str("Test.Say((pcall(require, '", module, "')))")), "false ") << module;
}

TEST_F(LuaEntryTest, ScriptsWorkOnObjectsByTheirNames) {
    Scenode& panel = Scenode::Create("panel");
    Scenode::Create("old", panel);
    EXPECT_EQ(Run(R"(
        LayerLuaHelper.SetLayer("panel/old", "UI")
        Test.Say(ScenodeLuaHelper.Find("panel/old"))
        ScenodeLuaHelper.DeleteAllChild("panel")
        Test.Say(ScenodeLuaHelper.Find("panel/old"))
        ScenodeLuaHelper.Destroy("panel/old"))"),
              R"(true false LuaEntry.OnStart on LuaEntry: Entry:6: there is no object "panel/old")");
    EXPECT_EQ(panel.ChildCount(), 0);
}

TEST_F(LuaEntryTest, ModulesAreFilesOrContent) {
    const std::filesystem::path home = std::filesystem::current_path();
    std::filesystem::current_path(m_folder / "");
    Files::Write("ui/main.lua", "return 'plain'");
    Files::Write("ui/main.lua.bytes", "return 'bytes'");
    Files::Write("ui/other.lua.bytes", "return ...");
    Files::Write("ui/code.lua", "\x1bLua");
    EXPECT_EQ(Run("Test.Say(require 'ui.main') Test.Say(require 'ui.other') Test.Say(require('tides').low)"),
              R"("plain" "ui.other" "ebb" )");
    EXPECT_EQ(Run("Test.Say((pcall(require, 'ui.code')))"), "false ");
    std::filesystem::current_path(home);
}

TEST_F(LuaEntryTest, HearsOfMessagesFirst) {
    Start(R"(
        function net_message_broadcast(message)
            Test.Say(message.msgName)
            Test.Say(message.msgContent)
        end)");
    LuaEntry::CallLuaFuntionMsg("net_message_broadcast", {.msgCode = 2404, .msgContent = "x"});
    EXPECT_EQ(s_heard, R"("GcShopBuy" "x" )");
}
