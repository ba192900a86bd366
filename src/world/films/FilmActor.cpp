#include "films/FilmActor.h"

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
    _next = 0;
    SetVisible(false);
    OnUpdate();
}

void FilmActor::SetVisible(bool isVisible) const {
    if (Visual* visual = Object().Get<Visual>()) visual->SetEnabled(isVisible);
}

// Moves the actor between the last step that has begun and the next one.
void FilmActor::OnUpdate() {
    while (_next < _steps.size() && _time >= _steps[_next].At) BeginStep(_steps[_next++]);
    _time += Time().Delta();
    if (_next == 0) return;
    const FilmStep& from = _steps[_next - 1];
    const bool hasArrived = _next == _steps.size();
    const float progress = hasArrived ? 0 : (_time - from.At) / (_steps[_next].At - from.At);
    const float previousX = Object().LocalPosition().x;
    Object().SetLocalPosition(PositionAt(progress));
    const float distance = Object().LocalPosition().x - previousX;
    const bool isMoving = std::abs(distance) > 0.001f;
    if (isMoving) TurnTowards(distance);
    if (!Object().Get<Animator>()) return;
    Animate(isMoving, JumpHeightAt(progress));
    AttachRope(hasArrived ? nullptr : from.Hook.Get());
}

void FilmActor::BeginStep(const FilmStep& step) {
    if (&step == &_steps[0]) Object().SetLocalPosition(step.Place);
    SetVisible(!step.Leaves);
    if (Animator* body = Object().Get<Animator>(); body && !step.Does.empty()) body->SetTrigger(step.Does);
    if (step.Sound) Sounds->Play(step.Sound, SameClipPlayType::MultiPlay);
}

// A parabola that reaches the step's Rise halfway.
float FilmActor::JumpHeightAt(float progress) const {
    return 4 * _steps[_next - 1].Rise * progress * (1 - progress);
}

Vector3 FilmActor::PositionAt(float progress) const {
    const FilmStep& from = _steps[_next - 1];
    if (_next == _steps.size()) return from.Place;
    const float easedProgress = Eased(from.Ease, progress);
    const Vector3 to = _steps[_next].Place;
    if (!from.Hook) return Lerp(from.Place, to, easedProgress) + Vector3{0, JumpHeightAt(progress)};
    // The actor swings in an arc around the hook.
    const Vector3 hook = from.Hook->LocalPosition(), start = from.Place - hook, end = to - hook;
    const float angle = std::lerp(std::atan2(start.x, -start.y), std::atan2(end.x, -end.y), easedProgress);
    const float length = std::lerp(start.Length(), end.Length(), easedProgress);
    return hook + Vector3{std::sin(angle), -std::cos(angle)} * length;
}

void FilmActor::TurnTowards(float distance) const {
    Visual* visual = Object().Get<Visual>();
    if (!visual) return;
    const float heading = distance > 0 ? 1.f : -1.f;
    const Vector3 scale = Object().LocalScale();
    Object().SetLocalScale({heading * std::abs(scale.x), scale.y, scale.z});
    if (Object().Get<Animator>())
        Object().SetLocalRotation(Quaternion::FromEuler({0, heading > 0 ? 90.f : 270.f, 0}));
}

// Sets the animator's parameters as the movement of a runner would in a race.
void FilmActor::Animate(bool isMoving, float jumpHeight) const {
    const FilmStep& step = _steps[_next - 1];
    const bool isGrounded = step.Rise == 0 && !step.Hook;
    Animator& body = *Object().Get<Animator>();
    body.Set("Grounded", isGrounded);
    body.Set("Running", isMoving && isGrounded);
    body.Set("Idle", !isMoving);
    Object().Get<Visual>()->Set("ground", step.Hook ? -1 : jumpHeight);
}

// Shows a rope to the hook, and turns the body so that it hangs on the rope. Null removes the rope.
void FilmActor::AttachRope(const GameObject* hook) const {
    Animator& body = *Object().Get<Animator>();
    body.Set("HookedWire", hook != nullptr);
    Line* rope = Object().Get<Line>();
    if (rope) rope->Points.clear();
    if (!hook) return;
    const Vector3 hand = Object().Position() + Vector3{0, 1.2f}, toHook = hook->Position() - hand;
    const float angle =
        std::atan2(-toHook.x * Object().LocalScale().x, toHook.y) / (2 * std::numbers::pi_v<float>);
    body.Set("WireActionNormalAngle", angle < 0 ? angle + 1 : angle);
    if (rope) rope->Points = {hand, hook->Position()};
}

}  // namespace Orvanta
