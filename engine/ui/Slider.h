#pragma once
#include "engine/ui/Control.h"

/// The four ways in which a bar can run.
enum class BarWay : uint8_t { Right, Left, Up, Down };
DESCRIBE_ENUM(BarWay, Right, Left, Up, Down)

/// A bar that shows a value between two others. With a knob, the player can choose one.
class Slider : public Control {
public:
    /// Told only of real changes, also of those made by code.
    ControlEvent<float> Changed;

    float Value() const { return m_value; }
    /// Goes to the nearest value that it can have.
    void SetValue(float value);
    float Min() const { return m_min; }
    float Max() const { return m_max; }
    /// The value as a part of the way from its least to its greatest.
    float Part() const { return m_max > m_min ? (m_value - m_min) / (m_max - m_min) : 0; }

    bool Wants(PointerAct act) const override;
    void OnPointer(const PointerEvent& event) override;

private:
    SETTINGS_MORE(Slider, Control, Changed, m_min, m_max, m_value, m_whole, m_way, m_fill, m_knob)
    void OnCreate() override;
    float Fit(float value) const;
    void Show();

    float m_min = 0, m_max = 1, m_value = 0;
    bool m_whole = false; // only whole numbers
    BarWay m_way = BarWay::Right;
    Ref<Scenode> m_fill; // grows with the value
    Ref<Scenode> m_knob; // stands where the value is
};

/// A thumb that shows which part of something long is in view, and moves it.
class Scrollbar : public Control {
public:
    ControlEvent<float> Changed;

    /// 0 is the start of its way, 1 the end.
    float Value() const { return m_value; }
    void SetValue(float value);
    /// How much of the whole is in view; with all of it the thumb hides.
    void SetViewPart(float part);

    bool Wants(PointerAct act) const override;
    void OnPointer(const PointerEvent& event) override;

private:
    SETTINGS_MORE(Scrollbar, Control, Changed, m_value, m_viewPart, m_way, m_thumb)
    void OnCreate() override;
    void Show();
    /// Its part of the bar. However long the whole is, a finger still finds it.
    float ThumbPart() const { return std::max(m_viewPart, 0.08f); }

    float m_value = 0, m_viewPart = 1, m_grip = 0;
    BarWay m_way = BarWay::Up;
    Ref<Scenode> m_thumb;
};
