#include "network/session/CallbackList.h"

#include "events/UncaughtError.h"

namespace Orvanta {

void CallbackList::Add(RunnerCallbacks& one) {
    for (const Entry& entry : _entries)
        if (entry.one == &one && StillHere(entry)) return;
    const auto* life = dynamic_cast<const Referable*>(&one);
    _entries.push_back({&one, life != nullptr, life});
}

void CallbackList::Remove(RunnerCallbacks& one) {
    std::erase_if(_entries, [&](const Entry& entry) { return entry.one == &one; });
}

bool CallbackList::StillHere(const Entry& entry) const {
    if (entry.mayEnd && !entry.life) return false;
    return std::any_of(
        _entries.begin(), _entries.end(), [&](const Entry& one) { return one.one == entry.one; });
}

void CallbackList::Guarded(const std::function<void()>& notice) {
    try {
        notice();
    } catch (...) {
        LogUncaught("a callback of the session");
    }
}

}  // namespace Orvanta
