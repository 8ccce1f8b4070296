#pragma once
#include "engine/object/Scenode.h"

class RenderTexture;

/// Looks at the scene from where its object stands, along that object's z axis. Cameras draw one after the other, the
/// lowest depth first. Screen points are pixels from the lower left corner; their z is the distance from the camera.
class Camera : public Component {
public:
    /// The size in pixels of what cameras show on when they have no texture.
    static Vec2 ScreenSize();
    static void SetScreenSize(Vec2 pixels);
    /// Awake cameras in the order in which they draw.
    static std::vector<Ref<Camera>> All();
    /// The first awake camera whose object is tagged "MainCamera"; there may be none.
    static Ref<Camera> Main();

    bool IsOrthographic() const { return m_orthographic; }
    void SetOrthographic(bool orthographic);
    /// Half of the height that an orthographic camera sees, in world units.
    float OrthographicSize() const { return m_orthographicSize; }
    void SetOrthographicSize(float size);
    /// The angle that a perspective camera sees from bottom to top.
    float FieldOfView() const { return m_fieldOfView; }
    void SetFieldOfView(float degrees);
    float Near() const { return m_near; }
    float Far() const { return m_far; }
    void SetClip(float near, float far);
    void SetDepth(float depth);
    /// A bit for each layer that it shows.
    uint32_t CullingMask() const { return m_cullingMask; }
    void SetCullingMask(uint32_t mask);
    /// What it paints over everything first; none keeps the picture of the cameras before.
    std::optional<Color> ClearColor() const { return m_clearColor; }
    void SetClearColor(std::optional<Color> color);
    const std::shared_ptr<RenderTexture>& Target() const { return m_target; }
    void SetTarget(std::shared_ptr<RenderTexture> target);

    /// The pixels that it draws to.
    Vec2 PixelSize() const;
    float Aspect() const;
    /// From the world to the cube from -1 to 1 that is drawn.
    Matrix Projection() const;

    Vec3 WorldToScreen(Vec3 world) const;
    Vec3 ScreenToWorld(Vec3 screen) const;
    /// Viewport points run from 0, 0 to 1, 1.
    Vec3 WorldToViewport(Vec3 world) const;
    Vec3 ViewportToWorld(Vec3 viewport) const;
    /// Where the line of sight through a screen point meets the plane of an object's x and y axes, in that object's own
    /// space; none when it is parallel to the plane.
    std::optional<Vec2> ScreenToPlane(Vec2 screen, const Scenode& plane) const;

private:
    SETTINGS(Camera, m_orthographic, m_orthographicSize, m_fieldOfView, m_near, m_far, m_depth, m_cullingMask,
             m_clearColor)
    void OnEnable() override;
    void OnDisable() override;
    Affine View() const;

    bool m_orthographic = true;
    float m_orthographicSize = 5, m_fieldOfView = 60, m_near = 0.3f, m_far = 1000, m_depth = 0;
    uint32_t m_cullingMask = ~0u;
    std::optional<Color> m_clearColor;
    std::shared_ptr<RenderTexture> m_target;
};
