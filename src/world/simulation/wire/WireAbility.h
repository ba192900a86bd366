#pragma once

#include "core/Color.h"
#include "simulation/actor/Ability.h"
#include "simulation/wire/WireRopeSpring.h"

namespace Orvanta {

class OVNetworkCharacterController;
class OVHeroController;

// The hook flies, then its runner swings round it. Letting go of a swing takes no time, so nobody ever sees a wire
// that is UnHookedWire.
enum class WireStates { Ready, ShotWire, HookedWire, UnHookedWire };

// Where the hook and the swing are, in words that may differ a little between peers.
struct WireAbilityData {
    static constexpr NumberFormat Numbers = NumberFormat::Thousandths;

    int32_t StartTick = 0;  // in which the hook struck something; 0 while it flies
    MilliVector3 Direction;
    MilliVector3 Position;  // the runner's, on the circle that he swings on
    MilliVector3 HookedPosition;
    Milli Speed;
    Milli TotalAngle;  // from the hook to the runner, in degrees from +x
    Milli HookedDistance;
};

// The grappling wire: shoots a hook up ahead, and swings on what it catches. WireAbility.cpp has the rules, which are
// part of the movement step: a client shoots, catches and swings at once. WireLooks.cpp shows them.
class WireAbility final : public Ability {
public:
    Replicated<WireAbilityData> NetworkedAbilityData{
        this, "NetworkedAbilityData", &WireAbility::OnDataChanged, ComputedBy::Movement};
    Replicated<int> HookStartTick{this, "HookStartTick", ComputedBy::Movement};
    Replicated<bool> ActiveWireBoost{// the last swing ended with one
        this, "ActiveWireBoost", &WireAbility::OnActiveWireBoost, ComputedBy::Movement};
    Replicated<WireStates> WireState{
        this, "WireState", &WireAbility::OnWireStateChanged, ComputedBy::Movement};

    void ShootWire();
    void Cancel(bool btnReleaseWire = false);  // lets go at once, whoever wants it; true for the player
    void HandleMovement();                     // in each movement step

    // A boost for who lets go at the right moment of his swing.
    bool ValidWireBoost() const;
    void WireBoost();

private:
    void OnCreated() override;
    void InitData() override;
    void Spawned() override;
    void Despawned() override;

    float Facing() const;  // 1 or -1
    Vector3 HookOrigin() const;
    void Fly();
    void Catch(GameObject& area);
    void Swing();
    float SwingAngle() const;

    // --- WireLooks.cpp
    void OnDataChanged(WireAbilityData before, WireAbilityData now);
    void OnWireStateChanged(WireStates before, WireStates now);
    void OnActiveWireBoost();
    void OnLateUpdate() override;
    void HideWire();
    void MoveHook();
    void TurnSwing() const;

    Vector3 _hand{0, 1};  // where the wire begins, from the runner's feet
    WireRopeSpring _wireRopeSpring;
    Ref<GameObject> _wire, _wireHook;  // the line, and what flies at its end
    Color _ownRope, _ropeOfOthers;
    TEMPLATE_FIELDS(_hand, _wireRopeSpring, _wire, _wireHook, _ownRope, _ropeOfOthers)

    OVHeroController* _agent = nullptr;
    OVNetworkCharacterController* _cc = nullptr;
    std::vector<float> _wireBoostAngle, _wireAccelerationAngle;
    Vector3 _wireBoostSpeed;
    float _wireDecelerationSpeed = 0;
};

}  // namespace Orvanta
