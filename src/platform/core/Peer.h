#pragma once

#include <cstddef>
#include <memory>
#include <vector>

namespace Orvanta {

// One running game. Everything that game code reaches without being handed it (managers, `Local`, the
// event bus, the clocks) hangs on the current peer, so a host and two clients can live in one process.
class Peer {
public:
    Peer() = default;
    ~Peer();
    Peer(const Peer&) = delete;
    Peer& operator=(const Peer&) = delete;

    static Peer& Current() {
        if (!_current) [[unlikely]]
            FailWithoutPeer();
        return *_current;
    }
    static bool HasCurrent() { return _current; }

    // Makes a peer current for a scope, on this thread.
    class Scope {
    public:
        explicit Scope(Peer& peer);
        ~Scope();
        Scope(const Scope&) = delete;
        Scope& operator=(const Scope&) = delete;

    private:
        Peer* _outer;
    };

private:
    template <class T>
    friend class PerPeer;

    struct Value {
        virtual ~Value() = default;
    };
    Value& At(size_t index, Value* (*make)()) {
        if (index < _values.size() && _values[index]) [[likely]]
            return *_values[index];
        return Make(index, make);
    }
    Value& Make(size_t index, Value* (*make)());  // takes over what is made
    static size_t NewIndex();
    [[noreturn]] static void FailWithoutPeer();

    static inline constinit thread_local Peer* _current = nullptr;
    std::vector<std::unique_ptr<Value>> _values;
    std::vector<size_t> _order;  // as made; torn down from the end
};

// A static that each peer has its own of, made on first use:
//     static inline PerPeer<Ref<OVHeroController>> Local;
template <class T>
class PerPeer {
public:
    T& operator*() const { return static_cast<Holder&>(Peer::Current().At(_index, &Make)).value; }
    T* operator->() const { return &**this; }

private:
    struct Holder final : Peer::Value {
        T value{};
    };
    static Peer::Value* Make() { return new Holder; }

    size_t _index = Peer::NewIndex();
};

}  // namespace Orvanta
