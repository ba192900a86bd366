// Simulates several computers and a bad network between them, for trying out the game's networking.

#include <arpa/inet.h>
#include <fcntl.h>
#include <linux/if_tun.h>
#include <net/if.h>
#include <poll.h>
#include <sched.h>
#include <sys/ioctl.h>
#include <unistd.h>

#include <chrono>
#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <random>
#include <stdexcept>
#include <string>
#include <vector>

namespace {

constexpr const char* usage = R"(network-sim COUNT [DELAY [JITTER [LOSS]]]

Simulates COUNT computers until it is stopped. They are called machine1, machine2 and so on, and have the
addresses 10.77.0.1, 10.77.0.2 and so on. A packet between them takes DELAY to DELAY + JITTER milliseconds, and
LOSS percent of the packets are lost. Run it as root:

  build/play/tools/network-sim/network-sim 2 100 20 5 &
  ip netns exec machine1 build/play/src/orvanta --open
  ip netns exec machine2 env ORVANTA_DATA=/tmp/other build/play/src/orvanta --backend 10.77.0.1
)";

using Clock = std::chrono::steady_clock;
using Packet = std::vector<char>;

// Written by the signal handler, which may only touch such simple types, and read once per round
// in ForwardPackets.
volatile std::sig_atomic_t shouldStop = 0;

// Waits for the command to end, so that the next one can build on its result.
void Run(const std::string& command) {
    if (std::system(command.c_str()) != 0) throw std::runtime_error("command failed: " + command);
}

// A simulated computer: a network namespace, whose traffic to the others goes through a file descriptor.
class Machine {
public:
    explicit Machine(int number) : _name("machine" + std::to_string(number)) {
        Run("ip netns add " + _name);
        // The device has to be created inside the machine's namespace, so the process enters it
        // for a moment. The descriptor keeps working after the return.
        const int originalNamespace = open("/proc/self/ns/net", O_RDONLY | O_CLOEXEC);
        const int machineNamespace = open(("/var/run/netns/" + _name).c_str(), O_RDONLY | O_CLOEXEC);
        setns(machineNamespace, CLONE_NEWNET);
        // Must not block, because ForwardPackets reads each tunnel until it is empty.
        Tunnel = open("/dev/net/tun", O_RDWR | O_CLOEXEC | O_NONBLOCK);
        ifreq device{.ifr_ifrn = {"line"}, .ifr_ifru = {}};
        // The tunnel carries bare IP packets. Without IFF_NO_PI, four more bytes would precede
        // each one and shift the offsets in ForwardPackets.
        device.ifr_flags = IFF_TUN | IFF_NO_PI;
        const bool isConfigured = ioctl(Tunnel, TUNSETIFF, &device) == 0;
        setns(originalNamespace, CLONE_NEWNET);
        close(machineNamespace);
        close(originalNamespace);
        // Checked only now, so that the process is back in its own namespace before anything is
        // thrown.
        if (!isConfigured) throw std::runtime_error("can't open /dev/net/tun for " + _name);
        const std::string inside = "ip -n " + _name;
        // The last part of the address is also the machine's key in the map, by which
        // ForwardPackets finds the receiver.
        Run(inside + " address add 10.77.0." + std::to_string(number) + "/24 dev line");
        Run(inside + " link set line up");
        Run(inside + " link set lo up");
        Run(inside + " route add default dev line");
    }
    ~Machine() {
        close(Tunnel);
        Run("ip netns delete " + _name);
    }
    // A copy would close the same descriptor and delete the same namespace a second time.
    Machine(const Machine&) = delete;
    Machine& operator=(const Machine&) = delete;

    int Tunnel = -1;

private:
    std::string _name;
};

struct LinkQuality {
    double Delay = 0, Jitter = 0, Loss = 0;
};

