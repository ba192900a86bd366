#pragma once

#include "level/objects/PlatformObject.h"

namespace Orvanta {

// The base of objects that aim, warn or fire by themselves while the race runs. What they do is a sequence of
// steps. The authority starts each step, and all peers show it. The functions are called by the level's
// TurretManager:
//
//     class Bell final : public Turret, public IFromInteractionSave<UserBellSave> {
//         void OnRaceStart() override { _nextRing = TickTimer::FromSeconds(2); }
//         void OnRaceTick() override {
//             if (IsAuthority() && _nextRing.Expired()) StartStep({.Status = Ringing}), OnRaceStart();
//         }
//         void OnStepStarted() override { Object().GetInChildren<Animator>()->SetTrigger("Ring"); }
//     };
class Turret : public PlatformObject {
public:
    static constexpr int32_t AtRest = 0;
    struct Step {
        int32_t Status = AtRest;  // AtRest or another value that the subclass defines
        int32_t StartTick = 0;    // the tick in which the step began
        float Angle = 0;          // degrees, clockwise; 0 points up
        float RotateSpeed = 0;    // degrees a second
        float Length = 0;         // of the line of sight, in cells
    };

    virtual void OnRaceStart() = 0;  // called on the authority, also when the race starts over
    virtual void OnRaceTick() = 0;   // called on all peers in each tick of the race

    const Step& CurrentStep() const { return _step; }
    void ApplyStep(const Step& step);  // starts a step on this peer only

protected:
    virtual void OnStepStarted() {}  // called on all peers; after the race, the step is "at rest"

    static bool IsAuthority();  // whether this peer is the authority
    void StartStep(Step step);  // called on the authority; starts a step on all peers
    float StepAge() const;      // seconds since the current step began

    void OnPlaced(LevelSpawner& level, Vector2Int cell) override;

private:
    int _number = 0;  // identifies the turret in its level on all peers
    Step _step;
};

}  // namespace Orvanta
