#pragma once

#include "lobby/room/scene/RoomObjectController.h"
#include "tasks/Routine.h"

namespace Orvanta {

// A runner in the player's room, who walks around, uses furniture and sometimes looks at the player.
class RoomRunnerController final : public Component {
public:
    void Greet();  // the reaction to a click

private:
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

    Routine Wander();
    void StartRandomActivity();
    std::optional<Vector3> RandomPointNearby() const;
    // Returns whether another runner is at the position, or on the way there.
    bool IsTaken(Vector3 position) const;

    // Stops the current activity, so that another one can begin.
    void StopActivity();
    Routine Stroll(Vector3 destination);
    Routine UseFurniture(Ref<RoomSpot> spot);
    Routine FacePlayer(std::string gesture);

    Routine WalkTo(Vector3 destination);
    Routine StepDownToFloor();
    Routine JumpTo(Vector3 destination);
    void PlayRunAnimation();
    void PlayIdleAnimation();

    float _randomMovementDelay = 2, _randomMovementDelayModifier = 3;  // seconds
    float _randomDestinationModifier = 4;                              // cells to each side
    float _speed = 2.6f;                                               // cells per second
    float _furnitureChance = 0.4f;  // the probability that a runner looks for free furniture
    float _lookChance = 0.4f;       // the probability that the runner greets the player after a walk
    float _useSeconds = 7;          // the minimum time on furniture; the maximum is twice as long
    TEMPLATE_FIELDS(_randomMovementDelay, _randomMovementDelayModifier, _randomDestinationModifier, _speed,
        _furnitureChance, _lookChance, _useSeconds)

    Routine _activity;
    bool _canChangeActivity = true;  // while this isn't set, Wander starts no other activity
    Ref<RoomSpot> _reservedSpot;     // the furniture that is reserved for this runner
    Vector3 _destination;
    // The runner's current direction in degrees, and the direction to which the runner is turning. At 180,
    // the runner faces the viewer.
    float _yaw = 180, _targetYaw = 180;
};

}  // namespace Orvanta
