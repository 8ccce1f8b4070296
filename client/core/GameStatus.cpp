#include "client/core/GameStatus.h"

STATUS(GameStatus)
