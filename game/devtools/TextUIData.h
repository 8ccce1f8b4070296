#pragma once
#include "engine/object/Component.h"
#include <functional>

class TextUIData;

/// What a word stands for, which decides its colour.
enum class TextDataType { nil, AttackerName, VictimName, skill, buff, status, damage, TreatmentAmount };

/// A word that developers may click.
struct TextData {
    TextDataType type{};
    float size = 20;
    std::string txt;
    std::function<void(TextUIData&)> OnClick; // none for a plain word
    int index = 0;                            // for the code that makes it
};

/// Shows such a word.
class TextUIData : public Component {
public:
    TextData data;
    Vec2 v2Size;

    static TextUIData& CtreatText(Scenode& parent, TextData data);
    /// Puts its upper left corner there, seen from the parent's. Every character takes a square.
    void SetPo(Vec2 corner);
    /// The same for a word in a line of words: it stands at the left of its squares.
    void SetPosition(Vec2 corner);
};
