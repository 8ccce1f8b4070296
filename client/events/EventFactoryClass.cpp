#include "client/events/EventFactoryClass.h"
#include "engine/object/Service.h"

namespace {
struct State {
    EventTable table;
};
}

EventTable& EventCenter::Table() { return Service<State>().table; }
