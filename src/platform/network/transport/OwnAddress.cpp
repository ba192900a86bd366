#include "network/transport/OwnAddress.h"

#include <arpa/inet.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sys/socket.h>
#include <unistd.h>

namespace Orvanta {

namespace {

std::string TextOf(const sockaddr_in& address) {
    char text[INET_ADDRSTRLEN];
    return inet_ntop(AF_INET, &address.sin_addr, text, sizeof text);
}

// Returns the first address of a network interface. Used if there is no route to other networks, for example
// between two devices that are connected by a cable.
std::string FirstAddress() {
    ifaddrs* all = nullptr;
    getifaddrs(&all);
    std::string first;
    for (const ifaddrs* each = all; each && first.empty(); each = each->ifa_next) {
        const bool isForOthers = (each->ifa_flags & IFF_UP) && !(each->ifa_flags & IFF_LOOPBACK);
        if (isForOthers && each->ifa_addr && each->ifa_addr->sa_family == AF_INET)
            first = TextOf(*reinterpret_cast<const sockaddr_in*>(each->ifa_addr));
    }
    freeifaddrs(all);
    return first;
}

}  // namespace

// Connecting a UDP socket sends nothing. The system only selects a route, and with it the local address.
std::string AddressOnNetwork() {
    sockaddr_in there{}, here{};
    there.sin_family = AF_INET;
    there.sin_port = htons(9);
    inet_pton(AF_INET, "192.0.2.1", &there.sin_addr);
    socklen_t size = sizeof here;
    const int trial = socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    const bool leadsOut = connect(trial, reinterpret_cast<sockaddr*>(&there), sizeof there) == 0 &&
                          getsockname(trial, reinterpret_cast<sockaddr*>(&here), &size) == 0;
    close(trial);
    return leadsOut ? TextOf(here) : FirstAddress();
}

}  // namespace Orvanta
