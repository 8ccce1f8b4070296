#pragma once
#include "engine/object/Describe.h"

/// Told to everybody through `GlobalEvent`.
enum class RenderEventEnum { UpdateLOD };
DESCRIBE_ENUM(RenderEventEnum, UpdateLOD)

/// How much detail is drawn, from 0 to 3. Effects follow its event.
class RenderManager {
public:
    static constexpr int MinLOD = 0, MaxLOD = 3;

    static int LOD();
    /// Also tells when the level stays the same.
    static void SetLOD(int level);
    /// The highest level that shaders may use.
    static int ShaderLOD() { return LOD() * 100; }
};
