#pragma once

#include "level/objects/PlatformObject.h"

namespace Orvanta {

// A thing of a level that acts by itself while the race is on: it aims, warns, fires. The authority says when its next step
// begins, and everybody sees it. The level's TurretManager drives it:
//
//     class Bell final : public Turret, public IFromInteractionSave<UserBellSave> {
//         void Begin() override { _nextRing = TickTimer::FromSeconds(2); }
//         void Act() override { if (IsAuthority() && _nextRing.Expired()) Tell({.Is = Ringing}), Begin(); }
//         void OnStep() override { Object().GetInChildren<Animator>()->SetTrigger("Ring"); }
//     };
class Turret : public PlatformObject {
public:
    struct Step {
        int32_t Is = 0;         // what its kind calls it; 0 is at rest
        int32_t Since = 0;      // the tick in which it began
        float Angle = 0;        // degrees, clockwise from above
        float RotateSpeed = 0;  // degrees a second
        float Reach = 0;        // cells
    };

    virtual void Begin() = 0;  // on the authority: the race starts, or starts anew
    virtual void Act() = 0;    // on all peers, in each tick of the race

    const Step& Now() const { return _step; }
    void Take(const Step& step);

protected:
    virtual void OnStep() {}  // another one has begun; at rest when the race is over

    static bool IsAuthority();    // this peer is the authority
    void Tell(Step step);         // everybody: it begins now
    float SecondsOfStep() const;  // since it began

    void OnPlaced(LevelSpawner& level, Vector2Int cell) override;

private:
    int _number = 0;  // in its level
    Step _step;
};

}  // namespace Orvanta
