#pragma once

#include <memory>

#include "core/GameInstance.h"

namespace Orvanta {

// The base class of managers that aren't components. Each game instance has one object of the class T, which
// is created on first use and destroyed with the game instance.
//
//     class DeckManager final : public Singleton<DeckManager> { ... };
//     DeckManager::Instance().Clear();
template <class T>
class Singleton {
public:
    Singleton(const Singleton&) = delete;
    Singleton& operator=(const Singleton&) = delete;

    // These two functions don't create the object.
    static bool HasInstance() { return Current(); }
    static T* Current() { return _instance->get(); }

    static T& Instance() {
        if (!HasInstance()) {
            *_instance = std::make_unique<T>();
            Current()->InitializeSingleton();
        }
        return *Current();
    }

    // Called once, after the object was created. An override can already use Instance().
    virtual void InitializeSingleton() {}

protected:
    Singleton() = default;
    virtual ~Singleton() = default;

private:
    static inline PerGameInstance<std::unique_ptr<T>> _instance;
};

}  // namespace Orvanta
