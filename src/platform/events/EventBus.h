#pragma once

#include <algorithm>
#include <vector>

#include "core/GameInstance.h"
#include "core/Ref.h"
#include "core/TypeName.h"
#include "events/UncaughtError.h"

namespace Orvanta {

namespace detail {
template <class Event>
class Channel;
}

// Receives all events of one type from StartListening until StopListening, or until the listener is
// destroyed.
template <class Event>
class Listener {
public:
    Listener() = default;
    Listener(const Listener&) = delete;
    Listener& operator=(const Listener&) = delete;

    virtual void OnEvent(const Event& event) = 0;

    void StartListening() { Channel().Add(*this); }
    void StopListening() {
        if (_channel) _channel->Remove(*this);
    }

protected:
    ~Listener() { StopListening(); }

private:
    friend class detail::Channel<Event>;
    static detail::Channel<Event>& Channel();

    // A destroyed component gets no events, even if its memory isn't freed yet.
    bool IsDestroyed() const { return _component && !_component->Alive(); }

    detail::Channel<Event>* _channel = nullptr;
    const Referable* _component = nullptr;  // this listener, if it is a component
};

// Receives events of several types. A subclass implements OnEvent for each type.
template <class... Events>
class Listeners : public Listener<Events>... {
public:
    void StartListening() { (Listener<Events>::StartListening(), ...); }
    void StopListening() { (Listener<Events>::StopListening(), ...); }
};

// A listener for code that doesn't belong to an object. Declare it as a static variable. It receives the
// events of one type in all game instances, and is called before the Listeners of the same event.
//
//     const PermanentListener<SignOutEvent> forgetMails([](const SignOutEvent&) { seenMails->clear(); });
template <class Event>
class PermanentListener {
public:
    explicit PermanentListener(void (*callback)(const Event&));
};

// Calls the PermanentListeners for this type of event, then the Listeners of the current game instance, in
// order of registration. Returns when all of them have run. Exceptions of listeners are logged.
template <class Event>
void Post(Event event);

// Returns an event object that the game instance keeps for this type, so that code can fill and post the same
// object again and again. Fields that aren't set again keep their previous values.
template <class Event>
Event& ReusedEvent();

// ---------------------------------------------------------------------------------------------------

namespace detail {

template <class Event>
std::vector<void (*)(const Event&)>& PermanentListeners() {
    static std::vector<void (*)(const Event&)> listeners;
    return listeners;
}

template <class Event>
void CallAndLogErrors(auto&& callback, const Event& event) {
    try {
        callback(event);
    } catch (...) {
        LogUncaught("a listener to " + std::string(TypeName<Event>()));
    }
}

template <class Event>
class Channel {
public:
    Event reusedEvent{};

    ~Channel() {
        for (Listener<Event>* listener : _listeners)
            if (listener) listener->_channel = nullptr;
    }

    void Add(Listener<Event>& listener) {
        if (listener._channel) return;
        listener._channel = this;
        listener._component = dynamic_cast<const Referable*>(&listener);
        _listeners.push_back(&listener);
    }

    void Remove(Listener<Event>& listener) {
        listener._channel = nullptr;
        *std::find(_listeners.begin(), _listeners.end(), &listener) = nullptr;
        EraseRemoved();
    }

    void Post(const Event& event) {
        ++_activePosts;
        const size_t count = _listeners.size();  // listeners that are added meanwhile get the next event
        for (size_t i = 0; i < count; ++i) {
            Listener<Event>* listener = _listeners[i];
            if (!listener || listener->IsDestroyed()) continue;
            CallAndLogErrors([listener](const Event& posted) { listener->OnEvent(posted); }, event);
        }
        --_activePosts;
        EraseRemoved();
    }

private:
    // Post iterates over the list by index, so nothing may be erased while it runs.
    void EraseRemoved() {
        if (_activePosts == 0) std::erase(_listeners, nullptr);
    }

    std::vector<Listener<Event>*> _listeners;  // null where one was removed
    int _activePosts = 0;                      // more than 1 if a listener posts an event of the same type
};

template <class Event>
inline PerGameInstance<Channel<Event>> channel;

}  // namespace detail

template <class Event>
detail::Channel<Event>& Listener<Event>::Channel() {
    return *detail::channel<Event>;
}

template <class Event>
PermanentListener<Event>::PermanentListener(void (*callback)(const Event&)) {
    detail::PermanentListeners<Event>().push_back(callback);
}

template <class Event>
void Post(Event event) {
    for (const auto callback : detail::PermanentListeners<Event>()) detail::CallAndLogErrors(callback, event);
    detail::channel<Event>->Post(event);
}

template <class Event>
Event& ReusedEvent() {
    return detail::channel<Event>->reusedEvent;
}

}  // namespace Orvanta
