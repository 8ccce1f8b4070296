#pragma once
#include "engine/ui/Control.h"
#include "engine/ui/Keys.h"

class Text;

/// A line, or several, that the player types.
class InputField : public Control {
public:
    /// What may be typed.
    enum class Kind : uint8_t { Any, Digits, Password };

    /// Told of every real change of the text, also of those made by code.
    ControlEvent<const std::string&> Changed;
    /// The player is done: went elsewhere, or pressed Return in a single line.
    ControlEvent<const std::string&> Ended;

    const std::string& GetText() const { return m_text; }
    /// Leaves what an input method is composing alone, so code may correct the text while the player types.
    void SetText(std::string_view text);
    bool IsFocused() const { return m_isFocused; }
    void Focus();
    void SetLimit(int characters) { m_limit = characters; }

    bool Wants(PointerAct act) const override;
    void OnPointer(const PointerEvent& event) override;
    void Paint(Painter& painter) override;
    Box Bounds() const override;

private:
    SETTINGS_MORE(InputField, Control, Changed, Ended, m_text, m_label, m_hint, m_kind, m_limit, m_lines)
    void OnCreate() override;
    void OnDisable() override;
    void Begin();
    void End();
    void Type(const KeyInput& input);
    void Press(const KeyInput& input);
    /// Puts text in at the caret, as far as it is allowed.
    void Insert(std::string_view text);
    void Erase(int from, int to);
    void Change(std::string text);
    void Show();
    /// A caret's place on the label, in this object's own space.
    Rect CaretArea(int index) const;

    std::string m_text, m_draft;
    Ref<Text> m_label;
    Ref<Scenode> m_hint; // shows while there is no text
    int m_caret = 0, m_limit = 0;
    float m_labelAt = 0, m_blink = 0;
    Kind m_kind = Kind::Any;
    bool m_lines = false; // takes several
    bool m_isFocused = false;
};
DESCRIBE_ENUM(InputField::Kind, Any, Digits, Password)
