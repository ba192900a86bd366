#include "films/FilmActor.h"

#include <cmath>
#include <numbers>

#include "animation/Animator.h"
#include "core/Clock.h"
#include "objects/GameObject.h"
#include "ports/Sounds.h"
#include "show/Line.h"
#include "show/Visual.h"

namespace Orvanta {

REGISTER_COMPONENT(FilmActor)

void FilmActor::OnEnabled() {
    _age = 0;
    _next = 0;
    const bool comesLater = !_steps.empty() && _steps[0].At > 0;
    if (Visual* visual = Object().Get<Visual>(); visual && comesLater) visual->SetEnabled(false);
    OnUpdate();
}

void FilmActor::OnUpdate() {
    while (_next < _steps.size() && _age >= _steps[_next].At) Begin(_next++);
    _age += Time().Delta();
    if (_next == 0) return;
    const FilmStep& from = _steps[_next - 1];
    const bool isThere = _next == _steps.size();
    const float share = isThere ? 0 : (_age - from.At) / (_steps[_next].At - from.At);
    const Vector3 before = Object().LocalPosition();
    Object().SetLocalPosition(PlaceAt(share));
    if (!Object().Get<Animator>()) return;
    Run(Object().LocalPosition() - before, 4 * from.Rise * share * (1 - share));
    HangOn(isThere ? nullptr : from.Hook.Get());
}

void FilmActor::Begin(size_t step) {
    const FilmStep& now = _steps[step];
    if (step == 0) {
        Object().SetLocalPosition(now.Place);
        if (Visual* visual = Object().Get<Visual>()) visual->SetEnabled(true);
    }
    if (Animator* body = Object().Get<Animator>(); body && !now.Does.empty()) body->SetTrigger(now.Does);
    if (now.Sound) Sounds->Play(now.Sound, SameClipPlayType::MultiPlay);
}

Vector3 FilmActor::PlaceAt(float share) const {
    const FilmStep& from = _steps[_next - 1];
    if (_next == _steps.size()) return from.Place;
    const float done = Eased(from.Ease, share);
    const Vector3 to = _steps[_next].Place;
    if (!from.Hook) return Lerp(from.Place, to, done) + Vector3{0, 4 * from.Rise * share * (1 - share)};
    // Round the hook, and below it.
    const Vector3 hook = from.Hook->LocalPosition(), start = from.Place - hook, end = to - hook;
    const float angle = std::lerp(std::atan2(start.x, -start.y), std::atan2(end.x, -end.y), done);
    const float length = std::lerp(start.Length(), end.Length(), done);
    return hook + Vector3{std::sin(angle), -std::cos(angle)} * length;
}

// What a runner's body does follows from how he moves.
void FilmActor::Run(Vector3 way, float above) const {
    const FilmStep& now = _steps[_next - 1];
    const bool isMoving = std::abs(way.x) > 0.001f, isGrounded = now.Rise == 0 && !now.Hook;
    if (isMoving) {
        const float heading = way.x > 0 ? 1.f : -1.f;
        Object().SetLocalRotation(Quaternion::FromEuler({0, heading > 0 ? 90.f : 270.f, 0}));
        Object().SetLocalScale({heading, 1, 1});
    }
    Animator& body = *Object().Get<Animator>();
    body.Set("Grounded", isGrounded);
    body.Set("Running", isMoving && isGrounded);
    body.Set("Idle", !isMoving);
    if (Visual* visual = Object().Get<Visual>()) visual->Set("ground", now.Hook ? -1 : above);
}

// His body hangs on the rope.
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
