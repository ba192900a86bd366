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
        const Vector3 movement =
            MainCamera().Position - std::exchange(_cameraPosition, MainCamera().Position);
        constexpr float fallFactor = 0.6f;  // falling counts less, because every jump ends with it
        const float speed = std::hypot(movement.x, fallFactor * movement.y) / float(frame.Seconds);

        constexpr float minSpeed = 14.5f, fullSpeed = 19,
                        cutSpeed = 150;  // cells per second; a faster movement is a cut to another place
        const float targetStrength =
            speed < cutSpeed ? std::clamp((speed - minSpeed) / (fullSpeed - minSpeed), 0.f, 1.f) : 0;
        const float smoothing = targetStrength > _strength ? 14 : 4;
        _strength = std::lerp(_strength, targetStrength, 1 - std::exp(-smoothing * float(frame.Seconds)));
        constexpr float minOpacity = 0.02f;
        _lines.SetOpacity(_strength > minOpacity ? _strength : 0);
        if (targetStrength > 0) _lines.SetRotation(AngleOf(movement.xy()));
    }

    Widget _lines;
    BIND(_lines)

    Vector3 _cameraPosition;
    float _strength = 0;
};
REGISTER_COMPONENT(SpeedLinesUI)

}  // namespace

}  // namespace Orvanta
