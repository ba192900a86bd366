#pragma once

#include <map>

#include "core/GameInstance.h"
#include "effects/items/NetworkedItemSlot.h"
#include "events/EventBus.h"
#include "match/FeverTimeEvent.h"
#include "match/hud/EmojiUI.h"
#include "match/hud/HpBarUI.h"
#include "network/ReplicatedList.h"
#include "network/TickTimer.h"
#include "show/WorldText.h"
#include "simulation/actor/Agent.h"
#include "simulation/hero/HitActionEvent.h"
#include "simulation/input/GameplayInput.h"
#include "tasks/Cancel.h"
#include "tasks/Routine.h"
#include "view/CameraRig.h"

namespace Orvanta {

class BaseNpc;
class BotController;
class Collider;
class NetworkAnimator;
class ObjectMovement;
class OrbAcquireDelayTimer;
class OVCrown;
class OVObject;
class WireAbility;
struct ItemData;
struct MoverHit;

// A hero in a race: what he has besides what all agents have. His parts have a file each:
//
//     OVHeroController.cpp          the tick and the frame
//     HeroInput.cpp                 what his player wants
//     HeroSpawn.cpp                 how he comes and goes
//     HeroLife.cpp                  health, life and death
//     HeroMotion.cpp                what he does, how it looks, and what he can be told to do
//     HeroCollisions.cpp            what he runs into
//     HeroContacts.cpp              creatures and the crown
//     HeroItems.cpp, HeroParry.cpp  his power-up and his parry
//     HeroBoosts.cpp                boosts of shards and fever time
//     HeroLooks.cpp                 what is seen of him besides his animations
class OVHeroController final : public Agent, Listener<FeverTimeEvent>, Listener<HitActionEvent> {
public:
    Replicated<int> DataID{this, "DataID"};  // which hero he is
    Replicated<int> Level{this, "Level"};
    Replicated<TickTimer> ItemCoolDownTimer{this, "ItemCoolDownTimer"};
    ReplicatedList<NetworkedItemSlot, 1> ItemSlots{this, "ItemSlots", &OVHeroController::OnItemSlotChanged};
    Replicated<Milli> ParryGauge{this, "ParryGauge"};
    Replicated<TickTimer> ParryCooldownTimer{this, "ParryCooldownTimer"};
    Replicated<int> CheckPointIndex{this, "CheckPointIndex", &OVHeroController::OnPlayerInfoChanged};
    // The leader is 1; 0 before the first ranking.
    Replicated<int> Rank{this, "Rank", &OVHeroController::OnPlayerInfoChanged};
    Replicated<int> TotalCheckPointIndex{
        this, "TotalCheckPointIndex", &OVHeroController::OnPlayerInfoChanged};
    // What was applied last.
    Replicated<GameplayInput> Inputs{this, "Inputs", ComputedBy::Movement};
    Replicated<TickTimer> ShardBoostTimer{this, "ShardBoostTimer", &OVHeroController::ShowShardBoost};

    // The one whose player sits here; the last one if he is gone.
    static inline const PerGame<Ref<OVHeroController>> Local;

    std::function<void(float lostHp)> OnDamageAction;
    std::function<void()> MovementStateChangedAction;
    std::function<void()> OnDisableAction;

    OVObject* Actor() const { return _ovObject.Get(); }
    void UpdateData();          // everything that hangs on his hero and level
    void ApplyMovementInput();  // for the movement step, see HeroInput.cpp
    OrbAcquireDelayTimer* GetOrbAcquireDelayTimer() const;

    // --- HeroLife.cpp
    void OnDead() override;
    void DespawnObject();
    void RecoveryHp(float hp) override;
    // Asks the authority for this runner's death, as whoever restarts does. Hard: from the start, not the save
    // point.
    void OnDeathWanted(bool isHardReset);
    RemoteCall<&OVHeroController::OnDeathWanted> RPC_OnDead{this, From::InputAuthority, To::Authority};

    // --- HeroMotion.cpp
    bool IsParrying() const { return MovementState == MovementStates::Parrying; }
    bool IsJumping() const;
    bool Flippable() const;  // not on the wire
    // Everybody sees a trigger of the authority; whoever controls the runner sees it at once.
    void SetTrigger(AnimatorKey trigger);
    void ShootWire();
    void CancelWire(bool releaseWire) override;
    bool UseJump();  // as when his player presses the button; false if he can't now
    void ForceJump();

    // --- HeroItems.cpp, HeroParry.cpp
    bool FullItem() const { return !ItemSlots.Empty(); }
    bool CanUseItem() const;
    void UseItem();
    void AcquireItem(int itemId, int itemLevel);
    void SetItem(const ItemData& item, int itemLevel, bool reuseItem);
    void DecreaseItemCount();
    void UseParry();
    void ShowParry(bool counter);  // or what he makes of a hit
    struct ParryState {
        int UsableCount = 0;
        float RecoveryRatio = 0, CooldownRatio = 0;
    };
    ParryState GetParryState() const;

