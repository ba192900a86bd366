#pragma once

#include "lobby/room/scene/RoomObjectController.h"
#include "tasks/Routine.h"

namespace Orvanta {

// A runner at home. He wanders about, tries the furniture, and now and then looks who is watching him.
class RoomRunnerController final : public Component {
public:
    void Greet();  // whoever touches him

private:
    void OnEnabled() override;
    void OnUpdate() override;
    void OnDisabled() override;

    Routine Wander();
    void ChooseDestination();
    bool IsTaken(Vector3 place) const;  // by another runner

    void Stop();  // what he does, to begin something else
    Routine Stroll(Vector3 place);
    Routine Use(Ref<RoomSpot> spot);
    Routine LookAtUs(std::string gesture);

    Routine WalkTo(Vector3 place);
    Routine StepDown();  // from the furniture, if he is on some
    Routine Hop(Vector3 place);
    void SetRun(bool run);

    float _randomMovementDelay = 2, _randomMovementDelayModifier = 3;  // seconds
    float _randomDestinationModifier = 4;                              // cells to each side
    float _speed = 2.6f;                                               // cells a second
    float _furnitureChance = 0.4f, _lookChance = 0.4f;
    float _useSeconds = 7;  // and up to twice as long
    TEMPLATE_FIELDS(_randomMovementDelay, _randomMovementDelayModifier, _randomDestinationModifier, _speed,
        _furnitureChance, _lookChance, _useSeconds)

    Routine _activity;
    bool _isBusy = false;  // and doesn't think of going elsewhere
    Ref<RoomSpot> _spot;   // that nobody else can take
    Vector3 _destination;
    float _facing = 180, _yaw = 180;  // degrees, wanted and now; this is towards the viewer
};

}  // namespace Orvanta
