#include "client/scripts/LuaEntry.h"
#include "engine/text/Text.h"
#include "engine/ui/InputField.h"
#include "tests/client/ui/WindowTest.h"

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
local open = "GiftWindow"
function OnGift(button)
    UIWindowLuaHelper.SetText(open, "answer_txt", button .. " " .. UIWindowLuaHelper.GetText(open, "code_input"))
    UIWindowLuaHelper.SetActive(open, button, false)
end
UIManager.OpenGameUI(open)
UIWindowLuaHelper.AddOnClickListener(open, "ok_btn", "OnGift")
)"}}) {}
};
}

TEST_F(ScriptWindowTest, AScriptHearsWhatThePlayerEnters) {
    LuaEntry::Start("Gift");
    Engine::Step(0.5f);
    const UIWindowBase& window = *UIManager::GetUI("GiftWindow");
    window.Get<InputField>("code_input").SetText("MOONRISE");
    Tap({});
    EXPECT_EQ(window.Get<Text>("answer_txt").GetText(), "ok_btn MOONRISE");
    EXPECT_FALSE(window.GetScenode("ok_btn").IsActiveSelf());
}
