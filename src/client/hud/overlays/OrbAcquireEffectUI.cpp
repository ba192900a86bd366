#include "hud/overlays/OrbAcquireEffectUI.h"

#include <cmath>
#include <numbers>

#include "core/Clock.h"

namespace Orvanta {

REGISTER_COMPONENT(OrbAcquireEffectUI)

// Returns the control point of a Bézier curve that lies above the straight line between two points.
static Vector2 ControlPointAbove(Vector2 from, Vector2 to) {
    constexpr float angle = 52 * std::numbers::pi_v<float> / 180;
    const Vector2 half = (from - to) * 0.5f;
    const Vector2 middle = to + half;
    const bool fliesRight = half.x < 0;
    const float upwards = fliesRight ? -angle : angle;
    const Vector2 halfTurnedUp{half.x * std::cos(upwards) - half.y * std::sin(upwards),
        half.x * std::sin(upwards) + half.y * std::cos(upwards)};
    return middle + halfTurnedUp;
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
    const Vector2 onFirstLine = Lerp(_start, _control, progress);
    const Vector2 onSecondLine = Lerp(_control, _end, progress);
    Self().SetScreenPoint(Lerp(onFirstLine, onSecondLine, progress));
}

}  // namespace Orvanta
