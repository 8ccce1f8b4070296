#pragma once
#include "engine/object/Signal.h"
#include <functional>

// The client's callback types. Lists that many subscribe to are signals; a completion that one caller hands in is a
// plain function.

using ApplicationVoidCallback = Signal<>;
using ApplicationBoolCallback = Signal<bool>;
template<class... Args> using CallBack = std::function<void(Args...)>;
template<class Result, class... Args> using CallBackR = std::function<Result(Args...)>;
