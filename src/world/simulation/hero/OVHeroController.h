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

// A runner: the hero that a player or a bot controls in a race. The class is implemented in several files:
//
//     OVHeroController.cpp          the steps of a tick and of a frame, gauges, rank
//     HeroInput.cpp                 applying the player's or the bot's input
//     HeroSpawn.cpp                 spawn and despawn
//     HeroLife.cpp                  health and death
//     HeroMotion.cpp                jumps, the wire, animations and sounds of movement
//     HeroCollisions.cpp            collisions with the ground
//     HeroContacts.cpp              contacts with creatures, the crown
//     HeroItems.cpp, HeroParry.cpp  the item, the parry
//     HeroBoosts.cpp                boosts by astra shards and fever time
//     HeroLooks.cpp                 materials, flashes, and displays over the head
class OVHeroController final : public Agent, Listener<FeverTimeEvent>, Listener<HitActionEvent> {
public:
    Replicated<int> DataID{this, "DataID"};  // the hero's id
    Replicated<int> Level{this, "Level"};
    Replicated<TickTimer> ItemCoolDownTimer{this, "ItemCoolDownTimer"};
    ReplicatedList<NetworkedItemSlot, 1> ItemSlots{this, "ItemSlots", &OVHeroController::OnItemSlotChanged};
    Replicated<Milli> ParryGauge{this, "ParryGauge"};
    Replicated<TickTimer> ParryCooldownTimer{this, "ParryCooldownTimer"};
    Replicated<int> CheckPointIndex{this, "CheckPointIndex", &OVHeroController::OnPlayerInfoChanged};
    // The runner's place in the race: 1 for the leader, 0 before the first ranking.
    Replicated<int> Rank{this, "Rank", &OVHeroController::OnPlayerInfoChanged};
    Replicated<int> TotalCheckPointIndex{
        this, "TotalCheckPointIndex", &OVHeroController::OnPlayerInfoChanged};
    // The input that was applied last.
    Replicated<GameplayInput> Inputs{this, "Inputs", ComputedBy::Movement};
    Replicated<TickTimer> ShardBoostTimer{this, "ShardBoostTimer", &OVHeroController::ShowShardBoost};

    // The local player's runner, or null if there is none. A despawned runner stays here until the end of the
    // frame.
    static inline PerGameInstance<Ref<OVHeroController>> Local;

    std::function<void(float lostHp)> OnDamageAction;
    std::function<void()> MovementStateChangedAction;
    std::function<void()> OnDisableAction;

    OVObject* Actor() const { return _ovObject.Get(); }
    void UpdateData();          // loads the stats and skills of the current hero and level
    void ApplyMovementInput();  // called by the movement step
    OrbAcquireDelayTimer* GetOrbAcquireDelayTimer() const;

    // --- HeroLife.cpp
    void OnDead() override;
    void DespawnObject();
    void RecoveryHp(float hp) override;
    // Kills this runner so that its player can restart. With `isHardReset`, the next runner starts from the
    // beginning instead of the save point.
    void KillForRestart(bool isHardReset);
    RemoteCall<&OVHeroController::KillForRestart> RPC_OnDead{this, From::InputAuthority, To::Authority};

    // --- HeroMotion.cpp
    bool IsParrying() const { return MovementState == MovementStates::Parrying; }
    bool IsJumping() const;
    bool UsesWire() const;  // true while the runner shoots the wire or hangs on it
    bool Flippable() const { return !UsesWire(); }
    // Sets a trigger of the animator. On the authority, the trigger is replicated to all peers. On the client
    // that controls the runner, it is set only there, but without delay. Other peers ignore the call.
    void SetTrigger(AnimatorKey trigger);
    void ShootWire();
    void CancelWire(bool releaseWire = false) override;
    // Releases the wire as if the player had let go of the button, which can give a boost.
    void ReleaseWire() { CancelWire(/*releaseWire=*/true); }
    // Jumps as if the player had pressed the button. Returns false if the runner can't jump now.
    bool UseJump();
    void ForceJump();  // starts a jump, even if UseJump wouldn't; the caller sets its velocity

