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
    ifaddrs* interfaces = nullptr;
    getifaddrs(&interfaces);
    std::string firstAddress;
    for (const ifaddrs* current = interfaces; current && firstAddress.empty(); current = current->ifa_next) {
        const bool isOnNetwork = (current->ifa_flags & IFF_UP) && !(current->ifa_flags & IFF_LOOPBACK);
        const bool hasIpv4Address = current->ifa_addr && current->ifa_addr->sa_family == AF_INET;
        if (isOnNetwork && hasIpv4Address)
            firstAddress = AddressText(*reinterpret_cast<const sockaddr_in*>(current->ifa_addr));
    }
    freeifaddrs(interfaces);
    return firstAddress;
}

}  // namespace

std::string AddressOnNetwork() {
    // Connect a UDP socket to an address in another network. This sends nothing, but the system selects the
    // local address from which it would send.
    constexpr const char* anyOtherNetwork = "192.0.2.1";  // reserved for documentation
    constexpr uint16_t anyPort = 9;
    sockaddr_in remote{}, local{};
    remote.sin_family = AF_INET;
    remote.sin_port = htons(anyPort);
    inet_pton(AF_INET, anyOtherNetwork, &remote.sin_addr);
    socklen_t localSize = sizeof local;
    const int udpSocket = socket(AF_INET, SOCK_DGRAM | SOCK_CLOEXEC, 0);
    const bool hasRoute = connect(udpSocket, reinterpret_cast<sockaddr*>(&remote), sizeof remote) == 0 &&
                          getsockname(udpSocket, reinterpret_cast<sockaddr*>(&local), &localSize) == 0;
    close(udpSocket);
    return hasRoute ? AddressText(local) : FirstInterfaceAddress();
}

}  // namespace Orvanta
