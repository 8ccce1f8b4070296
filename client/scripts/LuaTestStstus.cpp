#include "client/states/IApplicationStatus.h"

namespace {
/// A state without anything of its own, to try scripts in.
class LuaTestStstus : public IApplicationStatus {};
STATUS(LuaTestStstus)
}
