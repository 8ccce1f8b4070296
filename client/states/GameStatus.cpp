#include "client/states/GameStatus.h"

STATUS(GameStatus)
