#pragma once

#include <optional>

#include "core/Bounds.h"
#include "level/objects/PlatformObject.h"

namespace Orvanta {

// The base of objects that move or change by themselves, or after a runner has set them off. Most subclasses
// compute their state from the time alone. So the state needn't be sent, all peers have the same state, and a
// client's predicted runner finds the object where it is on the authority:
//
//     class Gate final : public ClockworkObject, public IFromInteractionSave<UserGateSave> {
//         void Reset() override { MoveTo(0); }
//         void Update(float time) override { MoveTo(std::sin(time)); }
//     };
class ClockworkObject : public PlatformObject {
public:
    // Puts the object into its initial state. Called on all peers when a round starts, when it ends, and when
    // a player who races alone starts over.
    virtual void Reset() = 0;
    // Called in each tick of a round while a runner is near the object, after the runners have moved. `time`
    // is in seconds since the round began.
    virtual void Update(float time) = 0;
    // Returns where the object is at this time. From this, LevelClock decides whether a runner is near.
    virtual Vector3 PositionAt(float time) const;
    // The bounds of the object's colliders, relative to its position.
    const Bounds& ColliderBounds() const { return _colliderBounds; }
    virtual void OnAttachedToRail(ClockworkObject& /*rail*/) {}  // the rail moves the object from now on

protected:
    void OnPlaced(LevelSpawner& level, Vector2Int cell) override;
    int Number() const { return _number; }  // identifies the object in its level on all peers
    void SetColliderBounds(const GameObject& object);

    // An action is something that an object does once after it was triggered. For example, a touched block
    // breaks and returns. LevelClock replicates the start time of the action.
    void StartAction() const;  // does nothing if the object is in action already
    void EndAction() const;
    std::optional<float> ActionTime() const;  // seconds since the action started; empty if there is none

    // Sets the model's property "objectState", which determines what the model shows. A new state restarts
    // the model's animations.
    void SetModelState(int state);

private:
    int _number = 0;  // given by LevelClock
    Bounds _colliderBounds;
    int _shownState = 0;
};

}  // namespace Orvanta
