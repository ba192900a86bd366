#pragma once

#include "core/Color.h"
#include "simulation/actor/Ability.h"
#include "simulation/wire/WireRopeSpring.h"

namespace Orvanta {

class OVNetworkCharacterController;
class OVHeroController;

// ShotWire: the hook flies. HookedWire: the hook has caught, and the runner swings round it. UnHookedWire
// isn't used, because a release leads to Ready at once.
enum class WireStates { Ready, ShotWire, HookedWire, UnHookedWire };

// The state of the hook and the swing.
struct WireAbilityData {
    // Small differences between the authority's numbers and a client's prediction don't cause a correction.
    static constexpr ValueKind KindOfValue = ValueKind::Thousandths;

    int32_t StartTick = 0;  // the tick in which the hook hit something; 0 before
    MilliVector3 Direction;
    MilliVector3 Position;        // of the runner, on the circle of the swing
    MilliVector3 HookedPosition;  // of the hook, also while the hook flies
    Milli Speed;                  // of the runner along the circle
    Milli TotalAngle;             // from the hook to the runner, in degrees from +x
    Milli HookedDistance;         // the length of the wire
};

// The grappling wire: it shoots a hook up and forwards, and the runner swings round the point where the hook
// catches. WireAbility.cpp has the rules. They are part of the movement step, so clients predict them.
// WireLooks.cpp shows the wire.
class WireAbility final : public Ability {
public:
    Replicated<WireAbilityData> NetworkedAbilityData{
        this, "NetworkedAbilityData", &WireAbility::OnDataChanged, ComputedBy::Movement};
    Replicated<int> HookStartTick{this, "HookStartTick", ComputedBy::Movement};
    // True if the last swing ended with a boost.
    Replicated<bool> ActiveWireBoost{
        this, "ActiveWireBoost", &WireAbility::OnActiveWireBoost, ComputedBy::Movement};
    Replicated<WireStates> WireState{
        this, "WireState", &WireAbility::OnWireStateChanged, ComputedBy::Movement};

    void ShootWire();
    // Ends the shot or the swing. If the player has released the wire, that can give a boost.
    void Cancel(bool isReleasedByPlayer = false);
    void HandleMovement();  // called in each movement step

    // Returns true if releasing the wire now gives a boost. This depends on the angle of the swing.
    bool ValidWireBoost() const;
    void WireBoost();

private:
    void OnCreated() override;
    void InitData() override;
    void Spawned() override;
    void Despawned() override;

    float Facing() const;  // 1 or -1
    Vector3 HookOrigin() const;
    void FlyHook();
    void AttachHook(GameObject& wireArea);
    void Swing();
    float NextSwingSpeed() const;
    float SwungAngle() const;

    // --- WireLooks.cpp
    void OnDataChanged(WireAbilityData previous, WireAbilityData current);
    void OnWireStateChanged(WireStates previous, WireStates current);
    void OnActiveWireBoost();
    void OnLateUpdate() override;
    void ShowHook();
    void HideWire();
    void MoveHook();
    void TurnModelOnRope() const;

    Vector3 _hand{0, 1};  // where the wire starts, relative to the runner's feet
    WireRopeSpring _wireRopeSpring;
    Ref<GameObject> _wire, _wireHook;  // the line, and the hook at its end
    Color _ownRope, _ropeOfOthers;
    TEMPLATE_FIELDS(_hand, _wireRopeSpring, _wire, _wireHook, _ownRope, _ropeOfOthers)

    OVHeroController* _agent = nullptr;
    OVNetworkCharacterController* _cc = nullptr;
    std::vector<float> _wireBoostAngle;         // two ranges of angles: begin, end, begin, end
    std::vector<float> _wireAccelerationAngle;  // one range of angles: begin, end
    Vector3 _wireBoostSpeed;
    float _wireDecelerationSpeed = 0;
};

}  // namespace Orvanta
