#include "hud/overlays/OrbAcquireEffectUI.h"

#include <cmath>
#include <numbers>

#include "core/Clock.h"

namespace Orvanta {

REGISTER_COMPONENT(OrbAcquireEffectUI)

// Returns the control point of a Bézier curve that lies above the straight line between two points. To find
// it, turns the first half of the line upwards around the middle of the line.
static Vector2 ControlPointAbove(Vector2 from, Vector2 to) {
    constexpr float angle = 52 * std::numbers::pi_v<float> / 180;
    const Vector2 middleToStart = (from - to) * 0.5f;
    const Vector2 middle = to + middleToStart;
    const bool fliesRight = middleToStart.x < 0;
    const float angleUpwards = fliesRight ? -angle : angle;
    const float cosine = std::cos(angleUpwards), sine = std::sin(angleUpwards);
    const Vector2 turnedUp{
        middleToStart.x * cosine - middleToStart.y * sine, middleToStart.x * sine + middleToStart.y * cosine};
    return middle + turnedUp;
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
    const float progress = Eased(_ease, _elapsed / _duration);
    const Vector2 towardsControl = Lerp(_start, _control, progress);
    const Vector2 towardsEnd = Lerp(_control, _end, progress);
    const Vector2 onBezierCurve = Lerp(towardsControl, towardsEnd, progress);
    Self().SetScreenPoint(onBezierCurve);
}

}  // namespace Orvanta
