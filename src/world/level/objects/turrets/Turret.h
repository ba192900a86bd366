#pragma once

#include "level/objects/PlatformObject.h"

namespace Orvanta {

// The base of objects that aim, warn or fire by themselves while the race runs. What they do is a sequence of
// steps. The authority starts each step, and all peers show it. The functions are called by the level's
// TurretManager:
//
//     class Bell final : public Turret, public IFromInteractionSave<UserBellSave> {
//         void Begin() override { _nextRing = TickTimer::FromSeconds(2); }
//         void Act() override { if (IsAuthority() && _nextRing.Expired()) Tell({.Is = Ringing}), Begin(); }
//         void OnStep() override { Object().GetInChildren<Animator>()->SetTrigger("Ring"); }
//     };
class Turret : public PlatformObject {
public:
    struct Step {
        int32_t Is = 0;         // a value of the subclass; 0 is at rest
        int32_t Since = 0;      // the tick in which the step began
        float Angle = 0;        // degrees, clockwise from above
        float RotateSpeed = 0;  // degrees a second
        float Reach = 0;        // cells
    };

    virtual void Begin() = 0;  // on the authority, when the race starts or starts over
    virtual void Act() = 0;    // on all peers, in each tick of the race

    const Step& Now() const { return _step; }
    void Take(const Step& step);

protected:
    virtual void OnStep() {}  // called when a step has begun; after the race, the step is "at rest"

    static bool IsAuthority();    // whether this peer is the authority
    void Tell(Step step);         // starts a step on all peers
    float SecondsOfStep() const;  // the age of the current step

    void OnPlaced(LevelSpawner& level, Vector2Int cell) override;

private:
    int _number = 0;  // identifies the turret in its level on all peers
    Step _step;
};

}  // namespace Orvanta
