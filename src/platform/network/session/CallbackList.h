#pragma once

#include <functional>
#include <vector>

#include "core/Ref.h"
#include "network/RunnerCallbacks.h"

namespace Orvanta {

// The registered callbacks of a session, in the order of their registration.
class CallbackList {
public:
    void Add(RunnerCallbacks& one);
    void Remove(RunnerCallbacks& one);
    // Calls `notice` for all callbacks that are registered at this moment, unless they are removed meanwhile.
    template <class Notice>
    void Tell(const Notice& notice) {
        const std::vector<Entry> present = _entries;
        for (const Entry& entry : present)
            if (StillHere(entry)) Guarded([&] { notice(*entry.one); });
    }

private:
    struct Entry {
        RunnerCallbacks* one;
        bool mayEnd;  // it is a Referable, and isn't called any more once it is destroyed
        Ref<const Referable> life;
    };
    bool StillHere(const Entry& entry) const;
    static void Guarded(const std::function<void()>& notice);

    std::vector<Entry> _entries;
};

}  // namespace Orvanta
