#include "hud/overlays/OrbAcquireEffectUI.h"

#include <cmath>
#include <numbers>

#include "animation/Easing.h"
#include "core/Clock.h"

namespace Orvanta {

REGISTER_COMPONENT(OrbAcquireEffectUI)

// In an arc that leaves the straight way upwards.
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
    Self().SetScreenPoint(from);
}

void OrbAcquireEffectUI::OnUpdate() {
    _elapsed += Time().Delta();
    if (_elapsed >= _duration) return Object().Destroy();
    const float t = Eased(Ease::OutQuad, _elapsed / _duration);
    Self().SetScreenPoint(Lerp(Lerp(_start, _control, t), Lerp(_control, _end, t), t));
}

}  // namespace Orvanta
