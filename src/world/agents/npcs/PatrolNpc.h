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

// A creature that walks or flies to and fro where its map puts it, and sleeps where nobody sees it. What it is like stands
// in NpcBaseData.tsv, how strong it is in NpcLevelData.tsv.
//
//     PatrolNpc.cpp       how it comes and goes, its health and its looks
//     PatrolNpcTick.cpp   what it does
class PatrolNpc final : public BaseNpc,
                        public IInteractionObject,
                        public IFromInteractionSave<UserNpcSave>,
                        Listeners<GamePhaseChangedEvent, PlatformObjectEvent> {
public:
    Replicated<NetworkText<32>> NpcId{this, "NpcId"};
    Replicated<int> NpcLevel{this, "NpcLevel"};
    Replicated<bool> Attacks{this, "Attacks"};              // and looks as if it did
    Replicated<bool> HasWaygateKey{this, "HasWaygateKey"};  // for whoever finishes it off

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
    void Reset();

    void OnCurrentHpChanged(float before, float now) override;
    void UpdateHpUI() override;
    void OnStateTypeChanged() override;
    void Drop() const;

    // --- the tick
    void Tick() override;
    bool StaysAwake();
    void BeginState();
    void Proceed();
    void Patrol();
    bool IsAtLedge() const;
    bool IsAtWall() const;
    bool Flies() const;
    NetworkNpcController& Mover() const;

    Ref<HpBarUI> _hpBarUI;
    Ref<GameObject> _key;             // floats over one that has it
    std::vector<int> _dropEffectIds;  // of a hundred, one leaves the first, one the second and so on
    TEMPLATE_FIELDS(_hpBarUI, _key, _dropEffectIds)

    const NpcBaseData* _row = nullptr;  // none: the game has no such creature
    Ref<BoxCollider> _hitBox;

    // On the authority.
    NpcLevelPlacementData _placement;
    Vector3 _startPosition;
    float _way = 1;                          // 1 to the right, -1 to the left
    NpcStateType _was = NpcStateType::Idle;  // in the last tick
    TickTimer _nextJump, _nextAttack, _pause, _nextTurn;
};

}  // namespace Orvanta
