#include "controls/InputSystem.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Shows a spark wherever the player presses the screen, even if there is nothing to press.
class ScreenTouchEffectUI final : public IBaseUI {
    bool IsOverlay() const override { return true; }
    bool IsAlwaysThere() const override { return true; }

    void OnUpdate() override {
        const std::optional<Vector2> pressedPoint = FindNewPress();
        if (!pressedPoint) return;
        _uiParticlePivot.SetScreenPoint(*pressedPoint);
        Self().Play("UiParticle");
    }
    // Returns the screen point that the player has begun to press in this frame, with the first finger or the
    // mouse.
    static std::optional<Vector2> FindNewPress() {
        const InputSystem& input = PlayerInput();
        if (!input.Touches().empty()) {
            const Touch& firstTouch = input.Touches().front();
            if (firstTouch.CurrentPhase != Touch::Phase::Began) return {};
            return firstTouch.Position;
        }
        if (!input.WasPressed("<Mouse>/leftButton")) return {};
        return input.Value("<Mouse>/position");
    }

    Widget _uiParticlePivot;
    BIND(_uiParticlePivot)
};
REGISTER_COMPONENT(ScreenTouchEffectUI)

}  // namespace Orvanta
