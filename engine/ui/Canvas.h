#pragma once
#include "engine/scene/Camera.h"
#include "engine/ui/UIRect.h"

/// The root of an interface: a rectangle that covers what its camera sees. Its units are pixels of a 1920 × 1080
/// screen; other shapes of screen show more at the sides or above and below, never less.
class Canvas : public Component {
public:
    static constexpr Vec2 Reference{1920, 1080};

    /// A canvas with an orthographic camera of its own that draws after those of less depth. Everything below it is
    /// seen by this camera alone, because it stands on the canvas's layer.
    static Canvas& Create(std::string name, int layer = 5, float depth = 0);

    /// The canvas that an object stands on; none for one that stands on none.
    static Ref<Canvas> Above(const Scenode& node);

    Ref<Camera> ShownBy() const { return m_camera; }
    void SetCamera(Ref<Camera> camera);
    Vec2 Size() const;

private:
    SETTINGS(Canvas, m_camera)
    void OnEnable() override { Fit(); }
    void OnLateFrame() override { Fit(); }
    void Fit();

    Ref<Camera> m_camera;
};
