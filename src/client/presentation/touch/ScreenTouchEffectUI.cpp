#include "controls/InputSystem.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Shows a spark wherever the player presses the screen, even if there is nothing to press.
class ScreenTouchEffectUI final : public IBaseUI {
    bool IsOverlay() const override { return true; }
    bool IsAlwaysThere() const override { return true; }

    void OnUpdate() override {
        const std::optional<Vector2> pressed = FindNewPress();
        if (!pressed) return;
        _uiParticlePivot.SetScreenPoint(*pressed);
        Self().Play("UiParticle");
    }
    static std::optional<Vector2> FindNewPress() {
        constexpr Control mouse = "<Mouse>/leftButton", position = "<Mouse>/position";
        const InputSystem& input = PlayerInput();
        if (!input.Touches().empty()) {
            const Touch& first = input.Touches().front();
            return first.CurrentPhase == Touch::Phase::Began ? std::optional(first.Position) : std::nullopt;
        }
        return input.WasPressed(mouse) ? std::optional(input.Value(position)) : std::nullopt;
    }

    Widget _uiParticlePivot;
    BIND(_uiParticlePivot)
};
REGISTER_COMPONENT(ScreenTouchEffectUI)

}  // namespace Orvanta
