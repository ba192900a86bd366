#pragma once

#include <deque>
#include <functional>
#include <memory>

#include "core/Log.h"
#include "core/Ref.h"

namespace Orvanta {

// Who wants to know when something happens to one thing; an event would tell everybody.
//
//     Handlers<const InputPress&> Started;
//     ...
//     jump.Started.Add(this, &Runner::OnJump);
//     jump.Started.Remove(this);
//
// They are called in the order in which they came. A destroyed component hears nothing. One handler's error is
// logged and stops neither the others nor the caller.
template <class... Arguments>
class Handlers {
public:
    using Call = std::function<void(Arguments...)>;

    template <class Owner, class Class>
    void Add(Owner* owner, void (Class::*method)(Arguments...)) {
        Add(owner, [owner, method](Arguments... arguments) { (owner->*method)(arguments...); });
    }
    template <class Owner>
    void Add(Owner* owner, Call call) {
        Handler& added = _list->Members.emplace_back(owner, std::move(call));
        if constexpr (std::derived_from<Owner, Referable>) added.Life = owner;
        added.HasLife = bool(added.Life);
    }
    void Remove(const void* owner) {
        for (Handler& each : _list->Members) each.Left |= each.Owner == owner;
        _list->Tidy();
    }
    void RemoveAll() {
        for (Handler& each : _list->Members) each.Left = true;
        _list->Tidy();
    }

    void operator()(Arguments... arguments) const {
        const std::shared_ptr<List> list = _list;  // a handler may end what this belongs to
        ++list->Calling;
        const size_t present = list->Members.size();  // who comes now is called next time
        for (size_t i = 0; i < present; ++i) {
            Handler& handler = list->Members[i];
            if (handler.Left || (handler.HasLife && !handler.Life)) continue;
            try {
                handler.Does(arguments...);
            } catch (...) {
                LogCurrentException("a handler failed");
            }
        }
        --list->Calling;
        list->Tidy();
    }

private:
    struct Handler {
        Handler(const void* owner, Call does) : Owner(owner), Does(std::move(does)) {}

        const void* Owner;
        Call Does;
        Ref<Referable> Life;
        bool HasLife = false;
        bool Left = false;
    };
    struct List {
        std::deque<Handler> Members;  // stay where they are when others come
        int Calling = 0;

        void Tidy() {
            if (!Calling) std::erase_if(Members, [](const Handler& each) { return each.Left; });
        }
    };
    std::shared_ptr<List> _list = std::make_shared<List>();
};

}  // namespace Orvanta
