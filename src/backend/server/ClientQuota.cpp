/*
 * Accounts for what the clients at an address use. Reservations count until their last copy is
 * destroyed, while CPU time is a balance that refills with elapsed time, computed only when a
 * method needs it. ClientQuotas hands out shared quotas by address, and each quota guards its
 * counters and balance with its own mutex.
 */
#include "server/ClientQuota.h"

#include <algorithm>
#include <ctime>
#include <functional>

#include "core/AtScopeExit.h"
#include "store/Account.h"

namespace Orvanta::Backend {

constexpr int64_t bytesPerMegabyte = 1 << 20;

ClientQuota::ClientQuota(const SupplyConsts& rules, bool isLocal)
    : _isLocal(isLocal),
      _refillPerSecond(std::chrono::milliseconds(rules.CpuMillisecondsPerAddress)),
      _capacity(std::chrono::milliseconds(rules.SavedCpuMillisecondsPerAddress)),
      _available(_capacity) {
    _limits[Connections] = rules.ConnectionsPerAddress;
    _limits[Calls] = rules.CallsPerAddress;
    _limits[Bytes] = rules.MegabytesPerAddress * bytesPerMegabyte;
}

ClientQuota::Reservation ClientQuota::Reserve(Resource resource, int64_t amount) {
    const std::lock_guard lock(_guard);
    if (!_isLocal && _reserved[resource] + amount > _limits[resource]) return nullptr;
    // The captured pointer keeps the quota alive as long as the reservation. Releasing locks
    // `_guard`, which isn't recursive, so the last copy must not be destroyed while this quota's
    // lock is held.
    auto release = [quota = shared_from_this(), resource, amount] {
        const std::lock_guard lock(quota->_guard);
        quota->_reserved[resource] -= amount;
    };
    // The last copy of this pointer destroys the object, which then calls `release`.
    const auto reservation = std::make_shared<AtScopeExit<decltype(release)>>(release);
    _reserved[resource] += amount;
    return reservation;
}

// Callers must hold `_guard`. With a refill of 0.5 s per second and a capacity of 2 s, a balance
// of -1 s reaches 0 after 2 s and stops growing after 6 s.
void ClientQuota::Refill() {
    const Clock::time_point now = Clock::now();
    const double passedSeconds = Seconds(now - _lastRefill).count();
    _available = std::min(_available + _refillPerSecond * passedSeconds, _capacity);
    _lastRefill = now;
}

void ClientQuota::Charge(Seconds cpuTime) {
    const std::lock_guard lock(_guard);
    Refill();
    _available -= cpuTime;
}

bool ClientQuota::IsThrottled() {
    const std::lock_guard lock(_guard);
    Refill();
    return !_isLocal && _available < Seconds(0);
}

bool ClientQuota::IsUnused() {
    const std::lock_guard lock(_guard);
    Refill();
    // The exact comparison works because Refill caps the balance at `_capacity` itself.
    return std::ranges::none_of(_reserved, std::identity()) && _available == _capacity;
}

void CallReservation::ReserveMemoryFor(const std::string& response) {
    ResponseMemory = Quota->Reserve(ClientQuota::Bytes, int64_t(response.size()));
    if (!ResponseMemory)
        throw Refusal(
            grpc::StatusCode::RESOURCE_EXHAUSTED, "too many response bytes are pending for this address");
}

ClientQuota::Seconds ScopedCpuTimeCharge::ThreadCpuTime() {
    // Counts only the calling thread, so a ScopedCpuTimeCharge must be destroyed on the thread
    // that created it.
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return ClientQuota::Seconds(double(time.tv_sec) + double(time.tv_nsec) * 1e-9);
}

std::shared_ptr<ClientQuota> ClientQuotas::For(const std::string& address) {
    constexpr size_t cleanupThreshold = 1000;
    const std::lock_guard lock(_guard);
    // An erased quota was full and had no reservations, so a new one for that address starts with
    // the same values.
    if (_quotas.size() > cleanupThreshold)
        std::erase_if(_quotas, [](const auto& entry) { return entry.second->IsUnused(); });
    std::shared_ptr<ClientQuota>& quota = _quotas[address];
    if (!quota) quota = std::make_shared<ClientQuota>(_rules, address == LoopbackAddress);
    return quota;
}

}  // namespace Orvanta::Backend
