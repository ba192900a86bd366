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
    _age = 0;
    _next = 0;
    Appear(false);
    OnUpdate();
}

void FilmActor::Appear(bool isThere) const {
    if (Visual* visual = Object().Get<Visual>()) visual->SetEnabled(isThere);
}

void FilmActor::OnUpdate() {
    while (_next < _steps.size() && _age >= _steps[_next].At) Begin(_steps[_next++]);
    _age += Time().Delta();
    if (_next == 0) return;
    const FilmStep& from = _steps[_next - 1];
    const bool hasArrived = _next == _steps.size();
    const float share = hasArrived ? 0 : (_age - from.At) / (_steps[_next].At - from.At);
    const float before = Object().LocalPosition().x;
    Object().SetLocalPosition(PlaceAt(share));
    const float way = Object().LocalPosition().x - before;
    const bool isMoving = std::abs(way) > 0.001f;
    if (isMoving) Turn(way);
    if (!Object().Get<Animator>()) return;
    Run(isMoving, 4 * from.Rise * share * (1 - share));
    HangOn(hasArrived ? nullptr : from.Hook.Get());
}

void FilmActor::Begin(const FilmStep& step) {
    if (&step == &_steps[0]) Object().SetLocalPosition(step.Place);
    Appear(!step.Leaves);
    if (Animator* body = Object().Get<Animator>(); body && !step.Does.empty()) body->SetTrigger(step.Does);
    if (step.Sound) Sounds->Play(step.Sound, SameClipPlayType::MultiPlay);
}

Vector3 FilmActor::PlaceAt(float share) const {
    const FilmStep& from = _steps[_next - 1];
    if (_next == _steps.size()) return from.Place;
    const float done = Eased(from.Ease, share);
    const Vector3 to = _steps[_next].Place;
    if (!from.Hook) return Lerp(from.Place, to, done) + Vector3{0, 4 * from.Rise * share * (1 - share)};
    // Swings in an arc around the hook.
    const Vector3 hook = from.Hook->LocalPosition(), start = from.Place - hook, end = to - hook;
    const float angle = std::lerp(std::atan2(start.x, -start.y), std::atan2(end.x, -end.y), done);
    const float length = std::lerp(start.Length(), end.Length(), done);
    return hook + Vector3{std::sin(angle), -std::cos(angle)} * length;
}

void FilmActor::Turn(float way) const {
    Visual* visual = Object().Get<Visual>();
    if (!visual) return;
    const float heading = way > 0 ? 1.f : -1.f;
    const Vector3 scale = Object().LocalScale();
    Object().SetLocalScale({heading * std::abs(scale.x), scale.y, scale.z});
    if (Object().Get<Animator>())
        Object().SetLocalRotation(Quaternion::FromEuler({0, heading > 0 ? 90.f : 270.f, 0}));
}

// Sets the animator's parameters as the movement of a runner would in a race.
void FilmActor::Run(bool isMoving, float above) const {
    const FilmStep& now = _steps[_next - 1];
    const bool isGrounded = now.Rise == 0 && !now.Hook;
    Animator& body = *Object().Get<Animator>();
    body.Set("Grounded", isGrounded);
    body.Set("Running", isMoving && isGrounded);
    body.Set("Idle", !isMoving);
    Object().Get<Visual>()->Set("ground", now.Hook ? -1 : above);
}

// Shows a rope to the hook, and turns the body so that it hangs on the rope. Null removes the rope.
void FilmActor::HangOn(const GameObject* hook) const {
    Animator& body = *Object().Get<Animator>();
    body.Set("HookedWire", hook != nullptr);
    Line* rope = Object().Get<Line>();
    if (rope) rope->Points.clear();
    if (!hook) return;
    const Vector3 hand = Object().Position() + Vector3{0, 1.2f}, way = hook->Position() - hand;
    const float angle = std::atan2(-way.x * Object().LocalScale().x, way.y) / (2 * std::numbers::pi_v<float>);
    body.Set("WireActionNormalAngle", angle < 0 ? angle + 1 : angle);
    if (rope) rope->Points = {hand, hook->Position()};
}

}  // namespace Orvanta
