/*
 * Makes a text object for one word, coloured by its type, and places it by its upper left corner.
 * The creator sets the data first, since both placing methods compute the size from it.
 */
#include "game/devtools/TextUIData.h"
#include "client/toolbox/scene/ControlPlus.h"
#include "engine/text/Utf8.h"

COMPONENT(TextUIData)

namespace {
Color ColorOf(TextDataType type) {
    switch (type) {
    case TextDataType::AttackerName:
    case TextDataType::VictimName: return {0.5f, 0.5f, 0.5f};
    case TextDataType::skill: return {1, 0.92f, 0.016f};
    case TextDataType::buff: return {0, 0, 1};
    case TextDataType::damage: return {1, 0, 0};
    case TextDataType::TreatmentAmount: return {0, 1, 0};
    // Plain words (nil) and status end up here, in black.
    default: return {0, 0, 0};
    }
}
}

TextUIData& TextUIData::CtreatText(Scenode& parent, TextData data) {
    Text& text = TextPlus::GetText(parent, data.txt);
    text.SetFontSize(data.size);
    text.SetTint(ColorOf(data.type));
    TextUIData& word = text.Node().Add<TextUIData>();
    word.data = std::move(data);
    // Asks word.data, because the parameter has been moved from by now.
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
    // Half the size leads from the corner to the middle: three characters at size 20 measure 60 by
    // 20, which gives {30, -10}.
    rect.SetAnchoredPosition(corner + Vec2{v2Size.x, -v2Size.y} * 0.5f);
}

void TextUIData::SetPosition(Vec2 corner) {
    UIRect::Get(Node()).SetPivot({0, 1});
    SetPo(corner);
    // SetPo aimed at the middle; with the pivot in the corner, the corner itself is the position.
    UIRect::Get(Node()).SetAnchoredPosition(corner);
    Text& text = *Node().Get<Text>();
    TextStyle style = text.Style();
    style.align = Align::MiddleLeft;
    text.SetStyle(style);
}