void ForwardPackets(const std::map<int, Machine>& machines, LinkQuality quality) {
    std::mt19937 random(std::random_device{}());
    // Packets in transit, sorted by their arrival time.
    std::multimap<Clock::time_point, std::pair<int, Packet>> inTransit;
    // The last arrival time for each sender and receiver, so that packets stay in order.
    std::map<std::pair<int, int>, Clock::time_point> lastArrivals;
    std::vector<pollfd> tunnels;
    for (const auto& [number, machine] : machines) tunnels.push_back({machine.Tunnel, POLLIN, 0});
    Packet packet(65536);
    while (!shouldStop) {
        // Sleeps until the next packet is due, or for 100 ms if there is none, so that shouldStop
        // is checked regularly. Packets from a machine end the sleep early.
        const auto wait =
            inTransit.empty() ? std::chrono::milliseconds(100) : inTransit.begin()->first - Clock::now();
        // An arrival that has already passed would give a negative time, which ppoll rejects. The
        // next line splits the rest: 1,500,000,000 ns are 1 s and 500,000,000 ns.
        const auto left = std::max<int64_t>(0, std::chrono::nanoseconds(wait).count());
        const timespec time{left / 1'000'000'000, left % 1'000'000'000};
        ppoll(tunnels.data(), tunnels.size(), &time, nullptr);
        for (const auto& [number, machine] : machines) {
            // Tries all tunnels, whatever ppoll reported. An empty one returns -1, which ends the
            // loop.
            for (ssize_t size; (size = read(machine.Tunnel, packet.data(), packet.size())) > 0;) {
                constexpr ssize_t header = 20, lastOfAddress = 19;
                // The upper half of the first byte is the IP version, so IPv6 packets are dropped
                // here, as are those too short for an IPv4 header.
                if (size < header || packet[0] >> 4 != 4) continue;
                const int to = packet[lastOfAddress];
                if (!machines.contains(to) || std::bernoulli_distribution(quality.Loss / 100)(random))
                    continue;
                const double delay =
                    quality.Delay + std::uniform_real_distribution(0., quality.Jitter)(random);
                auto& arrival = lastArrivals[{number, to}];
                // If the previous packet is due in 120 ms and this one would take 110 ms, it waits
                // until 120 ms too. Entries with equal times keep their order of insertion in a
                // multimap.
                arrival = std::max(arrival, Clock::now() + std::chrono::microseconds(int64_t(delay * 1000)));
                inTransit.insert({arrival, {to, {packet.begin(), packet.begin() + size}}});
            }
        }
        while (!inTransit.empty() && inTransit.begin()->first <= Clock::now()) {
            const auto [to, bytes] = inTransit.extract(inTransit.begin()).mapped();
            // A packet that the tunnel doesn't accept is simply lost, as in a real network.
            [[maybe_unused]] const ssize_t written =
                write(machines.at(to).Tunnel, bytes.data(), bytes.size());
        }
    }
}

}  // namespace

int main(int count, char** arguments) {
    // Missing arguments count as 0, so without a count the usage is shown.
    const auto argument = [&](int index) { return index < count ? std::atof(arguments[index]) : 0; };
    // Has to stay below 128, because ForwardPackets reads the number from a char, which may be
    // signed.
    constexpr int maxMachines = 100;
    const int machineCount = int(argument(1));
    if (machineCount < 1 || machineCount > maxMachines) {
        std::fputs(usage, stderr);
        return 2;
    }
    // The signals end the loop instead of the process, so that the destructors still remove the
    // namespaces.
    for (const int signal : {SIGINT, SIGTERM}) std::signal(signal, [](int) { shouldStop = 1; });
    try {
        std::map<int, Machine> machines;
        // Constructs each machine in place, because it can't be copied. If one fails, the earlier
        // ones are destroyed again.
        for (int i = 1; i <= machineCount; ++i) machines.try_emplace(i, i);
        // Flushed at once, so that a script that reads the output through a pipe knows when it can
        // start.
        std::puts("The computers are ready");
        std::fflush(stdout);
        ForwardPackets(machines, {.Delay = argument(2), .Jitter = argument(3), .Loss = argument(4)});
    } catch (const std::exception& problem) {
        std::fprintf(stderr, "%s\n", problem.what());
        return 1;
    }
}
