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
    const Vector2 way = Self().ToLocal(startPivot.Middle());
    Self().SetSetting("fromX", way.x);
    Self().SetSetting("fromY", -way.y);
    Self().SetSetting("amount", amount);
    Self().Play("Fly");
}

void CurrencyAcquireEffectUI::Land() {
    const std::function<void()> then = std::exchange(_onLanded, {});
    if (then) then();
}

}  // namespace Orvanta
