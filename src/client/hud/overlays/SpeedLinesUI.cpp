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
        const Vector3 way = MainCamera().Position - std::exchange(_cameraPosition, MainCamera().Position);
        constexpr float falls = 0.6f;  // falling counts less, because every jump ends with it
        const float speed = std::hypot(way.x, falls * way.y) / float(frame.Seconds);

        constexpr float seen = 14.5f, full = 19,
                        cut = 150;  // cells per second; a faster movement is a cut to another place
        const float wanted = speed < cut ? std::clamp((speed - seen) / (full - seen), 0.f, 1.f) : 0;
        const float catchUp = wanted > _strength ? 14 : 4;
        _strength = std::lerp(_strength, wanted, 1 - std::exp(-catchUp * float(frame.Seconds)));
        constexpr float leastSeen = 0.02f;
        _lines.SetOpacity(_strength > leastSeen ? _strength : 0);
        if (wanted > 0) _lines.SetRotation(AngleOf(way.xy()));
    }

    Widget _lines;
    BIND(_lines)

    Vector3 _cameraPosition;
    float _strength = 0;
};
REGISTER_COMPONENT(SpeedLinesUI)

}  // namespace

}  // namespace Orvanta
