#include "client/events/EventFactoryClass.h"
#include "engine/object/Service.h"

namespace {
struct State {
    EventTable table;
    Signal<> news;
};
}

EventTable& EventCenter::Table() { return Service<State>().table; }
Signal<>& EventCenter::News() { return Service<State>().news; }
