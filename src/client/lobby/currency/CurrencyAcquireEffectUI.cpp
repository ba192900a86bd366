#include "lobby/currency/CurrencyAcquireEffectUI.h"

#include "interfaces/Sounds.h"

namespace Orvanta {

REGISTER_COMPONENT(CurrencyAcquireEffectUI)

void CurrencyAcquireEffectUI::OnCreated() {
    Self().When("Landed", [this] {
        Sounds->Play(SoundName::Gain, SameClipPlayType::StopAndPlay);
        Land();
    });
}

void CurrencyAcquireEffectUI::Fly(const Widget& startPivot, int amount, std::function<void()> onLanded) {
    Land();  // the previous flight ends now
    _onLanded = std::move(onLanded);
    if (!startPivot) return Land();
    const Vector2 offset = Self().ToLocal(startPivot.Middle());
    Self().SetSetting("fromX", offset.x);
    Self().SetSetting("fromY", -offset.y);
    Self().SetSetting("amount", amount);
    Self().Play("Fly");
}

void CurrencyAcquireEffectUI::Land() {
    const std::function<void()> onLanded = std::exchange(_onLanded, {});
    if (onLanded) onLanded();
}

}  // namespace Orvanta
