#include "engine/scene/Template.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "tests/client/ui/CanvasTest.h"

namespace {
using TextUIDataTest = CanvasTest;
}

TEST_F(TextUIDataTest, WordsComeOneAfterTheOtherAndAreClicked) {
    Scenode& words = ResourceManager::loadScenode("WordsGallery")->Create(Add({0, 0}, {1920, 1080}));
    Engine::Step(0);
    const auto add = [&](std::string_view speaker, std::string_view word) {
        words.FindDeep("speaker_input")->Get<InputField>()->SetText(speaker);
        words.FindDeep("word_input")->Get<InputField>()->SetText(word);
        words.FindDeep("add_btn")->Get<Button>()->Click();
    };
    add("", "灯火");
    add("潮音", "ab");
    const Scenode& row = *words.FindDeep("row_nilc");
    ASSERT_EQ(row.ChildCount(), 2);
    std::string logged;
    const int subscription = Log::Subscribe([&](const LogLine& line) { logged += line.text; });
    for (const auto& word : row.Children()) Tap(m_canvas->Node().ToLocal(word->Position()).XY());
    Log::Unsubscribe(subscription);
    EXPECT_EQ(logged, "ab___1");
    EXPECT_EQ(UIRect::Get(row.Child(1)).OffsetMin(), (Vec2{40, -20}));
}
