#pragma once
#include <string>

/// An id that only this build of the program has; empty when its linker made none.
std::string BuildId();
