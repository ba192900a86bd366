#pragma once

#include <functional>
#include <type_traits>
#include <vector>

#include "core/Ref.h"
#include "network/RunnerCallbacks.h"

namespace Orvanta {

// The registered callbacks of a session, in the order of their registration.
class CallbackList {
public:
    void Add(RunnerCallbacks& callbacks);
    void Remove(RunnerCallbacks& callbacks);
    // Calls a function of all registered callbacks, except those that another callback removes before their
    // turn.
    template <class... Parameters>
    void NotifyAll(
        void (RunnerCallbacks::*function)(Parameters...), std::type_identity_t<Parameters>... arguments) {
        const std::vector<Entry> registered = _entries;
        for (const Entry& entry : registered)
            if (IsRegistered(entry)) RunAndLogErrors([&] { (entry.callbacks->*function)(arguments...); });
    }

private:
    struct Entry {
        RunnerCallbacks* callbacks;
        bool isReferable;  // whether the callbacks belong to a component or another Referable object
        // The object that implements the callbacks, if isReferable. Once it is destroyed, the callbacks
        // aren't called any more.
        Ref<const Referable> referable;
    };
    bool IsRegistered(const Entry& entry) const;
    static void RunAndLogErrors(const std::function<void()>& notify);

    std::vector<Entry> _entries;
};

}  // namespace Orvanta
