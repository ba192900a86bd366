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
    void ChooseDestination();
    bool IsTaken(Vector3 place) const;  // another runner is there, or on the way there

    // Cancels the current activity, so that another one can begin.
    void Stop();
    Routine Stroll(Vector3 place);
    Routine Use(Ref<RoomSpot> spot);
    Routine FacePlayer(std::string gesture);

    Routine WalkTo(Vector3 place);
    // Leaves the furniture, if the runner is on some.
    Routine StepDown();
    Routine Hop(Vector3 place);
    void SetRun(bool run);

    float _randomMovementDelay = 2, _randomMovementDelayModifier = 3;  // seconds
    float _randomDestinationModifier = 4;                              // cells to each side
    float _speed = 2.6f;                                               // cells per second
    float _furnitureChance = 0.4f, _lookChance = 0.4f;
    float _useSeconds = 7;  // the minimum; the maximum is twice as long
    TEMPLATE_FIELDS(_randomMovementDelay, _randomMovementDelayModifier, _randomDestinationModifier, _speed,
        _furnitureChance, _lookChance, _useSeconds)

    Routine _activity;
    bool _isBusy = false;  // while this is set, Wander chooses no new destination
    Ref<RoomSpot> _spot;   // the furniture that is reserved for this runner
    Vector3 _destination;
    // The wanted and the current direction, in degrees. At 180 the runner faces the viewer.
    float _facing = 180, _yaw = 180;
};

}  // namespace Orvanta
