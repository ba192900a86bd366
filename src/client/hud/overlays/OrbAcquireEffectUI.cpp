#include "hud/overlays/OrbAcquireEffectUI.h"

#include <cmath>
#include <numbers>

#include "core/Clock.h"

namespace Orvanta {

REGISTER_COMPONENT(OrbAcquireEffectUI)

// The picture flies along a quadratic Bézier curve above the straight line.
void OrbAcquireEffectUI::Show(OrbAcquireEffectUIEvent::E gift, Vector2 from, Vector2 to, float duration) {
    using enum OrbAcquireEffectUIEvent::E;
    _mana.SetActive(gift == SkillGaugeRecovered);
    _life.SetActive(gift == LifeGaugeRecovered);
    _coin.SetActive(gift == SuperCoinFound);

    constexpr float angle = 52 * std::numbers::pi_v<float> / 180;
    const Vector2 half = (from - to) * 0.5f;
    const float side = half.x < 0 ? -angle : angle;
    const Vector2 turned{
        half.x * std::cos(side) - half.y * std::sin(side), half.x * std::sin(side) + half.y * std::cos(side)};
    _start = from;
    _end = to;
    _control = to + half + turned;
    _duration = duration;
    _ease = gift == SuperCoinFound ? Ease::InOutQuad : Ease::OutQuad;
    Self().SetScreenPoint(from);
}

void OrbAcquireEffectUI::OnUpdate() {
    constexpr float arrival = 0.3f;  // seconds for which the picture bursts at the end
    const bool wasFlying = _elapsed < _duration;
    _elapsed += Time().Delta();
    if (_elapsed >= _duration + arrival) return Object().Destroy();
    if (wasFlying && _elapsed >= _duration) Self().Play("Arrive");
    const float t = Eased(_ease, _elapsed / _duration);
    Self().SetScreenPoint(Lerp(Lerp(_start, _control, t), Lerp(_control, _end, t), t));
}

}  // namespace Orvanta
