#pragma once
#include "engine/input/Keys.h"
#include "engine/ui/Control.h"

class Text;

/// A line, or several, that the player types. What is selected is copied, cut and replaced; while the field has the
/// focus, a finger that is drawn over it selects.
class InputField : public Control {
public:
    /// What may be typed.
    enum class Kind : uint8_t { Any, Digits, Password };

    /// Told of every real change of the text, also of those made by code.
    ControlEvent<const std::string&> Changed;
    /// The player is done: went elsewhere, or pressed Return in a single line.
    ControlEvent<const std::string&> Ended;
    /// Return was pressed in a single line, which has ended.
    ControlEvent<const std::string&> Submitted;

    const std::string& GetText() const { return m_text; }
    /// Leaves what an input method is composing alone, so code may correct the text while the player types.
    void SetText(std::string_view text);
    bool IsFocused() const { return m_isFocused; }
    void Focus();
    /// Characters from the first index up to the second, beside which the caret stands.
    void Select(int from, int to);
    std::string SelectedText() const;

    bool Wants(PointerAct act) const override;
    void OnPointer(const PointerEvent& event) override;
    void Paint(Painter& painter) override;
    Box Bounds() const override;

private:
    SETTINGS_MORE(InputField, Control, Changed, Ended, Submitted, m_text, m_label, m_hint, m_kind, m_limit, m_lines)
    void OnCreate() override;
    void OnDisable() override;
    void Begin();
    void End();
    void Type(const KeyInput& input);
    void Press(const KeyInput& input);
    void PressCommand(const std::string& key);
    /// Where a key leads the caret, or none when it doesn't move it.
    std::optional<int> Destination(const KeyInput& input) const;
    std::optional<int> IndexAt(const PointerEvent& event) const;
    /// Puts text in at the caret, or in place of what is selected, as far as it is allowed.
    void Insert(std::string_view text);
    void Erase(int from, int to);
    int SelectionStart() const { return std::min(m_caret, m_selectedFrom); }
    int SelectionEnd() const { return std::max(m_caret, m_selectedFrom); }
    bool HasSelection() const { return m_caret != m_selectedFrom; }
    void Change(std::string text);
    void Show();
    /// A caret's place on the label, in this object's own space.
    Rect CaretArea(int index) const;
    void PaintSelection(Painter& painter) const;

    std::string m_text, m_draft;
    Ref<Text> m_label;
    Ref<Scenode> m_hint;                 // shows while there is no text
    int m_caret = 0, m_selectedFrom = 0; // everything between the two is selected
    int m_limit = 1000;                  // characters
    float m_labelAt = 0, m_blink = 0;
    Kind m_kind = Kind::Any;
    bool m_lines = false; // takes several
    bool m_isFocused = false;
};
DESCRIBE_ENUM(InputField::Kind, Any, Digits, Password)
