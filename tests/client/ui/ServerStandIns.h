#pragma once
#include <memory>
#include <string>

/// What a test screen hears from the server, and what it says.
struct ServerStandIns {
    static inline std::string said;
    static void Say(std::string words) { said = std::move(words); }
};

/// The latest message of each type, as a test has put it there.
struct NetDataManage {
    template<class Message> static inline std::shared_ptr<const Message> latest;
    template<class Message> static std::shared_ptr<const Message> Get() { return latest<Message>; }
};
