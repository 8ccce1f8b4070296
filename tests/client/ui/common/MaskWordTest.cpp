#include "client/ui/common/MaskWord.h"
#include "client/core/LanguageManager.h"
#include "engine/scene/Template.h"
#include "engine/ui/InputField.h"
#include "tests/client/ui/WindowTest.h"

namespace {
class MaskWordTest : public WindowTest {
protected:
    MaskWordTest()
        : WindowTest({{"texts/Words.txt", "abc,\r\n,de,\n"},
                      {"windows/Name.yaml", "name_input: { with: { MaskWord: { textName: Words } } }"}}) {}
};
}

TEST_F(MaskWordTest, ClearsATextWithAListedWord) {
    const Ref<Scenode> node = ResourceManager::loadScenode("Name")->Create().Find("name_input");
    InputField& field = *node->Get<InputField>();
    int told = 0;
    node->Get<MaskWord>()->Init([&](bool cleared) { told += cleared; });
    Engine::Step(0.01f);
    const struct {
        DeviceLanguage language;
        std::string typed, left;
    } cases[] = {{DeviceLanguage::ChineseSimplified, "xdey", ""},
                 {DeviceLanguage::ChineseSimplified, "ab", "ab"},
                 {DeviceLanguage::ChineseSimplified, "ABC", "ABC"},
                 {DeviceLanguage::ChineseTraditional, "1abc", ""},
                 {DeviceLanguage::English, "1abc", "1abc"}};
    for (const auto& [language, typed, left] : cases) {
        LanguageManager::SetLanguage(language);
        field.SetText(typed);
        EXPECT_EQ(field.GetText(), left) << typed;
    }
    EXPECT_EQ(told, 2);
}
