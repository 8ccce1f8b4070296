#pragma once
#include "client/net/INetworkInterface.h"
#include "engine/object/Signal.h"

/// Connects a link that broke or never came about again, until it stands. Each link is on its own.
class AutoReconnectController {
public:
    static void Init();

    /// While off nobody connects and nobody is told.
    static bool Open();
    static void SetOpen(bool isOpen);
    /// Seconds between attempts, 3 at first and at least 1.
    static void SetDelayTime(float seconds);

    /// A link has broken, and attempts begin.
    static Signal<ServerKind>& StartReconnect();
    /// A link stands; the first time too.
    static Signal<ServerKind>& EndReconnect();
};
