#include "game/devtools/TextUIData.h"
#include "client/toolbox/scene/ControlPlus.h"
#include "engine/text/Utf8.h"

COMPONENT(TextUIData)

TextUIData& TextUIData::CtreatText(Scenode& parent, TextData data) {
    Text& text = TextPlus::GetText(parent, data.txt);
    text.SetFontSize(data.size);
    if (data.type == TextDataType::AttackerName) text.SetTint({0.5f, 0.5f, 0.5f});
    TextUIData& word = text.Node().Add<TextUIData>();
    word.data = std::move(data);
    if (word.data.OnClick) {
        text.SetHitTarget(true);
        UIEventPlus::AddOnCilck(text.Node(), [&word] { word.data.OnClick(word); });
    }
    return word;
}

void TextUIData::SetPo(Vec2 corner) {
    v2Size = {data.size * static_cast<float>(Utf8::Length(data.txt)), data.size};
    UIRect& rect = UIRect::Get(Node());
    rect.SetAnchors({0, 1}, {0, 1});
    rect.SetSizeDelta(v2Size);
    rect.SetAnchoredPosition(corner + Vec2{v2Size.x, -v2Size.y} * 0.5f);
}
