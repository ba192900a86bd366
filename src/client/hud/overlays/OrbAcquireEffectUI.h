#pragma once

#include "animation/Easing.h"
#include "match/hud/WorldEffectTextUIEvent.h"
#include "screens/Screen.h"

namespace Orvanta {

// A picture that flies from a collected orb or coin to the part of the screen that shows its effect.
class OrbAcquireEffectUI final : public View {
public:
    void Show(OrbAcquireEffectUIEvent::E type, Vector2 from, Vector2 to, float duration);

private:
    void OnUpdate() override;

    Widget _life, _mana, _coin;
    BIND(_life, _mana, _coin)
    Vector2 _start, _control, _end;  // of the quadratic Bézier curve along which the picture flies
    Ease _ease = Ease::Linear;
    float _duration = 0, _elapsed = 0;
};

}  // namespace Orvanta
