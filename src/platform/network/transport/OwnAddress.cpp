#include "network/transport/OwnAddress.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/socket.h>
#include <unistd.h>

namespace Orvanta {

namespace {

std::string AddressText(const sockaddr_in& address) {
    char text[INET_ADDRSTRLEN];
    return inet_ntop(AF_INET, &address.sin_addr, text, sizeof text);
}

// Returns the first address of a network interface. Used if there is no route to other networks, for example
// between two devices that are connected by a cable.
std::string FirstInterfaceAddress() {
    ifaddrs* all = nullptr;
    getifaddrs(&all);
    std::string first;
    for (const ifaddrs* each = all; each && first.empty(); each = each->ifa_next) {
        const bool isOnNetwork = (each->ifa_flags & IFF_UP) && !(each->ifa_flags & IFF_LOOPBACK);
        if (isOnNetwork && each->ifa_addr && each->ifa_addr->sa_family == AF_INET)
            first = AddressText(*reinterpret_cast<const sockaddr_in*>(each->ifa_addr));
    }
    freeifaddrs(all);
    return first;
}

}  // namespace

// Connecting a UDP socket sends nothing. The system only selects a route, and with it the local address.
std::string AddressOnNetwork() {
    constexpr const char* anyOtherNetwork = "192.0.2.1";  // reserved for documentation
    constexpr uint16_t anyPort = 9;
    sockaddr_in remote{}, local{};
    remote.sin_family = AF_INET;
    remote.sin_port = htons(anyPort);
    inet_pton(AF_INET, anyOtherNetwork, &remote.sin_addr);
    socklen_t size = sizeof local;
    const int probe = socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    const bool hasRoute = connect(probe, reinterpret_cast<sockaddr*>(&remote), sizeof remote) == 0 &&
                          getsockname(probe, reinterpret_cast<sockaddr*>(&local), &size) == 0;
    close(probe);
    return hasRoute ? AddressText(local) : FirstInterfaceAddress();
}

}  // namespace Orvanta
