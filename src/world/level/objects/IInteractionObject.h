#pragma once

#include "core/Vector.h"

// The interfaces through which the level spawner sets up the objects of a map:
//
//     class Bell final : public Component,
//                        public IInteractionObject,
//                        public IFromInteractionSave<UserBellSave> {
//         void SetUserData(const UserBellSave& save) override { _volume = save.Volume; }
//         void OnPlaced(LevelSpawner&, Vector2Int cell) override { _cell = cell; }
//     };

namespace Orvanta {

class GameObject;
class LevelSpawner;
class NetworkRunner;

class IInteractionObject {
public:
    virtual ~IInteractionObject() = default;
    virtual void SetRunner(NetworkRunner* /*runner*/) {}  // null outside of a session
    // Called when the object has its position and its data, for example to register it with a manager.
    // Objects of one kind are placed in the order of the map, which is the same on all peers.
    virtual void OnPlaced(LevelSpawner& /*level*/, Vector2Int /*cell*/) {}
    // Called after all objects are placed, for each connection that the map has from this object to another.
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
    virtual Vector2Int Grid() const { return {1, 1}; }  // the size in cells
};

}  // namespace Orvanta::Core
