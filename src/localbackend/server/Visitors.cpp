/*
 * Meters what each machine takes up here. Shares of lines, calls and bytes count until they are
 * dropped, while thread time is paid from a credit that refills as time passes. Visitors::From
 * finds or makes a machine's Visitor, which Visit::Carry asks for room and WorkFor charges for
 * time.
 */
#include "server/Visitors.h"

#include <algorithm>
#include <ctime>
#include <functional>

#include "server/AccountCall.h"
#include "store/Account.h"

namespace Orvanta::Backend {

// The rules give milliseconds: a WorkPerAddress of 200 earns 0.2 s of work each second. The order
// in _most must match What.
Visitor::Visitor(const SupplyConsts& rules, bool isAtHome)
    : _isAtHome(isAtHome),
      _workASecond(rules.WorkPerAddress / 1000.0),
      _workAtOnce(rules.WorkAtOncePerAddress / 1000.0),
      _most{rules.LinesPerAddress, rules.CallsPerAddress, int64_t(rules.MegabytesPerAddress) << 20},
      _credit(_workAtOnce) {}

Visitor::Share Visitor::Take(What what, int64_t amount) {
    const std::lock_guard lock(_guard);
    if (!_isAtHome && _taken[what] + amount > _most[what]) return nullptr;
    _taken[what] += amount;
    // The deleter gives the amount back, and its `self` keeps the Visitor alive as long as any
    // share.
    return {this, [self = shared_from_this(), what, amount](const void*) {
                const std::lock_guard lock(self->_guard);
                self->_taken[what] -= amount;
            }};
}

void Visitor::Refill() {
    const Clock::time_point now = Clock::now();
    _credit = std::min(_credit + _workASecond * Seconds(now - _counted).count(), _workAtOnce);
    _counted = now;
}

void Visitor::Charge(Seconds work) {
    const std::lock_guard lock(_guard);
    Refill();
    // WorkFor subtracts what was expected, so work can be negative: 0.004 s used of 0.01 s gives
    // 0.006 s back.
    _credit -= work;
}

bool Visitor::MustWait() {
    const std::lock_guard lock(_guard);
    Refill();
    return !_isAtHome && _credit < Seconds(0);
}

bool Visitor::IsForgotten() {
    const std::lock_guard lock(_guard);
    Refill();
    // Equality is exact here, as std::min returns _workAtOnce itself once the credit is full.
    return std::ranges::none_of(_taken, std::identity()) && _credit == _workAtOnce;
}

grpc::ByteBuffer Visit::Carry(const std::string& answer) {
    Room = By->Take(Visitor::Bytes, int64_t(answer.size()));
    if (!Room) throw Refusal(grpc::StatusCode::RESOURCE_EXHAUSTED, "too much is on its way there");
    return MessageOf(answer);
}

// Waiting costs nothing, as only processor time counts. A WorkFor must end on the thread that
// began it.
Visitor::Seconds WorkFor::TimeOfThread() {
    timespec time{};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return Visitor::Seconds(double(time.tv_sec) + double(time.tv_nsec) * 1e-9);
}

std::shared_ptr<Visitor> Visitors::From(const std::string& machine) {
    constexpr size_t many = 1000;
    const std::lock_guard lock(_guard);
    // A forgotten Visitor is no different from a new one, so dropping it loses nothing.
    if (_visitors.size() > many)
        std::erase_if(_visitors, [](const auto& one) { return one.second->IsForgotten(); });
    std::shared_ptr<Visitor>& visitor = _visitors[machine];
    if (!visitor) visitor = std::make_shared<Visitor>(_rules, machine == ThisMachine);
    return visitor;
}

}  // namespace Orvanta::Backend
