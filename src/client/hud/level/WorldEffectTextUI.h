#pragma once

#include "core/Color.h"
#include "screens/Screen.h"

namespace Orvanta {

// A word or a number that pops up in the level and fades.
class WorldEffectTextUI final : public View {
public:
    void Show(Vector3 worldPosition, std::string_view text, Color color, float duration);
    // Moves the text to where the camera now shows its WorldPosition. Without this call, the text keeps its
    // place on the screen when the camera moves.
    void UpdateScreenPoint() const;
    Vector3 WorldPosition() const { return _initialPosition; }
    std::string ShownText() const { return _text.Get(); }

private:
    void OnCreated() override;

    Text _text;
    BIND(_text)
    Vector3 _initialPosition;
};

}  // namespace Orvanta
