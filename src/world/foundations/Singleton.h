#pragma once

#include <memory>

#include "core/GameInstance.h"

namespace Orvanta {

// The one instance of a manager that is no component: made when it is first asked for, there until the game
// ends.
//
//     class DeckManager final : public Singleton<DeckManager> { ... };
//     DeckManager::Instance().Clear();
template <class T>
class Singleton {
public:
    Singleton(const Singleton&) = delete;
    Singleton& operator=(const Singleton&) = delete;

    // These two never make it.
    static bool HasInstance() { return Current(); }
    static T* Current() { return _instance->get(); }

    static T& Instance() {
        if (!HasInstance()) {
            *_instance = std::make_unique<T>();
            Current()->InitializeSingleton();
        }
        return *Current();
    }

    // Once, when the instance can already be reached.
    virtual void InitializeSingleton() {}

protected:
    Singleton() = default;
    virtual ~Singleton() = default;

private:
    static inline const PerGame<std::unique_ptr<T>> _instance;
};

}  // namespace Orvanta
