#pragma once
#include "engine/object/Component.h"
#include <string>

/// A camera that can be shaken. `CameraShakerManager` knows it by its tag, or else by its object's name.
class CameraShaker : public Component {
    SETTINGS(CameraShaker, m_tag)
    void OnCreate() override;
    std::string m_tag;
};

/// The cameras that are there now.
class CameraShakerManager {
public:
    /// The first one of a tag stays.
    static void AddCameraShaker(const std::string& tag, CameraShaker& shaker);
    /// None, and a line in the log, when there is none.
    static Ref<CameraShaker> GetCameraShaker(const std::string& tag);
};

/// Shakes its parent object for as long as it exists.
class ScreenShake : public Component {
public:
    Vec2 range{0.05f, 0.05f}; // in units of the world, at first

private:
    void OnStart() override { m_shaken = Node().Parent(); }
    void OnFrame() override;
    void OnDestroy() override { MoveTo({}); }
    void MoveTo(Vec2 shift);

    Ref<Scenode> m_shaken;
    Vec2 m_shift;
    float m_time = 0;
};
