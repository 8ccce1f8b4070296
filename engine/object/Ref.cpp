#include "engine/object/Ref.h"
#include "engine/object/Str.h"
#include "engine/object/TypeName.h"

DeadReference::DeadReference(const char* type)
    : std::runtime_error(Str("used a ", ReadableTypeName(type), " that is gone or was never there")) {}
