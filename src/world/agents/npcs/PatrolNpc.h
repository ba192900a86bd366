#pragma once

#include "agents/npcs/BaseNpc.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/IInteractionObject.h"
#include "level/objects/PlatformObjectEvent.h"
#include "match/hud/HpBarUI.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "network/NetworkText.h"
#include "network/TickTimer.h"

namespace Orvanta {

class BoxCollider;
class NetworkNpcController;
struct NpcBaseData;

// A creature that walks or flies back and forth where the map has placed it, and sleeps while no runner can
// see it. Its properties are in NpcBaseData.tsv, its stats in NpcLevelData.tsv.
//
//     PatrolNpc.cpp       spawning, health and appearance
//     PatrolNpcTick.cpp   behaviour
class PatrolNpc final : public BaseNpc,
                        public IInteractionObject,
                        public IFromInteractionSave<UserNpcSave>,
                        Listeners<GamePhaseChangedEvent, PlatformObjectEvent> {
public:
    Replicated<NetworkText<32>> NpcId{this, "NpcId"};
    Replicated<int> NpcLevel{this, "NpcLevel"};
    Replicated<bool> CanAttack{this, "CanAttack"};
    Replicated<bool> HasWaygateKey{this, "HasWaygateKey"};  // true if the creature drops a key when it dies

    bool IsPrickly() const override;
    Vector3 HitBoxTopPosition() const override;
    void CollisionWithHero(OVHeroController& hero) override;

private:
    using enum NpcStateType;

    void SetUserData(const UserNpcSave& save) override;
    void OnCreated() override;
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void Spawned() override;
    void OnEvent(const GamePhaseChangedEvent& event) override;
    void OnEvent(const PlatformObjectEvent& event) override;
    void SetSize();
    void LoadEffects() const;
    void SetLook();
    void Reset();

    void OnCurrentHpChanged(float previousHp, float hp) override;
    void UpdateHpUI() override;
    void OnStateTypeChanged() override;
    void DropItems() const;

    // --- the tick
    void Tick() override;
    bool WakeOrSleep();  // returns true if the creature is awake
    void OnStateBegan();
    void ContinueState();
    void TurnAtObstacles();
    bool IsAtLedge() const;
    bool IsBlocked() const;
    bool Flies() const;
    bool HasAbility(NpcAIType ability) const;  // true if the map gives the creature this ability
    NetworkNpcController& Mover() const;

    Ref<HpBarUI> _hpBarUI;
    Ref<GameObject> _key;             // shown above a creature that has a key
    std::vector<int> _dropEffectIds;  // what a dead creature can drop, each with a chance of 1 percent
    TEMPLATE_FIELDS(_hpBarUI, _key, _dropEffectIds)

    const NpcBaseData* _row = nullptr;  // null if NpcBaseData.tsv has no row for NpcId
    Ref<BoxCollider> _hitBox;

    // Only used on the authority.
    NpcLevelPlacementData _placement;
    Vector3 _startPosition;
    float _direction = 1;                              // 1 to the right, -1 to the left
    NpcStateType _previousState = NpcStateType::Idle;  // StateType in the last tick
    TickTimer _jumpTimer, _attackTimer, _standStillTimer, _turnTimer;
};

}  // namespace Orvanta
