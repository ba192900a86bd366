#pragma once

#include <optional>

#include "core/Bounds.h"
#include "level/objects/PlatformObject.h"

namespace Orvanta {

// The base of objects that move or change by themselves, or after a runner has set them off. Most subclasses
// compute their state from the time alone. So the state needn't be sent, all peers see the same, and a
// client's predicted runner meets the object where the authority has it:
//
//     class Gate final : public ClockworkObject, public IFromInteractionSave<UserGateSave> {
//         void Rest() override { MoveTo(0); }
//         void Work(float time) override { MoveTo(std::sin(time)); }
//     };
class ClockworkObject : public PlatformObject {
public:
    // Puts the object into its initial state. Called on all peers when a round starts and ends, and when a
    // player who races alone starts over.
    virtual void Rest() = 0;
    // Called in each tick of a race in which a runner is near, after the runners have moved. The time is in
    // seconds since the round began.
    virtual void Work(float time) = 0;
    // Returns the object's position at that time, by which LevelClock decides whether a runner is near.
    virtual Vector3 PlaceAt(float time) const;
    const Bounds& Reach() const { return _reach; }  // the bounds of its colliders, relative to its position
    virtual void HangOnRail() {}                    // called when a rail begins to move the object

protected:
    void OnPlaced(LevelSpawner& level, Vector2Int cell) override;
    int Number() const { return _number; }    // identifies the object in its level on all peers
    void SetReach(const GameObject& object);  // to the bounds of that object's colliders

    std::optional<float> SinceSetOff() const;  // in seconds; empty if it isn't set off
    void SetOff() const;                       // has no effect if it is set off already
    void CallOff() const;

    // Sets the property "mood" of the model, which shows what the object does. A new mood restarts the
    // model's animations.
    void Look(int mood);

private:
    int _number = 0;
    Bounds _reach;
    int _mood = 0;
};

}  // namespace Orvanta
