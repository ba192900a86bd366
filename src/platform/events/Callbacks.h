#pragma once

#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "core/Ref.h"
#include "events/UncaughtError.h"

namespace Orvanta {

// The functions to call when something happens to one object, such as a click on a button. For something that
// concerns the whole game, post an event on the event bus instead.
//
//     button.Clicked.Add(*this, &RestartUI::OnClickRestart);
//
// Call runs the functions in the order in which they were added, and logs their exceptions. The functions may
// add and remove others meanwhile: an added function is first called by the next Call, and a removed one
// isn't called any more.
template <class... Arguments>
class Callbacks {
public:
    using Function = std::function<void(Arguments...)>;
    using Id = int;
    static constexpr Id NoId = 0;

    // Returns an id with which the function can be removed. Ignores a null function and returns NoId.
    Id Add(Function function) {
        if (!function) return NoId;
        _entries.push_back({++_lastId, std::make_shared<Function>(std::move(function))});
        return _lastId;
    }
    // Adds a member function of `owner`. It isn't called any more once `owner` is destroyed.
    template <class Owner, class Class>
    Id Add(Owner& owner, void (Class::*method)(Arguments...)) {
        return Add([owner = Ref<Owner>(&owner), method](Arguments... arguments) {
            if (Owner* living = owner.Get()) (living->*method)(arguments...);
        });
    }
    void Remove(Id id) {
        std::erase_if(_entries, [id](const Entry& entry) { return entry.id == id; });
    }
    void Clear() { _entries.clear(); }

    void Call(Arguments... arguments) const {
        // Iterate over a copy, since a function may destroy the object that owns these callbacks, and
        // _entries with it.
        std::vector<std::weak_ptr<Function>> functions;
        for (const Entry& entry : _entries) functions.push_back(entry.function);
        for (const std::weak_ptr<Function>& weakFunction : functions) {
            const std::shared_ptr<Function> function = weakFunction.lock();
            if (!function) continue;  // removed meanwhile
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
    std::vector<Entry> _entries;
    Id _lastId = NoId;
};

}  // namespace Orvanta
