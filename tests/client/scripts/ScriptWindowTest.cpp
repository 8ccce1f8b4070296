#include "client/scripts/LuaEntry.h"
#include "engine/text/Text.h"
#include "engine/ui/InputField.h"
#include "tests/client/ui/WindowTest.h"
#include "tests/engine/Failure.h"

namespace {
class ScriptWindowTest : public WindowTest {
protected:
    ScriptWindowTest()
        : WindowTest({{"windows/GiftWindow.yaml", R"(
window: { class: UIWindowLuaHelper }
root:
  code_input: { use: input, at: [0, 300] }
  answer_txt: { text: "" }
  ok_btn: { size: [200, 80] }
)"},
                      {"scripts/Gift.lua", R"(
local gift = "GiftWindow"
function Open()
    UIManager.OpenGameUI(gift)
    UIWindowLuaHelper.AddOnClickListener(gift, "ok_btn", "OnGift")
end
function OnGift(button)
    local text = UIWindowLuaHelper.GetText(gift, "answer_txt") .. UIWindowLuaHelper.GetText(gift, "code_input")
    UIWindowLuaHelper.SetText(gift, "answer_txt", text .. " ")
    if text:find("SUNRISE") then UIWindowLuaHelper.SetActive(gift, button, false) end
end
Open()
)"}}) {}
};
}

TEST_F(ScriptWindowTest, AScriptHearsWhatThePlayerEnters) {
    LuaEntry::Start("Gift");
    Engine::Step(0.5f);
    const UIWindowBase& window = *UIManager::GetUI("GiftWindow");
    for (const char* code : {"MOONRISE", "SUNRISE"}) {
        LuaEntry::CallLuaFuntion("Open", ""); // though it is open
        window.Get<InputField>("code_input").SetText(code);
        Tap({});
    }
    EXPECT_EQ(window.Get<Text>("answer_txt").GetText(), "MOONRISE SUNRISE ");
    EXPECT_FALSE(window.GetScenode("ok_btn").IsActiveSelf());
    const Quiet quiet;
    UIManager::CloseUIWindow("GiftWindow");
    EXPECT_NE(Failure([] { LuaEntry::CallLuaFuntion("OnGift", "ok_btn"); }).find("no window \"GiftWindow\" is open"),
              std::string::npos);
}
