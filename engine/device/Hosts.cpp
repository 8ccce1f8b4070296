#include "engine/device/Hosts.h"
#include "engine/object/Service.h"
#include "engine/object/Str.h"
#include <arpa/inet.h>
#include <cstdio>
#include <netdb.h>
#include <netinet/in.h>
#include <stdexcept>
#include <thread>

namespace {
struct Finder {
    std::function<std::vector<HostAddress>(const std::string&)> find;
};

std::string TextV6(const uint8_t (&bytes)[16]) {
    std::string text;
    for (size_t i = 0; i < 16; i += 2) {
        char group[8];
        std::snprintf(group, sizeof group, ":%02x%02x", bytes[i], bytes[i + 1]);
        text += group;
    }
    return text.substr(1);
}

bool IsAddress(const std::string& host) {
    in6_addr bytes;
    return ::inet_pton(AF_INET, host.c_str(), &bytes) == 1 || ::inet_pton(AF_INET6, host.c_str(), &bytes) == 1;
}

std::vector<HostAddress> Ask(const std::string& host) {
    addrinfo wanted{}, *found = nullptr;
    wanted.ai_socktype = SOCK_STREAM;
    if (const int error = ::getaddrinfo(host.c_str(), nullptr, &wanted, &found))
        throw std::runtime_error(Str(host, ": ", ::gai_strerror(error)));
    std::vector<HostAddress> addresses;
    for (const addrinfo* each = found; each; each = each->ai_next) {
        if (each->ai_family == AF_INET) {
            const auto& address = reinterpret_cast<const sockaddr_in*>(each->ai_addr)->sin_addr.s_addr;
            const auto* bytes = reinterpret_cast<const uint8_t*>(&address);
            addresses.push_back({Str(int{bytes[0]}, '.', int{bytes[1]}, '.', int{bytes[2]}, '.', int{bytes[3]})});
        } else if (each->ai_family == AF_INET6) {
            addresses.push_back(
                {TextV6(reinterpret_cast<const sockaddr_in6*>(each->ai_addr)->sin6_addr.s6_addr), true});
        }
    }
    ::freeaddrinfo(found);
    if (addresses.empty()) throw std::runtime_error(host + ": no address");
    return addresses;
}
}

std::vector<HostAddress> Hosts::Find(const std::string& host) {
    const auto& find = Service<Finder>().find;
    return find ? find(host) : Ask(host);
}

std::future<std::vector<HostAddress>> Hosts::Seek(const std::string& host) {
    const bool takesTime = !Service<Finder>().find && !IsAddress(host);
    std::packaged_task<std::vector<HostAddress>()> seek([=] { return takesTime ? Ask(host) : Find(host); });
    auto found = seek.get_future();
    if (takesTime)
        std::thread(std::move(seek)).detach();
    else
        seek();
    return found;
}

void Hosts::Replace(std::function<std::vector<HostAddress>(const std::string&)> find) {
    Service<Finder>().find = std::move(find);
}
