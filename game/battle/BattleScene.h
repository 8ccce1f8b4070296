#pragma once

/// The scene where figures take their places and fight. While it is there, the camera of the main screens rests.
namespace BattleScene {
void Enter();
/// True some frames after `Enter`.
bool IsThere();
/// Removes the figures, too.
void Leave();
}
