#pragma once
#include "engine/object/Describe.h"

/// Keys of the global events that ask everybody to give back memory.
enum class MemoryEvent { FreeHeapMemory = 0, FreeMemory = 1 };
DESCRIBE_ENUM(MemoryEvent, FreeHeapMemory, FreeMemory)
