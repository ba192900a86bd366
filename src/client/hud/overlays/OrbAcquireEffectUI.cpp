#include "hud/overlays/OrbAcquireEffectUI.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "core/Clock.h"

namespace Orvanta {

REGISTER_COMPONENT(OrbAcquireEffectUI)

// Rotates a vector counterclockwise. The angle is in radians.
static Vector2 Rotated(Vector2 vector, float angle) {
    const float cosine = std::cos(angle), sine = std::sin(angle);
    return {vector.x * cosine - vector.y * sine, vector.x * sine + vector.y * cosine};
}

// Returns the control point of a Bézier curve that rises above the straight line between two points. It is
// the start point, rotated upwards around the middle of the line.
static Vector2 ControlPointAbove(Vector2 from, Vector2 to) {
    constexpr float angle = 52 * std::numbers::pi_v<float> / 180;
    const Vector2 middleToStart = (from - to) * 0.5f;
    const Vector2 middle = to + middleToStart;
    const bool isStartOnLeft = middleToStart.x < 0;
    const float angleUpwards = isStartOnLeft ? -angle : angle;  // on the left, clockwise is upwards
    return middle + Rotated(middleToStart, angleUpwards);
}

void OrbAcquireEffectUI::Show(OrbAcquireEffectUIEvent::E type, Vector2 from, Vector2 to, float duration) {
    using enum OrbAcquireEffectUIEvent::E;
    _mana.SetActive(type == SkillGaugeRecovered);
    _life.SetActive(type == LifeGaugeRecovered);
    _coin.SetActive(type == SuperCoinFound);

    _start = from;
    _end = to;
    _control = ControlPointAbove(from, to);
    _duration = duration;
    _ease = type == SuperCoinFound ? Ease::InOutQuad : Ease::OutQuad;
    Self().SetScreenPoint(from);
}

void OrbAcquireEffectUI::OnUpdate() {
    constexpr float arrivalDuration = 0.3f;  // seconds for which the picture bursts at the end
    const bool wasFlying = _elapsed < _duration;
    _elapsed += Time().Delta();
    if (_elapsed >= _duration + arrivalDuration) return Object().Destroy();
    if (wasFlying && _elapsed >= _duration) Self().Play("Arrive");
    const float flownFraction = std::min(_elapsed / _duration, 1.f);
    const float progress = Eased(_ease, flownFraction);
    const Vector2 towardsControl = Lerp(_start, _control, progress);
    const Vector2 towardsEnd = Lerp(_control, _end, progress);
    const Vector2 onBezierCurve = Lerp(towardsControl, towardsEnd, progress);
    Self().SetScreenPoint(onBezierCurve);
}

}  // namespace Orvanta
