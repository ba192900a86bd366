#pragma once

#include <optional>

#include "core/GameInstance.h"
#include "match/zone/DeadZoneEvent.h"
#include "network/NetworkBehaviour.h"

namespace Orvanta {

class OVHeroController;

// A safe rectangle around the runners of a battle run, which shrinks after a while. Runners outside of it
// lose health, except for the leader. Its size is measured in screen points at the default camera distance,
// so it doesn't depend on the size of the window.
class DeadZoneController final : public NetworkBehaviour, Listener<DeadZoneEvent> {
public:
    static inline const PerGame<Ref<DeadZoneController>> Instance;  // null in scenes without a dead zone

    bool IsDangerous() const { return IsOn; }
    Vector2 Size() const;          // in screen points
    float ShrinkProgress() const;  // from 0 at its full size to 1 at its minimum size
    Vector3 Center() const;        // the middle of the runners, moved so that the leader is inside
    Vector2 SafeDistance() const;  // from Center(), in cells; runners who are farther away lose health
    std::optional<float> SecondsOfShrinking() const;  // negative before it shrinks; empty if it won't
    bool IsOutside(const OVHeroController& runner) const;

    void OnDeadEffect(const GameObject& runner);  // called when a runner has died

private:
    void OnCreated() override { *Instance = this; }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const DeadZoneEvent& event) override;
    void Tick() override;
    int TickOrder() const override { return 20; }  // after the runners have been ranked
    void Start(float secondsUntilShrinking);

    Replicated<bool> IsOn{this, "IsOn"};
    Replicated<int> DeadZoneStartTick{this, "DeadZoneStartTick"};  // when it starts to shrink; 0 if it won't

    bool _isAllowed = true;     // in this level
    bool _isShrinking = false;  // shrinks, and this peer has played the sound for it
};

}  // namespace Orvanta