    // --- HeroItems.cpp, HeroParry.cpp
    bool FullItem() const { return !ItemSlots.Empty(); }  // true if the runner has an item
    bool CanUseItem() const;
    void UseItem();
    void AcquireItem(int itemId, int itemLevel);
    void SetItem(const ItemData& item, int itemLevel, bool reuseItem);
    void DecreaseItemCount();
    void UseParry();
    void ShowParry();         // shows that the runner parries
    void ShowParryCounter();  // shows that the parry has blocked a hit
    struct ParryState {
        int UsableCount = 0;            // how many parries the gauge is enough for
        float ProgressToNextParry = 0;  // how much of the gauge for one more parry is filled, from 0 to 1
        float RemainingCooldownFraction = 0;  // how much of the cooldown is left, from 0 to 1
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
    void EndVisualEffects();  // ends hiding, special materials and flashes
    void Celebrate();         // poses for the winner's close-up
    void HideInCloseUp();     // hides during another runner's close-up
    Color GetPlayerColor() const;
    void ShowHpUI(bool on);
    void ActiveEmoji(EmojiType type, int itemId);  // shows an emoji over the runner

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
    void OnCurrentHpChanged(float previousHp, float hp) override;
    void OnConditionStateChanged() override;
    void OnMovementStateChanged(MovementStates previous, MovementStates current) override;
    void UpdateHpUI() override;
    void OnItemSlotChanged();
    void OnPlayerInfoChanged();

    // steps of a tick
    bool IsSkillUpdatablePhase() const;
    void UpdateSkillGauge();
    void UpdateParryGauge();
    void UpdateAliveTime();
    void UpdateRunAnimation();
    void SaveRankData();

    // input
    bool IsBot() const;
    bool CanAct() const;
    GameplayInput NextInput() const;
    void UseActions();
    void ApplyInput();
    void UseSkill(GameplayInput::GameplayAction action);
    void SetAutoRunDirection(float directionX);
    void ReverseAutoRun();
    void Turn(float directionX);

    // spawn and despawn
    void LoadHero();
    void BecomeLocalRunner();
    void InitializeRaceState();
    void ResetMovement();
    void SaveLastPositionAndRank() const;
    void RemoveFromMatch();
    void CloseRunnerDisplays();
    void RespawnIfModeAllows() const;

    // health and death
    void OnHealthDepleted();
    void BecomeGroggy();
    void ShowDeathAndRewardOthers();
    void ShowDeathEffects() const;
    void RewardOthersForDeath() const;

    // motion
    void CollideOnWire(Vector3 normal);
    void PlayLandingSound(MovementStates previous, MovementStates current);
    void ShowNewMovement(MovementStates previous, MovementStates current);
    void ShowJump(MovementStates previous);
    bool IsInAir() const;
    Routine DelayChangeCondition(ObjectConditions condition);

    // item and parry
    void StartItemCooldown(const NetworkedItemSlot& slot);
    void UpdateItemCooldown();
    bool IsParryReady() const;
    void PredictParry(float seconds);
    void EndPredictedParry();
    void ShowParryEffect(int effectId) const;

    // boosts
    void ResetBoosts();
    void ShardBoostOff();
    void ShowShardBoost();
    Routine FeverTimeOn(CancelToken cancel);

    // contacts
    void HurtNpc(BaseNpc& npc) const;
    bool IsOnTopOf(const BaseNpc& npc) const;
    void OnCrownTriggered(const Collider& other);
    void LoseCrown();

    // looks
    void DistinguishOwnRunner();  // sets what looks different for the local player's runner
    void SetStencilTest();
    void UpdatePlayerNameText();
    void SetTrailEffect();
    void ShowTrail();
    template <class Value>
    void SetModelProperty(std::string_view name, Value value);
    void HitEffect();
    Routine Blink();
    Routine Flash(std::string_view property);
    void FlashOrb(std::string_view property);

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
    bool _effectsAllowActions = true;  // false while a status effect blocks the runner's actions
    bool _useSkillAfterUseItem = false;
    TickTimer _predictedParryEnd;  // set on a client that has predicted a parry
    double _inAirSince = 0;
    CancelSource _feverTimeCancellationTokenSource;
    bool _isFeverTime = false;
    Ref<GameObject> _shardBoostEffect;
    Ref<OVCrown> _ovCrown;
    Ref<GameObject> _trailEffect;
    Routine _hitFlash, _orbFlash, _blink;
    // The real time at which the runner last hit each creature. Creatures have a PlayerRef too.
    std::map<PlayerRef, double> _jumpAttackTime;     // by landing on the creature
    std::map<PlayerRef, double> _npcRampAttackTime;  // by running down a slope into the creature
    int _oldRank = 0;
};

}  // namespace Orvanta
