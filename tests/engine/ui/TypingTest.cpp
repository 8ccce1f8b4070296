#include "engine/device/Desktop.h"
#include "engine/scene/Template.h"
#include "engine/text/Text.h"
#include "engine/ui/Dropdown.h"
#include "engine/ui/InputField.h"
#include "tests/engine/ui/UITest.h"

namespace {
class TypingTest : public UITest {
protected:
    InputField& Build() {
        Scenode& node = Template::Parse("name_inputf: { size: [300, 60], hint_txt: {}, typed_txt: { fill: true }, "
                                        "with: { InputField: { label: typed_txt, hint: hint_txt } } }",
                                        "name.yaml")
                            ->Create(canvas->Node())
                            .Get("name_inputf");
        node.Get<InputField>()->Changed.Add([this](const std::string& text) { heard += text + ";"; });
        node.Get<InputField>()->Ended.Add([this](const std::string& text) { heard += "end " + text + ";"; });
        return *node.Get<InputField>();
    }
    void Type(std::string text) { Key(KeyInput::Text, std::move(text)); }
    /// "^" before a key stands for the control key, "+" for shift.
    void Press(std::string key) {
        KeyInput input{KeyInput::Down};
        for (; key.size() > 1 && (key[0] == '^' || key[0] == '+'); key.erase(0, 1))
            (key[0] == '^' ? input.control : input.shift) = true;
        input.text = std::move(key);
        Keys::Push(std::move(input));
        Engine::Step(0.02f);
    }
    void Key(KeyInput::Kind kind, std::string text) {
        Keys::Push({kind, std::move(text)});
        Engine::Step(0.02f);
    }
    std::string heard;
};
}

TEST_F(TypingTest, TakesTextWhileItIsSelected) {
    InputField& field = Build();
    Type("lost");
    Click({0, 0});
    Type("月见");
    Type("草");
    Press("Left");
    Press("Backspace");
    Type("a");
    Press("Home");
    Press("Delete");
    Press("Return");
    Type("lost");
    EXPECT_EQ(heard, "月见;月见草;月草;月a草;a草;end a草;");
    EXPECT_EQ(field.GetText(), "a草");
    EXPECT_FALSE(field.Node().Get("hint_txt").IsActiveSelf());
}

TEST_F(TypingTest, TakesTheFocusAgainAfterItWasHidden) {
    InputField& field = Build();
    Click({0, 0});
    field.Node().SetActive(false);
    field.Node().SetActive(true); // as when a window is closed and opened in one call
    EXPECT_FALSE(field.IsFocused());
    Click({0, 0});
    EXPECT_TRUE(field.IsFocused());
}

TEST_F(TypingTest, TakesNothingMoreOnceItIsSwitchedOff) {
    InputField& field = Build();
    Click({0, 0});
    Type("a");
    field.SetInteractable(false);
    Engine::Step(0.02f);
    Type("b");
    EXPECT_EQ(heard, "a;end a;");
}

TEST_F(TypingTest, WhatIsSelectedIsCopiedCutAndReplaced) {
    const struct {
        const char* settings;
        std::vector<std::string> keys; // beginning at the end of "月见草ab"
        const char *text, *selected, *clipboard;
    } cases[] = {
        {"{}", {"+Left", "+Left", "^C"}, "月见草ab", "ab", "ab"},
        {"{}", {"+Left", "+Left", "^X", "Home", "^V"}, "ab月见草", "", "ab"},
        {"{}", {"Home", "+Right", "Delete"}, "见草ab", "", "old"},
        {"{}", {"^A", "Left", "Delete"}, "见草ab", "", "old"},
        {"{}", {"Home", "Right", "+End", "Backspace"}, "月", "", "old"},
        {"{}", {"^C", "^X"}, "月见草ab", "", "old"},
        {"{ limit: 5 }", {"+Left", "^V"}, "月见草ao", "", "old"},
        {"{ kind: Digits }", {"^A", "^V"}, "月见草ab", "月见草ab", "old"}, // nothing of it may be typed here
        {"{ kind: Password }", {"^A", "^X"}, "月见草ab", "月见草ab", "old"},
        {"{ lines: true }", {"Return", "Up", "Delete"}, "月见ab\n", "", "old"},
    };
    for (const auto& [settings, keys, text, selected, clipboard] : cases) {
        InputField& field = Build();
        for (const auto& [name, value] : ParseYaml(settings, "settings").Members())
            field.Class().read(field, name, value);
        field.SetText("月见草ab");
        field.Focus();
        Desktop::CopyText("old");
        for (const std::string& key : keys) Press(key);
        EXPECT_EQ(field.GetText(), text) << &settings - &cases[0].settings;
        EXPECT_EQ(field.SelectedText(), selected) << &settings - &cases[0].settings;
        EXPECT_EQ(Desktop::PasteText(), clipboard) << &settings - &cases[0].settings;
        field.Node().Destroy();
    }
}

