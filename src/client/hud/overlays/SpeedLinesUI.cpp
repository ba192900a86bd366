#include <algorithm>
#include <cmath>
#include <utility>

#include "app/GameWindow.h"
#include "core/Angle.h"
#include "events/EventBus.h"
#include "presentation/IBaseUI.h"
#include "view/CameraRig.h"

namespace Orvanta {

namespace {

// Draws streaks at the edges of the screen while the camera moves faster than runners normally run.
class SpeedLinesUI final : public IBaseUI, Listener<FrameEndedEvent> {
    bool IsAlwaysThere() const override { return true; }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }

    void OnEvent(const FrameEndedEvent& frame) override {
        if (frame.Seconds <= 0) return;
        const Vector3 movement = MainCamera().Position - _cameraPosition;
        _cameraPosition = MainCamera().Position;
        const float targetStrength = StrengthAtSpeed(SpeedOf(movement, float(frame.Seconds)));
        const float smoothing = targetStrength > _strength ? 14 : 4;  // appears faster than it disappears
        _strength = std::lerp(_strength, targetStrength, 1 - std::exp(-smoothing * float(frame.Seconds)));
        constexpr float minOpacity = 0.02f;
        _lines.SetOpacity(_strength > minOpacity ? _strength : 0);
        if (targetStrength > 0) _lines.SetRotation(AngleOf(movement.xy()));
    }

    static float SpeedOf(Vector3 movement, float seconds) {
        constexpr float fallFactor = 0.6f;  // falling counts less, because every jump ends with it
        return std::hypot(movement.x, fallFactor * movement.y) / seconds;
    }

    static float StrengthAtSpeed(float speed) {
        constexpr float minSpeed = 14.5f, fullSpeed = 19;  // cells per second
        constexpr float cutSpeed = 150;  // a faster movement is a cut to another part of the level
        if (speed >= cutSpeed) return 0;
        return std::clamp((speed - minSpeed) / (fullSpeed - minSpeed), 0.f, 1.f);
    }

    Widget _lines;
    BIND(_lines)

    Vector3 _cameraPosition;
    float _strength = 0;
};
REGISTER_COMPONENT(SpeedLinesUI)

}  // namespace

}  // namespace Orvanta
