/*
 * Maintains the entries that NotifyAll walks as a copy, so callbacks may add or remove entries
 * meanwhile; IsRegistered rechecks each before its call.
 */
#include "network/session/CallbackList.h"

#include "events/UncaughtError.h"

namespace Orvanta {

void CallbackList::Add(RunnerCallbacks& callbacks) {
    // A destroyed object's entry doesn't count, so a new object at the same address can register.
    for (const Entry& entry : _entries)
        if (entry.callbacks == &callbacks && IsRegistered(entry)) return;
    const auto* referable = dynamic_cast<const Referable*>(&callbacks);
    _entries.push_back({&callbacks, referable != nullptr, referable});
}

void CallbackList::Remove(RunnerCallbacks& callbacks) {
    std::erase_if(_entries, [&](const Entry& entry) { return entry.callbacks == &callbacks; });
}

bool CallbackList::IsRegistered(const Entry& entry) const {
    // A null referable alone proves nothing: callbacks that aren't Referable never have one.
    const bool isDestroyed = entry.isReferable && !entry.referable;
    if (isDestroyed) return false;
    return std::any_of(_entries.begin(), _entries.end(),
        [&](const Entry& registered) { return registered.callbacks == entry.callbacks; });
}

void CallbackList::RunAndLogErrors(const std::function<void()>& notify) {
    try {
        notify();
    } catch (...) {
        // The error ends here, so later callbacks still run.
        LogUncaught("a callback of the session");
    }
}

}  // namespace Orvanta
