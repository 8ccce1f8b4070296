#include "client/texts/MaskWord.h"
#include "client/texts/LanguageManager.h"
#include "engine/device/Files.h"
#include "engine/device/Folders.h"
#include "engine/scene/Template.h"
#include "engine/ui/InputField.h"
#include "tests/client/ui/WindowTest.h"

namespace {
class MaskWordTest : public WindowTest {
protected:
    MaskWordTest()
        : WindowTest({{"data/MaskWordData.txt", "a,b，c"},
                      {"texts/Words.txt", "abc,\r\n,de,\n"},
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

TEST_F(MaskWordTest, SensitiveWordsStandOneALine) {
    std::unique_ptr<Scenode> tool = Scenode::Build("tool");
    const ComponentClass& kind = *ComponentClass::Find("MaskWordMakeTool");
    const std::string path = "/build/MaskWordData3.txt";
    kind.read(tool->AddComponent(kind), "savePath", path);
    Scenode::Adopt(std::move(tool));
    EXPECT_EQ(Files::Read(Folders::Package() + path), "a,\nb,\nc,\n");
    Files::Delete(Folders::Package() + path);
}
