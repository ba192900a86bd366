#include "server/Visitors.h"

#include <algorithm>

#include "server/Account.h"

namespace Orvanta::Backend {

constexpr double mostAtOnce = 1000, aSecond = 100;

std::shared_ptr<const void> Visitors::Enter(const std::string& machine) {
    constexpr int mostOpen = 1000;
    constexpr size_t many = 1000;
    if (machine == ThisMachine) return std::make_shared<int>();

    const std::lock_guard lock(_guard);
    const Clock::time_point now = Clock::now();
    const auto isGone = [now](const auto& one) {
        return one.second.Open == 0 && now - one.second.Last > std::chrono::minutes(1);
    };
    if (_visitors.size() > many) std::erase_if(_visitors, isGone);
    Visitor& visitor = _visitors.try_emplace(machine, Visitor{0, mostAtOnce, now}).first->second;
    const std::chrono::duration<double> passed = now - visitor.Last;
    visitor.Last = now;
    visitor.Credit = std::min(mostAtOnce, visitor.Credit + passed.count() * aSecond);
    const bool isTooMuch = visitor.Open >= mostOpen || visitor.Credit < 1;
    visitor.Credit = std::max(visitor.Credit - 1, -mostAtOnce);
    if (isTooMuch) return nullptr;
    ++visitor.Open;
    return {this, [this, machine](const void*) { Leave(machine); }};
}

bool Visitors::IsFlood(const std::string& machine) {
    const std::lock_guard lock(_guard);
    const auto visitor = _visitors.find(machine);
    return visitor != _visitors.end() && visitor->second.Credit <= -mostAtOnce;
}

void Visitors::Leave(const std::string& machine) {
    const std::lock_guard lock(_guard);
    --_visitors[machine].Open;
}

}  // namespace Orvanta::Backend
