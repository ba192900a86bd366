#pragma once

#include "core/Color.h"
#include "screens/Screen.h"

namespace Orvanta {

// A word or a number that pops up in the level and fades.
class WorldEffectTextUI final : public View {
public:
    void Show(Vector3 worldPosition, std::string_view text, Color color, float duration);
    void Follow() const;  // stays at the place in the level while the camera moves
    Vector3 Place() const { return _initialPosition; }
    std::string Words() const { return _text.Get(); }

private:
    void OnCreated() override;

    Text _text;
    BIND(_text)
    Vector3 _initialPosition;
};

}  // namespace Orvanta
