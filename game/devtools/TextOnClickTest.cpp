#include "client/values/Fill.h"
#include "engine/object/Log.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "game/devtools/TextUIData.h"

namespace {
/// Sets one word after the other in a row, to look at and to click.
class TextOnClickTest : public Component {
    SETTINGS(TextOnClickTest, game, input1, input2, btn)

    void OnStart() override { btn->Clicked.Add(*this, &TextOnClickTest::AddWord); }
    void AddWord() {
        TextData data{.txt = input2->GetText(), .index = static_cast<int>(textDatas.size())};
        if (!input1->GetText().empty()) {
            data.type = TextDataType::AttackerName;
            data.OnClick = [](TextUIData& word) { Log::Info(Fill("{0}___{1}", word.data.txt, word.data.index)); };
        }
        TextUIData& word = TextUIData::CtreatText(*game, std::move(data));
        word.SetPo(v2);
        v2.x += word.v2Size.x;
        textDatas.emplace_back(word);
    }

    Ref<Scenode> game;
    Ref<InputField> input1, input2; // anything in the first makes words that can be clicked
    Ref<Button> btn;
    std::vector<Ref<TextUIData>> textDatas;
    Vec2 v2; // where the next one stands
};
COMPONENT(TextOnClickTest)
}