TEST_F(TypingTest, AFingerSelectsOnceTheFieldHasTheFocus) {
    InputField& field = Build();
    field.SetText("abcdef");
    const auto drag = [&] {
        Push(PointerInput::Down, {-140, 0});
        Push(PointerInput::Move, {140, 0});
        Push(PointerInput::Up, {140, 0});
    };
    drag();
    EXPECT_EQ(field.SelectedText(), "");
    drag();
    EXPECT_EQ(field.SelectedText(), "abcdef");
    Type("g");
    EXPECT_EQ(heard, "abcdef;g;");
}

TEST_F(TypingTest, CodeMayReplaceTheTextWhileSomethingIsComposed) {
    InputField& field = Build();
    Click({0, 0});
    Type("ab");
    Key(KeyInput::Composing, "yue");
    heard.clear();
    for (int i = 0; i < 3; ++i) { // a filter that writes its result back every frame
        field.SetText("a*");
        Engine::Step(0.02f);
    }
    EXPECT_EQ(heard, "a*;");
    EXPECT_EQ(field.Node().Get("typed_txt").Get<Text>()->GetText(), "a*yue");
    Press("Backspace"); // belongs to the input method
    Key(KeyInput::Composing, "");
    Type("月");
    EXPECT_EQ(field.GetText(), "a*月");
}

TEST_F(TypingTest, WhatIsComposedTakesThePlaceOfWhatWasSelected) {
    InputField& field = Build();
    Click({0, 0});
    Type("ab");
    Press("+Left");
    Key(KeyInput::Composing, "yue");
    EXPECT_EQ(field.Node().Get("typed_txt").Get<Text>()->GetText(), "ayue");
}

TEST_F(TypingTest, KeepsToItsLimitAndItsCharacters) {
    struct Case {
        const char *settings, *typed, *text, *shown;
    };
    for (const Case& c :
         {Case{"{ limit: 3 }", "月a见草", "月a见", "月a见"}, Case{"{ kind: Digits }", "1a2.3\n", "123", "123"},
          Case{"{ kind: Password }", "a\tb", "ab", "●●"}, Case{"{ lines: true }", "a\nb", "a\nb", "a\nb"}}) {
        InputField& field = Build();
        for (const auto& [name, value] : ParseYaml(c.settings, "settings").Members())
            field.Class().read(field, name, value);
        field.Focus();
        Type(c.typed);
        EXPECT_EQ(field.GetText(), c.text) << c.settings;
        EXPECT_EQ(field.Node().Get("typed_txt").Get<Text>()->GetText(), c.shown) << c.settings;
        field.Node().Destroy();
    }
    InputField& field = Build();
    field.Focus();
    Desktop::CopyText(std::string(100'000, 'x'));
    Press("^V");
    EXPECT_EQ(field.GetText().size(), 1000u) << "whatever else lies in the clipboard";
    field.Node().Destroy();
}

TEST_F(TypingTest, DropdownsLetChooseAndTellOfChanges) {
    const auto text = Template::Parse(
        "{ kind: dropdown, size: [200, 40], options: [one, two, three], chosen_txt: {}, "
        "list: { kind: image, at: [0, -80], size: [200, 120], column: {}, item_btn: { size: [200, 40], a_txt: {} } }, "
        "with: { Dropdown: { label: chosen_txt, list: list, item: item_btn } } }",
        "server.yaml");
    Dropdown& dropdown = *text->Create(canvas->Node()).Get<Dropdown>();
    std::vector<int> told;
    dropdown.Changed.Add([&](int value) { told.push_back(value); });
    const Ref<Text> label = dropdown.Node().Get("chosen_txt").Get<Text>();
    EXPECT_EQ(label->GetText(), "one");
    Click({0, 0});
    EXPECT_TRUE(dropdown.IsOpen());
    Click({0, -80});
    EXPECT_FALSE(dropdown.IsOpen());
    EXPECT_EQ(label->GetText(), "two");
    dropdown.SetValue(1);
    dropdown.SetValue(99);
    EXPECT_EQ(told, (std::vector{1, 2}));
    Click({0, 0});
    Click({500, 500}); // elsewhere
    EXPECT_FALSE(dropdown.IsOpen());
}
