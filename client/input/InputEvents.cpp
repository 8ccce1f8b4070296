#include "client/input/InputManager.h"

template class InputEvent<InputUIOnClickEvent, InputUIEventBase>;
template class InputDispatcher<InputUIOnClickEvent>;
template class InputEvent<InputUILongPressEvent, InputUIEventBase>;
template class InputDispatcher<InputUILongPressEvent>;
template class InputEvent<InputUIOnBeginDragEvent, InputUIEventBase>;
template class InputDispatcher<InputUIOnBeginDragEvent>;
template class InputEvent<InputUIOnDragEvent, InputUIEventBase>;
template class InputDispatcher<InputUIOnDragEvent>;
template class InputEvent<InputUIOnEndDragEvent, InputUIEventBase>;
template class InputDispatcher<InputUIOnEndDragEvent>;
template class InputEvent<InputUIOnMouseEvent, InputUIEventBase>;
template class InputDispatcher<InputUIOnMouseEvent>;
template class InputEvent<InputUIOnScrollEvent, InputUIEventBase>;
template class InputDispatcher<InputUIOnScrollEvent>;
