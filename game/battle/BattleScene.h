#pragma once

/// The scene where figures take their places and fight. While it is there, the camera of the main screens rests.
namespace BattleScene {
void Enter();
/// True some frames later.
bool IsThere();
/// With all who stand there.
void Leave();
}
