#pragma once

#include "core/Vector.h"

// What an object that maps can place offers to the level spawner:
//
//     class Bell final : public Component, public IInteractionObject, public IFromInteractionSave<UserBellSave> {
//         void SetUserData(const UserBellSave& save) override { _volume = save.Volume; }
//         void OnPlaced(LevelSpawner&, Vector2Int cell) override { BellManager::Instance->Register(cell, *this); }
//     };

namespace Orvanta {

class GameObject;
class LevelSpawner;
class NetworkRunner;

class IInteractionObject {
public:
    virtual ~IInteractionObject() = default;
    virtual void SetRunner(NetworkRunner* /*runner*/) {}  // none outside a session
    // It stands where the map wants it, and knows its data: time to join its manager. Objects of a kind come in the
    // order of the map, the same on all peers.
    virtual void OnPlaced(LevelSpawner& /*level*/, Vector2Int /*cell*/) {}
    // The map leads from here to another object. Everything is placed by then.
    virtual void ConnectTo(GameObject& /*end*/) {}
};

template <class Save>
class IFromInteractionSave {
public:
    virtual ~IFromInteractionSave() = default;
    virtual void SetUserData(const Save& save) = 0;
};

}  // namespace Orvanta

namespace Orvanta::Core {

class IGridObject {
public:
    virtual ~IGridObject() = default;
    virtual Vector2Int Grid() const { return {1, 1}; }  // how many cells it takes up
};

}  // namespace Orvanta::Core
