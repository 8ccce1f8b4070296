#pragma once
#include "client/states/IApplicationStatus.h"

/// The player is in the game. States that start with something of their own derive from this one.
class GameStatus : public IApplicationStatus {};
