#include "films/FilmActor.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "animation/Animator.h"
#include "core/Clock.h"
#include "interfaces/Sounds.h"
#include "objects/GameObject.h"
#include "show/Line.h"
#include "show/Visual.h"

namespace Orvanta {

REGISTER_COMPONENT(FilmActor)

void FilmActor::OnEnabled() {
    _time = 0;
    _nextStepIndex = 0;
    SetVisible(false);
    OnUpdate();
}

void FilmActor::SetVisible(bool isVisible) const {
    if (Visual* visual = Object().Get<Visual>()) visual->SetEnabled(isVisible);
}

// Begins the steps whose time has come. Then moves the actor on its way from the current step to the next
// one.
void FilmActor::OnUpdate() {
    while (HasNextStep() && _time >= NextStep().At) BeginNextStep();
    _time += Time().Delta();
    const bool hasBegun = _nextStepIndex > 0;
    if (!hasBegun) return;
    const float progress = ProgressToNextStep();
    const bool isMoving = MoveTo(PositionAt(progress));
    if (!Object().Get<Animator>()) return;
    Animate(isMoving, JumpHeightAt(progress));
    const bool isOnTheWay = HasNextStep();  // the last step is the end of the way, where no rope is shown
    UpdateRope(isOnTheWay ? CurrentStep().Hook.Get() : nullptr);
}

// Moves the actor and turns it in the direction of the movement. Returns false if it hasn't moved sideways.
bool FilmActor::MoveTo(Vector3 position) const {
    constexpr float minMovement = 0.001f;  // cells
    const float previousX = Object().LocalPosition().x;
    Object().SetLocalPosition(position);
    const float movementX = Object().LocalPosition().x - previousX;
    const bool isMoving = std::abs(movementX) > minMovement;
    if (isMoving) TurnTowards(movementX);
    return isMoving;
}

float FilmActor::ProgressToNextStep() const {
    if (!HasNextStep()) return 0;
    const float start = CurrentStep().At, end = NextStep().At;
    return std::min((_time - start) / (end - start), 1.f);
}

void FilmActor::BeginNextStep() {
    const bool isFirst = _nextStepIndex == 0;
    const FilmStep& step = NextStep();
    ++_nextStepIndex;
    if (isFirst) Object().SetLocalPosition(step.Place);
    SetVisible(!step.Leaves);
    if (Animator* body = Object().Get<Animator>(); body && !step.Does.empty()) body->SetTrigger(step.Does);
    if (step.Sound) Sounds->Play(step.Sound, SameClipPlayType::MultiPlay);
}

// Returns the height of the jump, which follows a parabola. Halfway, it reaches the step's Rise.
float FilmActor::JumpHeightAt(float progress) const {
    return 4 * CurrentStep().Rise * progress * (1 - progress);
}

Vector3 FilmActor::PositionAt(float progress) const {
    const FilmStep& from = CurrentStep();
    if (!HasNextStep()) return from.Place;
    const float easedProgress = Eased(from.Ease, progress);
    if (from.Hook) return SwingPositionAt(easedProgress);
    return Lerp(from.Place, NextStep().Place, easedProgress) + Vector3{0, JumpHeightAt(progress)};
}

// The actor swings in an arc around the hook. Angles are measured from straight below the hook.
Vector3 FilmActor::SwingPositionAt(float easedProgress) const {
    const Vector3 hook = CurrentStep().Hook->LocalPosition();
    const Vector3 start = CurrentStep().Place - hook;
    const Vector3 end = NextStep().Place - hook;
    const float startAngle = std::atan2(start.x, -start.y);
    const float endAngle = std::atan2(end.x, -end.y);
    const float angle = std::lerp(startAngle, endAngle, easedProgress);
    const float ropeLength = std::lerp(start.Length(), end.Length(), easedProgress);
    return hook + Vector3{std::sin(angle), -std::cos(angle)} * ropeLength;
}

// Turns the actor to the right if `directionX` is positive, otherwise to the left.
void FilmActor::TurnTowards(float directionX) const {
    if (!Object().Get<Visual>()) return;
    const bool facesRight = directionX > 0;
    const Vector3 scale = Object().LocalScale();
    const float width = std::abs(scale.x);
    Object().SetLocalScale({facesRight ? width : -width, scale.y, scale.z});
    if (Object().Get<Animator>())
        Object().SetLocalRotation(Quaternion::FromEuler({0, facesRight ? 90.f : 270.f, 0}));
}

// Sets the animator's parameters to the values that the movement of a runner would give them in a race.
void FilmActor::Animate(bool isMoving, float jumpHeight) const {
    const FilmStep& step = CurrentStep();
    const bool isGrounded = step.Rise == 0 && !step.Hook;
    Animator& body = *Object().Get<Animator>();
    body.Set("Grounded", isGrounded);
    body.Set("Running", isMoving && isGrounded);
    body.Set("Idle", !isMoving);
    constexpr float noShadow = -1;
    Object().Get<Visual>()->Set("ground", step.Hook ? noShadow : jumpHeight);
}

// Returns the direction of a rope from 0 to 1, as the animator expects it: 0 if the hook is above the actor,
// 0.25 if it is behind, and 0.75 if it is ahead.
static float NormalizedRopeAngle(Vector3 toHook, bool facesLeft) {
    constexpr float fullTurn = 2 * std::numbers::pi_v<float>;
    const float distanceBehind = facesLeft ? toHook.x : -toHook.x;
    const float turn = std::atan2(distanceBehind, toHook.y) / fullTurn;
    return turn < 0 ? turn + 1 : turn;
}

// Shows a rope from the actor to the hook, and turns the body so that it hangs on the rope. Removes the rope
// if `hook` is null.
void FilmActor::UpdateRope(const GameObject* hook) const {
    Animator& body = *Object().Get<Animator>();
    body.Set("HookedWire", hook != nullptr);
    Line* rope = Object().Get<Line>();
    if (rope) rope->Points.clear();
    if (!hook) return;
    constexpr Vector3 handOffset{0, 1.2f};
    const Vector3 hand = Object().Position() + handOffset;
    const bool facesLeft = Object().LocalScale().x < 0;
    body.Set("WireActionNormalAngle", NormalizedRopeAngle(hook->Position() - hand, facesLeft));
    if (rope) rope->Points = {hand, hook->Position()};
}

}  // namespace Orvanta
