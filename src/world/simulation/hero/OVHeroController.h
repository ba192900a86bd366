#pragma once

#include <map>

#include "core/Peer.h"
#include "events/EventBus.h"
#include "match/FeverTimeEvent.h"
#include "match/hud/EmojiUI.h"
#include "match/hud/HpBarUI.h"
#include "show/WorldText.h"
#include "simulation/actor/OVNetworkObjectController.h"
#include "simulation/hero/HitActionEvent.h"
#include "simulation/input/GameplayInput.h"
#include "tasks/Cancel.h"
#include "tasks/Routine.h"
#include "view/CameraRig.h"

namespace Orvanta {

class BaseNpc;
class BotController;
class ObjectMovement;
class OVCrown;

// A hero in a race. Its parts have a file each:
//
//     OVHeroController.cpp  the tick and the frame
//     HeroInput.cpp         what his player wants
//     HeroSpawn.cpp         how he comes and goes
//     HeroDamage.cpp        damage, healing, boosts of shards and fever time
//     HeroContacts.cpp      creatures and the crown
//     HeroLooks.cpp         what is seen of him besides his animations
class OVHeroController final : public OVNetworkObjectController,
                               Listener<FeverTimeEvent>,
                               Listener<HitActionEvent> {
public:
    Replicated<int> CheckPointIndex{this, "CheckPointIndex", &OVHeroController::OnPlayerInfoChanged};
    Replicated<int> Rank{this, "Rank", &OVHeroController::OnPlayerInfoChanged};
    Replicated<int> TotalCheckPointIndex{
        this, "TotalCheckPointIndex", &OVHeroController::OnPlayerInfoChanged};
    Replicated<bool> Controllable{this, "Controllable"};
    // What was applied last.
    Replicated<GameplayInput> Inputs{this, "Inputs", ComputedBy::Movement};
    Replicated<TickTimer> ShardBoostTimer{this, "ShardBoostTimer"};

    // The one whose player sits here; the last one if he is gone.
    static inline const PerPeer<Ref<OVHeroController>> Local;

    // --- IAgent
    int GetCheckPointIndex() const override { return CheckPointIndex; }
    void SetCheckPointIndex(int index) override { CheckPointIndex = index; }
    int GetTotalCheckPointIndex() const override { return TotalCheckPointIndex; }
    void SetTotalCheckPointIndex(int index) override { TotalCheckPointIndex = index; }
    bool IsControllable() const override { return Controllable; }
    void SetControllable(bool on) override { Controllable = on; }
    int GetRank() const override { return Rank; }
    void SetRank(int rank) override { Rank = rank; }

    void UpdateData() override;

    void ApplyMovementInput();  // for the movement step, see HeroInput.cpp
    void ResetLooks();          // nothing hides, colours or flashes him any more

    // --- HeroDamage.cpp
    void ApplyDamage(PlayerRef attacker, float damage, bool showText) override;
    void ApplyStatusEffect(const ObjectActionData& data, std::unique_ptr<IStatusEffect> effect) override;
    void RecoveryHp(float hp) override;
    void OnAcquireAstraShard();

    // --- HeroContacts.cpp
    void JumpByNpc();
    void SetCrown(OVCrown* crown);
    OVCrown* OvCrown() const;

    // --- HeroLooks.cpp
    void HitEffect() override;
    void BlinkEffect() override;
    void CancelBlinkEffect();
    void LifeOrbAcquisitionEffect() override;
    void ManaOrbAcquisitionEffect() override;
    void Hide(bool on) override;
    void SetBuffMaterial(BuffType type, bool on) override;
    Color GetPlayerColor() const;
    void ShowHpUI(bool on);
    void ActiveEmoji(EmojiType type, int itemId);

private:
    void OnCreated() override;
    void OnDisabled() override;
    void OnTriggerEnter(Collider& other) override;
    void OnTriggerStay(Collider& other) override;
    void Spawned() override;
    void Despawned() override;
    void Tick() override;
    void Render() override;
    void OnEvent(const FeverTimeEvent& event) override;
    void OnEvent(const HitActionEvent& event) override;
    void UpdateHpUI() override;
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
    GameplayInput NextInput() const;
    void UseActions();
    void ApplyInput();
    void UseSkill(GameplayInput::GameplayAction action);
    void Turn(float direction);

    // coming and going
    void EnterRace();
    void LeaveScreen();

    // damage and boosts
    void ShardBoostOn();
    void ShardBoostOff();
    void HideShardBoost();
    Routine FeverTimeOn(CancelToken cancel);

    // contacts
    void HurtNpc(BaseNpc& npc, std::map<PlayerRef, double>& times);
    bool IsOnTopOf(const BaseNpc& npc) const;
    void OnCrownTriggered(const Collider& other);

    // looks
    void DressUp();  // as one's own runner or as another's
    void UpdatePlayerNameText();
    void SetTrailEffect();
    void ShowTrail();
    template <class Value>
    void Paint(std::string_view name, Value value);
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

    Ref<ObjectMovement> _objectMovement;
    Ref<BotController> _botController;
    GameplayInput _botInput;
    CancelSource _feverTimeCancellationTokenSource;
    Ref<GameObject> _shardBoostEffect;
    Ref<OVCrown> _ovCrown;
    Ref<GameObject> _trailEffect;
    Routine _hitFlash, _orbFlash, _blink;
    std::map<PlayerRef, double> _jumpAttackTime, _npcRampAttackTime;  // on creatures, in real time
    int _oldRank = 0;
};

}  // namespace Orvanta
