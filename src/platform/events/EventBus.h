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

// Receives all events of one type from StartListening until StopListening or its destruction.
template <class Event>
class Listener {
public:
    Listener() = default;
    Listener(const Listener&) = delete;
    Listener& operator=(const Listener&) = delete;

    virtual void OnEvent(const Event& event) = 0;

    void StartListening() { Channel().Join(*this); }
    void StopListening() {
        if (_channel) _channel->Leave(*this);
    }

protected:
    ~Listener() { StopListening(); }

private:
    friend class detail::Channel<Event>;
    static detail::Channel<Event>& Channel();

    detail::Channel<Event>* _channel = nullptr;
    const Referable* _life = nullptr;  // this, if it is a component: a destroyed one gets no events
};

// Receives events of several types, with an OnEvent for each.
template <class... Events>
class Listeners : public Listener<Events>... {
public:
    void StartListening() { (Listener<Events>::StartListening(), ...); }
    void StopListening() { (Listener<Events>::StopListening(), ...); }
};

// A listener for code outside of objects, declared as a static. It receives the events of one type in all
// game instances, before all other listeners.
//
//     const StandingListener<SignOutEvent> forgetMails([](const SignOutEvent&) { seenMails->clear(); });
template <class Event>
class StandingListener {
public:
    explicit StandingListener(void (*hear)(const Event&));
};

// Calls the current listeners in order of registration before it returns. Exceptions of listeners are logged.
template <class Event>
void Post(Event event);

// Returns an event object that is reused for each post of its type. Fields that aren't set again keep their
// values from the previous post.
template <class Event>
Event& Reused();

// ---------------------------------------------------------------------------------------------------

namespace detail {

template <class Event>
std::vector<void (*)(const Event&)>& StandingListeners() {
    static std::vector<void (*)(const Event&)> listeners;
    return listeners;
}

template <class Event>
void Deliver(const Event& event, auto&& hear) {
    try {
        hear(event);
    } catch (...) {
        LogUncaught("a listener to " + std::string(TypeName<Event>()));
    }
}

template <class Event>
class Channel {
public:
    Event reused{};

    ~Channel() {
        for (Listener<Event>* listener : _listeners)
            if (listener) listener->_channel = nullptr;
    }

    void Join(Listener<Event>& listener) {
        if (listener._channel) return;
        listener._channel = this;
        listener._life = dynamic_cast<const Referable*>(&listener);
        _listeners.push_back(&listener);
    }

    void Leave(Listener<Event>& listener) {
        listener._channel = nullptr;
        *std::find(_listeners.begin(), _listeners.end(), &listener) = nullptr;
        if (_posting == 0) Tidy();
    }

    void Post(const Event& event) {
        ++_posting;
        const size_t present = _listeners.size();  // listeners that are added meanwhile get the next event
        for (size_t i = 0; i < present; ++i) {
            Listener<Event>* listener = _listeners[i];
            if (!listener || (listener->_life && !listener->_life->Alive())) continue;
            Deliver(event, [listener](const Event& told) { listener->OnEvent(told); });
        }
        if (--_posting == 0) Tidy();
    }

private:
    void Tidy() { std::erase(_listeners, nullptr); }

    std::vector<Listener<Event>*> _listeners;
    int _posting = 0;
};

template <class Event>
inline const PerGame<Channel<Event>> channel;

}  // namespace detail

template <class Event>
detail::Channel<Event>& Listener<Event>::Channel() {
    return *detail::channel<Event>;
}

template <class Event>
StandingListener<Event>::StandingListener(void (*hear)(const Event&)) {
    detail::StandingListeners<Event>().push_back(hear);
}

template <class Event>
void Post(Event event) {
    for (const auto hear : detail::StandingListeners<Event>()) detail::Deliver(event, hear);
    detail::channel<Event>->Post(event);
}

template <class Event>
Event& Reused() {
    return detail::channel<Event>->reused;
}

}  // namespace Orvanta
