#pragma once
#include "engine/object/Signal.h"
#include <functional>

// The client's callback types. Lists that many subscribe to are signals. A completion that one caller hands in may be
// nothing, and may end with its owner: `{*this, &Window::Close}`, `{this, [this] { … }}`.

using ApplicationVoidCallback = Signal<>;
using ApplicationBoolCallback = Signal<bool>;
template<class... Args> using CallBack = Handler<Args...>;
template<class Result, class... Args> using CallBackR = std::function<Result(Args...)>;
