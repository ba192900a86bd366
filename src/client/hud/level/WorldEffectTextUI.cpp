#include "hud/level/WorldEffectTextUI.h"

#include "hud/level/OnScreen.h"

namespace Orvanta {

REGISTER_COMPONENT(WorldEffectTextUI)

void WorldEffectTextUI::OnCreated() {
    Self().When("Faded", [this] { Self().SetActive(false); });
}

void WorldEffectTextUI::Show(Vector3 worldPosition, std::string_view text, Color color, float duration) {
    _initialPosition = worldPosition;
    UpdateScreenPoint();
    _text.Set(text);
    // Lightens the colour, because pure red is hard to read on the dark outline.
    constexpr Color white;
    _text.SetColor(Lerp(color, white, 0.3f));
    Self().SetSetting("duration", duration * 1000);  // milliseconds
    Self().Play("Fade");
}

void WorldEffectTextUI::UpdateScreenPoint() const {
    Self().SetScreenPoint(OnScreen(_initialPosition).Point);
}

}  // namespace Orvanta
