#pragma once
#include "engine/object/Scenode.h"
#include "spare/arena/maths/VInt.h"
#include <queue>

enum class LogicalCommand { OP_SPACE, OP_MOVELEFT, OP_MOVERIGHT, OP_MOVEUP, OP_MOVEDOWN };

/// Something that moves over a grid, a step for each command.
struct MoveLogical {
    VInt moveStep;
    VInt2 position;
    Ref<Scenode> moveObj;
    std::queue<VInt2> curPosition;
    std::queue<LogicalCommand> inputQueue;
};
