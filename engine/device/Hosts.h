#pragma once
#include <functional>
#include <future>
#include <string>
#include <vector>

/// Where a host can be reached: "10.0.0.1", or "2001:0db8:0000:0000:0000:0000:0000:0001".
struct HostAddress {
    std::string ip;
    bool isV6 = false;
};

/// Machines on the internet, by name.
class Hosts {
public:
    /// The addresses of a name, the best first; an address has itself. Waits for the answer; throws when there is none.
    static std::vector<HostAddress> Find(const std::string& host);

    /// The same without waiting: a thread of its own asks the network. The answer may be dropped.
    static std::future<std::vector<HostAddress>> Seek(const std::string& host);

    /// Replaces the network by a function, for tests; none brings it back.
    static void Replace(std::function<std::vector<HostAddress>(const std::string& host)> find);
};
