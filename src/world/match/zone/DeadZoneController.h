#pragma once

#include <optional>

#include "core/GameInstance.h"
#include "match/zone/DeadZoneEvent.h"
#include "network/NetworkBehaviour.h"

namespace Orvanta {

class OVHeroController;

// The dead zone of a battle run. It surrounds a safe rectangle, which shrinks after a while. Runners outside
// of this rectangle lose health, except for the leader. The "size of the zone" is the size of the rectangle,
// in screen points at the default camera distance. So it doesn't depend on the size of the window.
class DeadZoneController final : public NetworkBehaviour, Listener<DeadZoneEvent> {
public:
    // Null in scenes without a dead zone.
    static inline PerGameInstance<Ref<DeadZoneController>> Instance;

    bool IsDangerous() const { return IsOn; }
    Vector2 Size() const;          // in screen points
    float ShrinkProgress() const;  // from 0 at the zone's full size to 1 at its minimum size
    Vector3 Center() const;
    Vector2 SafeDistance() const;  // from Center(), in cells; runners who are farther away lose health
    bool IsShrinking() const { return SecondsSinceShrinkStart() >= 0.f; }
    float SecondsUntilShrinking() const;  // 0 if the zone is already shrinking or won't shrink
    // Returns whether the runner is losing health outside of the safe rectangle.
    bool Hurts(const OVHeroController& runner) const;

    void OnDeadEffect(const GameObject& runner);  // called when a runner has died

private:
    void OnCreated() override { *Instance = this; }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const DeadZoneEvent& event) override;
    void Tick() override;
    int TickOrder() const override { return 20; }  // after the runners have been ranked
    void StartUnlessTurnedOff(float secondsUntilShrinking);
    // Returns for how many seconds the zone has been shrinking. The result is negative if the zone will start
    // to shrink later, and empty if it won't shrink.
    std::optional<float> SecondsSinceShrinkStart() const;
    void HurtRunnersOutside();

    Replicated<bool> IsOn{this, "IsOn"};
    // The tick at which the zone starts to shrink; 0 if it won't shrink.
    Replicated<int> DeadZoneStartTick{this, "DeadZoneStartTick"};

    bool _isTurnedOff = false;  // by the event Off, for example because this level has no dead zone
    bool _isShrinking = false;  // whether the zone was shrinking in the latest tick
};

}  // namespace Orvanta
