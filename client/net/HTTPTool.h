#pragma once
#include "client/events/Callbacks.h"

/// Sends files to a collecting server, as developers' tools do.
class HTTPTool {
public:
    /// Calls back with a text that says how it went. The server takes the file by answering "ok" and nothing else.
    static void Upload_Request_Thread(const std::string& url, const std::string& file, CallBack<std::string> callBack);
};
