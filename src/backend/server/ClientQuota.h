#pragma once

#include <array>
#include <chrono>
#include <cstdint>
#include <map>
#include <memory>
#include <mutex>
#include <string>

#include "data/constants/SupplyConsts.h"

namespace Orvanta::Backend {

// Limits what the clients at one IP address can use: connections, calls, bytes in memory, and CPU time.
// Unused CPU time is saved up to a maximum, as in a token bucket. The limits are in SupplyConsts and allow
// for several players behind one address. They don't apply to clients on this machine. Thread-safe.
class ClientQuota : public std::enable_shared_from_this<ClientQuota> {
public:
    using Clock = std::chrono::steady_clock;
    using Seconds = std::chrono::duration<double>;
    enum Resource { Connections, Calls, Bytes };
    using Reservation = std::shared_ptr<const void>;

    ClientQuota(const SupplyConsts& rules, bool isLocal);

    // Reserves the amount until the returned reservation and all its copies are destroyed. Returns null if
    // the client would exceed its limit.
    Reservation Reserve(Resource resource, int64_t amount = 1);

    // Subtracts `cpuTime` from the client's available CPU time, which may become negative.
    void Charge(Seconds cpuTime);
    // The CPU time that is charged in advance when a call or message arrives, because the real cost is known
    // only later. Without it, a client could start too many calls at once. ScopedCpuTimeCharge charges the
    // difference.
    static constexpr Seconds ExpectedCpuTime{0.01};
    static constexpr Seconds NothingInAdvance{0};  // for work that wasn't charged in advance
    bool IsThrottled();  // true while the CPU time is used up; nothing more is read from the client then
    bool IsLocal() const { return _isLocal; }
    bool IsUnused();  // true if nothing is reserved and all CPU time is available

private:
    void Refill();

    const bool _isLocal;
    const Seconds _refillPerSecond, _capacity;  // of the token bucket
    std::array<int64_t, 3> _limits{};           // by Resource
    std::mutex _guard;
    std::array<int64_t, 3> _reserved{};  // by Resource
    Seconds _available;                  // CPU time
    Clock::time_point _lastRefill = Clock::now();
};

// What a call or stream has reserved while it is in progress.
struct CallReservation {
    std::shared_ptr<ClientQuota> Quota;
    ClientQuota::Reservation Slot;  // one of the calls that the client may make at the same time
    ClientQuota::Reservation ResponseMemory = {};  // until the response has been sent

    // Throws a Refusal if the client's pending responses would need too much memory.
    void ReserveMemoryFor(const std::string& response);
};

// Charges the client for the CPU time that the current thread uses while this object exists. `inAdvance` is
// the CPU time that was already charged when the call or message arrived.
class ScopedCpuTimeCharge {
public:
    explicit ScopedCpuTimeCharge(
        ClientQuota& quota, ClientQuota::Seconds inAdvance = ClientQuota::ExpectedCpuTime)
        : _quota(quota),
          _inAdvance(inAdvance) {}
    ~ScopedCpuTimeCharge() { _quota.Charge(ThreadCpuTime() - _begin - _inAdvance); }
    ScopedCpuTimeCharge(const ScopedCpuTimeCharge&) = delete;

private:
    static ClientQuota::Seconds ThreadCpuTime();

    ClientQuota& _quota;
    const ClientQuota::Seconds _inAdvance, _begin = ThreadCpuTime();
};

// The header in which a reverse proxy on this machine passes the client's address.
inline constexpr const char* ForwardedAddressHeader = "x-real-ip";

// The quotas of all clients. Thread-safe.
class ClientQuotas {
public:
    explicit ClientQuotas(const SupplyConsts& rules) : _rules(rules) {}
    std::shared_ptr<ClientQuota> For(const std::string& address);  // returns the quota of this IP address

private:
    const SupplyConsts _rules;
    std::mutex _guard;
    std::map<std::string, std::shared_ptr<ClientQuota>> _quotas;  // by address
};

}  // namespace Orvanta::Backend
