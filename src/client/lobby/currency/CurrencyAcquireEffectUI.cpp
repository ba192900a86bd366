#include "lobby/currency/CurrencyAcquireEffectUI.h"

#include "interfaces/Sounds.h"

namespace Orvanta {

REGISTER_COMPONENT(CurrencyAcquireEffectUI)

void CurrencyAcquireEffectUI::OnCreated() {
    Self().When("Landed", [this] {
        Sounds->Play(SoundName::Gain, SameClipPlayType::StopAndPlay);
        CallOnLanded();
    });
}

void CurrencyAcquireEffectUI::Fly(const Widget& startPivot, int amount, std::function<void()> onLanded) {
    CallOnLanded();  // ends the previous flight, if its icons are still on their way
    _onLanded = std::move(onLanded);
    if (!startPivot) return CallOnLanded();
    const Vector2 offset = Self().ToLocal(startPivot.Middle());
    Self().SetSetting("fromX", offset.x);
    Self().SetSetting("fromY", -offset.y);  // y points down in QML
    Self().SetSetting("amount", amount);
    Self().Play("Fly");
}

void CurrencyAcquireEffectUI::CallOnLanded() {
    const std::function<void()> onLanded = std::exchange(_onLanded, {});
    if (onLanded) onLanded();
}

}  // namespace Orvanta