    // --- HeroBoosts.cpp
    void OnAcquireAstraShard();

    // --- HeroContacts.cpp
    void ApplyStatusEffect(const ObjectActionData& data, std::unique_ptr<BaseStatusEffect> effect) override;
    void JumpByNpc();
    void SetCrown(OVCrown* crown);
    OVCrown* OvCrown() const;

    // --- HeroLooks.cpp
    void ShowBuff(BuffType type, bool on) override;
    void SetBuffMaterial(BuffType type, bool on);
    void Hide(bool on);
    void BlinkEffect();
    void CancelBlinkEffect();
    void LifeOrbAcquisitionEffect();
    void ManaOrbAcquisitionEffect();
    void ResetLooks();    // nothing hides, colours or flashes him any more
    void Celebrate();     // in his close-up
    void LeavePicture();  // another one's
    Color GetPlayerColor() const;
    void ShowHpUI(bool on);
    void ActiveEmoji(EmojiType type, int itemId);

private:
    using enum MovementStates;
    using enum NetworkedItemSlot::ItemSlotState;

    void OnCreated() override;
    void OnDisabled() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerStay(Collider& other) override;
    void OnMoverHit(const MoverHit& hit) override;
    void Spawned() override;
    void Despawned() override;
    void Tick() override;
    void Render() override;
    void OnEvent(const FeverTimeEvent& event) override;
    void OnEvent(const HitActionEvent& event) override;
    void OnStateChanged() override;
    void OnCurrentHpChanged(float before, float now) override;
    void OnConditionStateChanged() override;
    void OnMovementStateChanged(MovementStates before, MovementStates now) override;
    void UpdateHpUI() override;
    void OnItemSlotChanged();
    void OnPlayerInfoChanged();

    // the tick
    bool IsSkillUpdatablePhase() const;
    void UpdateSkillGauge();
    void UpdateParryGauge();
    void UpdateAliveTime();
    void UpdateRunAnimation();
    void SaveRankData();

    // input
    bool IsBot() const;
    bool MayAct() const;
    GameplayInput NextInput() const;
    void UseActions();
    void ApplyInput();
    void UseSkill(GameplayInput::GameplayAction action);
    void Turn(float direction);

    // coming and going
    void EnterRace();
    void LeaveScreen();

    // life
    void OnHpGone();
    void BecomeGroggy();
    void MournDeath();

    // motion
    void HitOnWire(Vector3 normal);
    bool IsInAir() const;
    Routine DelayChangeCondition(ObjectConditions condition);

    // item and parry
    void TickItemSlot();  // its cool-down
    bool IsParryReady() const;
    void TickExpectedParry();

    // boosts
    void ShardBoostOff();
    void ShowShardBoost();  // or no longer
    Routine FeverTimeOn(CancelToken cancel);

    // contacts
    void HurtNpc(BaseNpc& npc, std::map<PlayerRef, double>& times);
    bool IsOnTopOf(const BaseNpc& npc) const;
    void OnCrownTriggered(const Collider& other);
    void LoseCrown();

    // looks
    void DressUp();  // as one's own runner or as another's
    void UpdatePlayerNameText();
    void SetTrailEffect();
    void ShowTrail();
    template <class Value>
    void Paint(std::string_view name, Value value);
    void HitEffect();
    Routine Blink();
    Routine Flash(std::string_view name);
    void FlashOrb(std::string_view name);

    Vector2 _minMaxRunAnimationSpeed{10, 30};
    Vector2 _minMaxRunAnimationSpeedRate{0.5f, 1.25f};
    Ref<HpBarUI> _hpBarUI;
    Ref<WorldText> _playerNameText;
    Ref<EmojiUI> _emojiUI;
    float _hitEffectDuration = 0.25f, _blinkEffectDuration = 0.1f;  // seconds
    CameraShake _damageShake{0.3f, 2, 20};
    TEMPLATE_FIELDS(
        _minMaxRunAnimationSpeed, _minMaxRunAnimationSpeedRate, _hpBarUI, _playerNameText, _emojiUI)

    Ref<OVObject> _ovObject;
    Ref<ObjectMovement> _objectMovement;
    Ref<WireAbility> _wireAbility;
    Ref<NetworkAnimator> _nma;
    Ref<Collider> _collider;
    Ref<BotController> _botController;
    GameplayInput _botInput;
    bool _movable = true;  // none of the status effects that live here holds him
    bool _useSkillAfterUseItem = false;
    TickTimer _expectedParry;  // of a client's own runner, who doesn't wait for the authority
    double _inAirSince = 0;
    CancelSource _feverTimeCancellationTokenSource;
    bool _isFeverTime = false;
    Ref<GameObject> _shardBoostEffect;
    Ref<OVCrown> _ovCrown;
    Ref<GameObject> _trailEffect;
    Routine _hitFlash, _orbFlash, _blink;
    std::map<PlayerRef, double> _jumpAttackTime, _npcRampAttackTime;  // on creatures, in real time
    int _oldRank = 0;
};

}  // namespace Orvanta
