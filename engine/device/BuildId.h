#pragma once
#include <string>

/// What tells this build of the program from all others; empty when its linker gave it nothing.
std::string BuildId();
