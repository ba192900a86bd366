#pragma once

#include <functional>
#include <vector>

#include "core/Ref.h"
#include "network/RunnerCallbacks.h"

namespace Orvanta {

// Those who hear what happens to a session, in the order in which they registered.
class CallbackList {
public:
    void Add(RunnerCallbacks& one);
    void Remove(RunnerCallbacks& one);
    // Tells those who are registered at this moment.
    template <class Notice>
    void Tell(const Notice& notice) {
        const std::vector<Entry> present = _entries;
        for (const Entry& entry : present)
            if (StillHere(entry)) Guarded([&] { notice(*entry.one); });
    }

private:
    struct Entry {
        RunnerCallbacks* one;
        bool mayEnd;  // a destroyed component hears nothing more
        Ref<const Referable> life;
    };
    bool StillHere(const Entry& entry) const;
    static void Guarded(const std::function<void()>& notice);

    std::vector<Entry> _entries;
};

}  // namespace Orvanta
