#pragma once

#include <cstddef>
#include <memory>
#include <vector>

namespace Orvanta {

// The globals of one running game: managers, the local player's runner, the event bus, the clocks. Code uses
// the globals of the current instance, so that several games can run in one process, such as a host and two
// clients in a test.
class GameInstance {
public:
    GameInstance() = default;
    ~GameInstance();
    GameInstance(const GameInstance&) = delete;
    GameInstance& operator=(const GameInstance&) = delete;

    static GameInstance& Current() {
        if (!_current) [[unlikely]]
            FailWithoutInstance();
        return *_current;
    }
    static bool HasCurrent() { return _current; }

    // Makes an instance the current one of this thread until the scope ends.
    class Scope {
    public:
        explicit Scope(GameInstance& instance);
        ~Scope();
        Scope(const Scope&) = delete;
        Scope& operator=(const Scope&) = delete;

    private:
        GameInstance* _previous;
    };

private:
    template <class T>
    friend class PerGameInstance;

    struct Global {
        virtual ~Global() = default;
    };
    // Returns the global with this index. Calls `make` if this instance doesn't have the global yet.
    Global& GetOrMake(size_t index, Global* (*make)()) {
        if (index < _globals.size() && _globals[index]) [[likely]]
            return *_globals[index];
        return Make(index, make);
    }
    Global& Make(size_t index, Global* (*make)());
    static size_t NewIndex();
    [[noreturn]] static void FailWithoutInstance();

    static inline constinit thread_local GameInstance* _current = nullptr;
    std::vector<std::unique_ptr<Global>> _globals;
    std::vector<size_t> _creationOrder;  // of the globals, as indices. They are destroyed in reverse order.
};

// A global variable of which each game instance has its own value, made on first use:
//     static inline PerGameInstance<Ref<OVHeroController>> Local;
template <class T>
class PerGameInstance {
public:
    PerGameInstance() = default;
    PerGameInstance(const PerGameInstance&) = delete;
    PerGameInstance& operator=(const PerGameInstance&) = delete;

    T& operator*() const {
        return static_cast<Holder&>(GameInstance::Current().GetOrMake(_index, &Make)).value;
    }
    T* operator->() const { return &**this; }

private:
    struct Holder final : GameInstance::Global {
        T value{};
    };
    static GameInstance::Global* Make() { return new Holder; }

    size_t _index = GameInstance::NewIndex();
};

}  // namespace Orvanta
