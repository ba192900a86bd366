#pragma once

#include <optional>

#include "core/GameInstance.h"
#include "match/zone/DeadZoneEvent.h"
#include "network/NetworkBehaviour.h"

namespace Orvanta {

class OVHeroController;

// A safe rectangle round the field of a battle run, which closes in after a while. Whoever is outside loses health, but
// not the leader. What decides is here and the same with and without a window: it is measured on the rules' screen, as
// the players' cameras see it from their usual distance.
class DeadZoneController final : public NetworkBehaviour, Listener<DeadZoneEvent> {
public:
    static inline const PerGame<Ref<DeadZoneController>> Instance;  // none in levels without it

    bool IsDangerous() const { return IsOn; }
    Vector2 Size() const;          // in points of the screen
    float Closed() const;          // 1 at its minimum, where it rests before it closes for good
    Vector3 Center() const;        // of the field, with the leader well inside
    Vector2 SafeDistance() const;  // from there, in the world
    std::optional<float> SecondsOfShrinking() const;  // below 0 before it begins; none if it never does
    bool IsOutside(const OVHeroController& runner) const;

    void OnDeadEffect(const GameObject& runner);  // somebody died

private:
    void OnCreated() override { *Instance = this; }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const DeadZoneEvent& event) override;
    void Tick() override;
    int TickOrder() const override { return 20; }  // when the runners are ranked
    void Begin(float delay);

    Replicated<bool> IsOn{this, "IsOn"};
    Replicated<int> DeadZoneStartTick{this, "DeadZoneStartTick"};  // from which it closes in; 0 is never

    bool _isAllowed = true;     // in this level
    bool _isClosingIn = false;  // and this peer has told so
};

}  // namespace Orvanta
