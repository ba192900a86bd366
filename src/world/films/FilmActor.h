#pragma once

#include <string>
#include <vector>

#include "animation/Easing.h"
#include "core/Ref.h"
#include "core/Vector.h"
#include "objects/Component.h"

namespace Orvanta {

// A step of an actor's movement: the actor's position at one moment, and what the actor does until the next
// step.
struct FilmStep {
    float At = 0;  // seconds since the start of the shot
    Vector3 Place;
    std::string Does;      // a trigger of the actor's animator
    float Rise = 0;        // how high the actor jumps on the way to the next step, in cells
    Ref<GameObject> Hook;  // the object from which the actor swings on the way to the next step, or null
    Orvanta::Ease Ease = Orvanta::Ease::Linear;
    int Sound = 0;
    bool Leaves = false;  // hides the actor from now on
    TEMPLATE_FIELDS(At, Place, Does, Rise, Hook, Ease, Sound, Leaves)
};

// Each time that the shot begins, moves its object through a list of steps. The object faces the direction in
// which it moves, and is hidden until its first step. A runner also runs, jumps and swings as in a race.
class FilmActor final : public Component {
    void OnEnabled() override;
    void OnUpdate() override;

    void BeginNextStep();
    const FilmStep& CurrentStep() const { return _steps[_nextStepIndex - 1]; }  // the last that has begun
    bool HasNextStep() const { return _nextStepIndex < _steps.size(); }
    const FilmStep& NextStep() const { return _steps[_nextStepIndex]; }
    float ProgressToNextStep() const;  // from 0 to 1; 0 if there is no next step
    void SetVisible(bool isVisible) const;
    // `progress` is the result of ProgressToNextStep(), and `easedProgress` the same after the step's Ease
    // was applied.
    float JumpHeightAt(float progress) const;
    Vector3 PositionAt(float progress) const;
    Vector3 SwingPositionAt(float easedProgress) const;
    bool MoveTo(Vector3 position) const;
    void TurnTowards(float directionX) const;
    void Animate(bool isMoving, float jumpHeight) const;
    void UpdateRope(const GameObject* hook) const;

    std::vector<FilmStep> _steps;
    TEMPLATE_FIELDS(_steps)

    float _time = 0;            // seconds since the start of the shot
    size_t _nextStepIndex = 0;  // 0 while no step has begun
};

}  // namespace Orvanta
