#pragma once
#include "client/net/INetworkInterface.h"
#include "engine/object/Signal.h"

/// Connects a link again that broke or could not be made, until it is connected. Each link is on its own.
class AutoReconnectController {
public:
    static void Init();

    /// While off, it neither connects nor raises these signals.
    static bool Open();
    static void SetOpen(bool isOpen);
    /// Seconds between attempts, 3 at first and at least 1.
    static void SetDelayTime(float seconds);

    /// A link has broken, and attempts begin.
    static Signal<ServerKind>& StartReconnect();
    /// A link is connected; also the first time.
    static Signal<ServerKind>& EndReconnect();
};
