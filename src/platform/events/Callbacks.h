#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "core/Ref.h"
#include "events/UncaughtError.h"

namespace Orvanta {

// Those who want to know of something that one object does, a button's click for example. What the whole game
// may want to know is an event of the bus.
//
//     button.Clicked.Add(*this, &RestartUI::OnClickRestart);
//
// They are called in the order in which they came, each with its own errors. They may come and go meanwhile: who
// joins hears the next call, who leaves or ends hears nothing more.
template <class... Arguments>
class Callbacks {
public:
    using Function = std::function<void(Arguments...)>;
    using Id = int;

    Id Add(Function function) {
        if (!function) return 0;
        _all.push_back({++_last, std::make_shared<Function>(std::move(function))});
        return _last;
    }
    // Only as long as its owner lives.
    template <class Owner, class Class>
    Id Add(Owner& owner, void (Class::*method)(Arguments...)) {
        return Add([owner = Ref<Owner>(&owner), method](Arguments... arguments) {
            if (Owner* living = owner.Get()) (living->*method)(arguments...);
        });
    }
    void Remove(Id id) {
        std::erase_if(_all, [id](const Entry& entry) { return entry.id == id; });
    }
    void Clear() { _all.clear(); }

    void Call(Arguments... arguments) const {
        std::vector<std::weak_ptr<Function>>
            present;  // whoever is called may end the object that this belongs to
        for (const Entry& entry : _all) present.push_back(entry.function);
        for (const std::weak_ptr<Function>& each : present) {
            const std::shared_ptr<Function> function = each.lock();
            if (!function) continue;
            try {
                (*function)(arguments...);
            } catch (...) {
                LogUncaught("a callback");
            }
        }
    }

private:
    struct Entry {
        Id id;
        std::shared_ptr<Function> function;
    };
    std::vector<Entry> _all;
    Id _last = 0;
};

}  // namespace Orvanta
