#include "agents/npcs/PatrolNpc.h"

#include "agents/npcs/NpcStatsStorage.h"
#include "animation/Animator.h"
#include "collision/CapsuleMover.h"
#include "core/EnumNames.h"
#include "core/Random.h"
#include "data/effects/EffectData.h"
#include "data/items/ItemData.h"
#include "data/npcs/NpcData.h"
#include "effects/SpawnEffect.h"
#include "effects/status/HurtByTouch.h"
#include "foundations/DebugPrint.h"
#include "interfaces/Sounds.h"
#include "level/objects/gates/WaygateManager.h"
#include "match/pools/LoadEffect.h"
#include "objects/GameObject.h"
#include "show/Visual.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/NetworkNpcController.h"
#include "simulation/stats/StatsManager.h"

namespace Orvanta {

REGISTER_COMPONENT(PatrolNpc)

// -------------------------------------------------------------------------------------------------- spawning

// Called with the settings of the creature in the map.
void PatrolNpc::SetUserData(const UserNpcSave& save) {
    _placement = save.Data.value_or(NpcLevelPlacementData());
    _startPosition = Object().Position();
    // These values are replicated, because the other peers need them to show the creature.
    NpcId = _placement.NpcId;
    NpcLevel = _placement.NpcLevel;
    HasWaygateKey = _placement.HasWaygateKey;
    CanAttack = HasAbility(NpcAIType::EnableAttack);
}

void PatrolNpc::OnCreated() {
    BaseNpc::OnCreated();
    _hitBox = Object().Find("HitBox")->Get<BoxCollider>();
    _animator = Object().GetInChildren<Animator>();
}

void PatrolNpc::Spawned() {
    BaseNpc::Spawned();
    const std::string npcId = NpcId;
    _row = DataManager::GetNpcBaseData(npcId);
    if (!_row) {
        DebugPrint::LogError("PatrolNpc", "Npc base data is null: {0}", npcId);
        return Object().SetActive(false);
    }
    SetStats(StatsManager::MakeStats<NpcStatsStorage>(GetPlayerRef(), npcId, NpcLevel));
    SetSize();
    LoadEffects();
    SetLook();
    if (HasStateAuthority()) Reset();
}

// Sets the sizes of the body, which collides with the level, and of the hit box.
void PatrolNpc::SetSize() {
    CapsuleMover& mover = Mover().Controller();
    mover.SetHeight(_row->CapsuleColliderHeight);
    mover.SetRadius(_row->CapsuleColliderRadius);
    mover.SetOffset({0, _row->CapsuleColliderHeight / 2});
    mover.SetStepHeight(_row->CapsuleStepOffset);
    _hitBox->SetSize(_row->HitBoxSize);
    _hitBox->SetOffset({0, _row->HitBoxSize.y * _row->HitBoxOffset});
}

// Loads the effects of the attack and of the items that the creature can drop, so that they can appear
// without a delay.
void PatrolNpc::LoadEffects() const {
    const ItemData* attackItem = DataManager::Items.Find(_row->AttackItemId);
    if (CanAttack && attackItem)
        for (const int effectId : attackItem->EffectIds) LoadEffect(effectId);
    for (const int effectId : _dropEffectIds) LoadEffect(effectId);
}

// Sets the model, and places the health bar and the waygate key above the creature.
void PatrolNpc::SetLook() {
    Visual& visual = *_animator->Object().Get<Visual>();
    visual.SetAsset(_row->AssetPath);
    visual.Set("attacks", CanAttack && _row->AttackItemId != 0);
    if (_hpBarUI) _hpBarUI->Object().SetLocalPosition({0, _row->HpCanvasHeight});
    constexpr float keyAboveHpBar = 0.8f;  // cells
    _key->SetLocalPosition({0, _row->HpCanvasHeight + keyAboveHpBar});
    _key->SetActive(HasWaygateKey);
}

void PatrolNpc::OnEvent(const GamePhaseChangedEvent& event) {
    if (event.Phase == GamePhase::Countdown || event.Phase == GamePhase::RoundResult) Reset();
}

void PatrolNpc::OnEvent(const PlatformObjectEvent& event) {
    if (event.EventType == PlatformObjectEvent::E::AllDead) Reset();
}

// Puts the creature back to its start, alive and with full health.
void PatrolNpc::Reset() {
    if (!_row || !IsSpawned() || !HasStateAuthority()) return;
    for (const int buffId : AppliedBuffs()) RemoveStatusEffect(buffId);
    _direction = _placement.StartAngle >= 0 ? 1.f : -1.f;
    Mover().Reset();
    Mover().Teleport(_startPosition);
    Object().SetRotation(Quaternion::Look({_direction, 0}));
    CurrentHp = Stats().GetValue(StatType::MaxHp);
    StateType = Idle;
}

// ---------------------------------------------------------------------------------------------------- health

void PatrolNpc::OnCurrentHpChanged(float previousHp, float hp) {
    BaseNpc::OnCurrentHpChanged(previousHp, hp);
    const bool isHurt = hp < previousHp && CanBeHit() && StateType != Idle;
    if (isHurt && HasStateAuthority()) StateType = hp > 0 ? Damage : Die;
}

void PatrolNpc::UpdateHpUI() {
    if (_hpBarUI) _hpBarUI->RefreshUI(CurrentHp, Stats().GetValue(StatType::MaxHp), StateType != Die);
}

void PatrolNpc::OnStateTypeChanged() {
    BaseNpc::OnStateTypeChanged();
    const NpcStateType state = StateType;
    const bool isAlive = state != Die;
    _hitBox->SetEnabled(isAlive);
    Mover().Controller().SetEnabled(isAlive);
    if (_hpBarUI) _hpBarUI->Object().SetActive(isAlive);
    _key->SetActive(isAlive && HasWaygateKey);
    const bool isAsleep = state == NotInCameraFov;
    if (!isAsleep) _animator->SetTrigger(EnumName(state));
    if (state == Attack) Sounds->Play(SoundName::NpcAttack, Object(), SameClipPlayType::StopAndPlay);
    if (isAlive) return;
    Sounds->Play(SoundName::NpcDeath, SameClipPlayType::MultiPlay);
    if (HasStateAuthority()) DropItems();
}

// Drops a random item or nothing, and also the waygate key if the creature carries it.
void PatrolNpc::DropItems() const {
    // An item on the ground is an effect. The index is a random number from 0 to 99, so each effect in the
    // list has a chance of 1 percent. If the index is after the end of the list, no item is dropped.
    const size_t index = size_t(RulesRandom().Int(0, 100));
    const bool dropsItem = index < _dropEffectIds.size();
    const EffectData* item = dropsItem ? DataManager::EffectData.Find(_dropEffectIds[index]) : nullptr;
    if (item) SpawnEffect(*item, {.Place = Object().Position() + Vector3::Up() * 0.5f});
    WaygateManager* waygates = WaygateManager::Instance->Get();
    if (waygates && HasWaygateKey) waygates->DropKey(Object().Position() + Vector3::Up());
}

// --------------------------------------------------------------------------------------- contact with heroes

bool PatrolNpc::IsPrickly() const {
    return _row && _row->IsPrickly;
}

Vector3 PatrolNpc::HitBoxTopPosition() const {
    const Bounds box = _hitBox->WorldBounds();
    return {Object().Position().x, box.Max().y};
}

void PatrolNpc::CollisionWithHero(OVHeroController& hero) {
    HurtByTouch(hero, _row->CollisionSkillId, Object().Position(), GetPlayerRef(), Layer("Npc").Number());
}

}  // namespace Orvanta
