#include "server/Visitors.h"

#include <algorithm>

#include "server/Account.h"

namespace Orvanta::Backend {

std::shared_ptr<const void> Visitors::Enter(const std::string& machine) {
    constexpr int mostOpen = 1000;
    constexpr double mostAtOnce = 1000, aSecond = 100;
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
    if (visitor.Open >= mostOpen || visitor.Credit < 1) return nullptr;
    ++visitor.Open;
    --visitor.Credit;
    return {this, [this, machine](const void*) { Leave(machine); }};
}

void Visitors::Leave(const std::string& machine) {
    const std::lock_guard lock(_guard);
    --_visitors[machine].Open;
}

}  // namespace Orvanta::Backend
