#include "client/input/InputManager.h"

#define COMPILE(Event) \
    template class InputEvent<Event, InputUIEventBase>; \
    template class InputDispatcher<Event>;
EACH_UI_EVENT(COMPILE)
