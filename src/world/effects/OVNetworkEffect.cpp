#include "effects/OVNetworkEffect.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <nlohmann/json.hpp>

#include "collision/CapsuleMover.h"
#include "collision/Queries.h"
#include "core/Angle.h"
#include "data/effects/EffectData.h"
#include "data/localization/LocalizationManager.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillLevelData.h"
#include "data/sounds/SoundData.h"
#include "effects/SpawnEffect.h"
#include "foundations/Parameters.h"
#include "interfaces/ScreenEffects.h"
#include "interfaces/Sounds.h"
#include "match/hud/WorldEffectTextUIEvent.h"
#include "match/players/AgentManager.h"
#include "match/pools/ShowEffect.h"
#include "match/records/GamePlayDataManager.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "show/Visual.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "simulation/movement/RotateByParentVelocity.h"
#include "simulation/teams/TeamManager.h"

namespace Orvanta {

// ------------------------------------------------------------------------------------------------- the spawn

void OVNetworkEffect::SetData(const GameObject* root, int effectDataId, int itemId, int skillLevel,
    const SkillData* skill, std::optional<Vector3> worldPosition) {
    const Agent* owner = FindAgent(NetObject()->InputAuthority());
    NetworkData = {owner ? owner->GetNetworkId() : NetworkId{}, skill ? skill->ID : 0,
        std::max(1, skillLevel), effectDataId};
    LifeTimer = TickTimer::FromSeconds(Row().LifeTime);
    EffectState = OVEffectState::Spawned;
    _itemId = itemId;
    const NetworkObject* hanger = root && !Row().ParentName.empty() ? root->Get<NetworkObject>() : nullptr;
    if (hanger) ParentRoot = hanger->Id();
    Place(root, worldPosition.value_or(Vector3{}));
}

// Places the effect in front of its root, on the side to which the root looks.
void OVNetworkEffect::Place(const GameObject* root, Vector3 worldPosition) {
    const EffectData& row = Row();
    const float side = root && root->Forward().x < 0 ? -1.f : 1.f;
    const auto turned = [side](Vector3 way) { return Vector3{way.x * side, way.y, way.z}; };
    Object().SetPosition((root ? root->Position() : Vector3{}) + worldPosition + turned(row.Position));
    Face(turned(row.MoveDirection));
}

void OVNetworkEffect::SetDirectionFromAngle(float degrees) {
    Face(Quaternion::FromEuler({0, 0, degrees}) * Row().MoveDirection);
}

void OVNetworkEffect::Face(Vector3 direction) {
    _direction = direction;
    const bool left = direction.x < 0;
    const float climb = AngleOf({std::abs(direction.x), direction.y});
    Object().SetRotation(
        Quaternion::FromEuler({0, left ? 180.f : 0.f, climb}) * Quaternion::FromEuler(Row().Rotation));
}

void OVNetworkEffect::Spawned() {
    const EffectData& row = Row();
    HangOnParent();
    Object().SetLocalScale(row.Scale);
    if (auto* box = Object().Get<BoxCollider>()) box->SetSize(row.Size);
    if (auto* circle = Object().Get<CircleCollider>()) circle->SetRadius(row.Size.x / 2);
    _activationTimer = TickTimer::FromSeconds(_activationDelay);
    if (Parameters().contains("destruction_type"))
        _skillDestructionData = DataManager::SkillDestructionData.Find(
            GetEnum<DestructionType>(Parameters(), "destruction_type"));

    ShowTier();
    ShowWhose();
    if (const EffectUIData* picture = DataManager::EffectUIData.Find(row.StartUIEffectId))
        ScreenEffects->Show(*picture, Object().Position(), &Object());
    for (const int sound : {row.StartSoundId, row.IdleSoundId})
        if (sound >= 0) Sounds->Play(sound, Object(), SameClipPlayType::MultiPlay);
    if (row.RotateByParentVelocity) Object().GetOrAdd<RotateByParentVelocity>().SetController(Owner());
    Show();
    if (HasStateAuthority()) Begin();
}

void OVNetworkEffect::HangOnParent() {
    const NetworkObject* root = Runner().Find(ParentRoot);
    GameObject* hook = root ? root->Object().FindBelow(Row().ParentName) : nullptr;
    if (!hook) return;
    Object().SetParent(hook);
    Object().SetLocalPosition(Row().Position);
    Object().SetLocalRotation(Quaternion::FromEuler(Row().Rotation));
    using enum FixRotation::Type;
    Object().GetOrAdd<FixRotation>().FixType = Row().FollowRootRotation ? None : IgnoreDirection;
}

// A template can have several children, one for each tier of the skill. Shows only the child of this tier.
void OVNetworkEffect::ShowTier() const {
    const size_t tier = size_t(Parameter("effect_tier"));
    for (size_t i = 0; tier > 0 && i < Object().Children().size(); ++i)
        Object().Children()[i]->SetActive(i + 1 == tier);
}

// Outlines the effect in the colour of its owner, or in white if that is the local player.
void OVNetworkEffect::ShowWhose() const {
    const OVHeroController* owner = AgentManager::Get(OwnerPlayer());
    if (!owner) return;
    const Color color = owner->HasInputAuthority() ? Color{1, 1, 1, 1} : owner->GetPlayerColor();
    for (Visual* visual : Object().GetAll<Visual>(Inactive::Include)) {
        visual->Set("lineColor", color);
        visual->Set("lineWidth", 7.f);
    }
}

// -------------------------------------------------------------------------------------------------- the tick

void OVNetworkEffect::Tick() {
    if (!HasStateAuthority() || !_activationTimer.ExpiredOrNotRunning()) return;
    std::erase_if(_tickCollisions, [](const auto& one) { return one.second.Expired(); });
    if (EffectState == OVEffectState::Spawned) Move();
    if (EffectState == OVEffectState::Spawned && LifeTimer->ExpiredOrNotRunning())
        Finish(OVEffectState::Expired);
}

void OVNetworkEffect::AfterTick() {
    if (HasStateAuthority() && EffectState != OVEffectState::Spawned) Runner().Despawn(NetObject());
}

void OVNetworkEffect::OnTriggerStay(Collider& other) {
    const bool counts = IsSpawned() && HasStateAuthority() && EffectState == OVEffectState::Spawned &&
                        _activationTimer.ExpiredOrNotRunning() &&
                        !_tickCollisions.contains(other.CreationNumber());
    if (counts) TakeContact(other);
}

void OVNetworkEffect::TakeContact(const Collider& other) {
    constexpr float pause = 0.25f;  // seconds for which a collider is ignored after a hit
    if (other.Object().GetLayer() == Layer("Ground") && !other.IsTrigger()) OnGround();
    Agent* agent = other.Object().Get<Agent>();
    const bool isHit = agent && MayHit(*agent) && OnHit(*agent);
    const IDestruction* object = other.Object().Get<IDestruction>();
    const bool breaks = object && GetDestructionResult(*object);
    if (breaks) OnDestruction();
    if (isHit || breaks) _tickCollisions[other.CreationNumber()] = TickTimer::FromSeconds(pause);
}

bool OVNetworkEffect::MayHit(const Agent& agent, Spare spare) const {
    const bool isSpared = (Row().IgnoreNPC && agent.IsNpc()) ||
                          (spare == Spare::AsItsRowSays && Row().IgnoreOwner && IsOwner(agent));
    return agent.IsValid() && !isSpared;
}

void OVNetworkEffect::OnDestruction() {
    if (EffectState == OVEffectState::Spawned) Finish(OVEffectState::Destroy);
}

// --------------------------------------------------------------------------------------------------- the end

void OVNetworkEffect::Despawned() {
    ShowHits();
    End();
    if (EffectState == OVEffectState::Destroy)
        WorldEffectTextUIEvent::Trigger(WorldEffectTextUIEvent::E::Show, Object().Position(),
            LocalizationManager::Get("object_break"), {1, 0, 0, 1}, 1);
    if (HasStateAuthority()) Record();
}

void OVNetworkEffect::OnEnabled() {
    StartListening();
}

void OVNetworkEffect::OnDisabled() {
    StopListening();
}

void OVNetworkEffect::OnEvent(const GamePhaseChangedEvent& event) {
    const bool isOver = event.Phase == GamePhase::POTG || event.Phase == GamePhase::RoundResult;
    if (isOver && IsSpawned()) LifeTimer = {};
}

void OVNetworkEffect::OnEvent(const PlatformObjectEvent& event) {
    if (!IsSpawned()) return;
    const bool isOwner = event.PlayerRef == NetObject()->InputAuthority();
    if (isOwner || event.EventType == PlatformObjectEvent::E::AllDead) LifeTimer = {};
}

void OVNetworkEffect::Record() const {
    const PlayerRef player = NetObject()->InputAuthority();
    if (_hitPlayerRefs.empty() || !player || _itemId == 0) return;
    GamePlayDataManager& records = GamePlayDataManager::Instance();
    records.UpdateGamePlayData(player, MissionType::ItemAttack,
        {MissionMeasureType::Count, 1, {{MissionPropertyType::TargetCount, int(_hitPlayerRefs.size())}}});
    for (const PlayerRef hit : _hitPlayerRefs)
        records.UpdateGamePlayData(hit, MissionType::ItemHit, {MissionMeasureType::Count, 1, {}});
}

// --------------------------------------------------------------------------------------- for derived classes

void OVNetworkEffect::HitWithSkill(Agent& target) {
    _hitPlayerRefs.insert(target.GetPlayerRef());
    target.ApplyEffects(BuffsFor(target), OwnerPlayer(), Parameter("target_damage"));
    ShowHitOn(target);
}

bool OVNetworkEffect::HitOnce(Agent& target) {
    if (_hitPlayerRefs.contains(target.GetPlayerRef())) return false;
    HitWithSkill(target);
    return true;
}

static const LayerMask& WhomTheyHit() {
    static const LayerMask layers{"Player", "Npc"};
    return layers;
}

void OVNetworkEffect::HitAllAround(Vector3 size, Spare spare) {
    std::array<Ref<Collider>, 10> room;
    HitAllOf(OverlapBox(Object().Position(), size * 0.5f, WhomTheyHit(), room), spare);
}

void OVNetworkEffect::HitAllWithin(float radius) {
    std::array<Ref<Collider>, 10> room;
    HitAllOf(OverlapCircle(Object().Position(), radius, WhomTheyHit(), room), Spare::AsItsRowSays);
}

void OVNetworkEffect::HitAllOf(std::span<const Ref<Collider>> found, Spare spare) {
    for (const Ref<Collider>& other : found) {
        Agent* agent = other ? other->Object().Get<Agent>() : nullptr;
        if (agent && MayHit(*agent, spare)) HitWithSkill(*agent);
    }
}

void OVNetworkEffect::Explode(Spare spare) {
    // Its scene or its session has ended, not the effect itself.
    if (EffectState == OVEffectState::Spawned) return;
    ShowEndEffect();
    if (HasStateAuthority()) HitAllAround(GetVector3(Parameters(), "explosion_size"), spare);
}

BuffList OVNetworkEffect::BuffsFor(
    const Agent& target, std::string_view id, std::string_view duration) const {
    BuffList buffs = BuffsOfSkill(NetworkData->SkillId, NetworkData->SkillLevel, target.GetNetworkId(),
        NetworkData->OwnerId, id, duration);
    // An attached effect pushes targets away from its parent.
    const NetworkObject* hanger = Runner().Find(ParentRoot);
    for (auto& [buff, data] : buffs) {
        data.EffectId = NetObject()->Id();
        data.HitPosition = (hanger ? hanger->Object() : Object()).Position();
        data.Direction = _direction;
    }
    return buffs;
}

bool OVNetworkEffect::HasAnyOf(const Agent& target, const BuffList& buffs) const {
    return std::ranges::any_of(
        buffs, [&target](const auto& buff) { return target.HasStatusEffect(buff.second.BuffId); });
}

void OVNetworkEffect::BuffOwner(std::string_view id, std::string_view duration) {
    if (Agent* owner = Owner()) owner->ApplyEffects(BuffsFor(*owner, id, duration));
}

void OVNetworkEffect::BoostOwner() const {
    Agent* owner = Owner();
    const float speed = Parameter("boost_speed");
    if (owner && speed > 0)
        BoostTrigger::StartBoost({.Kind = BoostController::KindType::SmallBoost,
            .Agent = *owner,
            .Velocity = owner->Object().Forward() * speed,
            .Silent = true});
}

void OVNetworkEffect::ShowHitAt(Vector3 place) {
    HitPlace = place;
    Hits += 1;
}

void OVNetworkEffect::ShowHitOn(const Agent& target) {
    ShowHitAt(target.Object().Position() + target.NetworkCC().Controller().Offset());
}

// Called when Hits changes, and before the effect is removed, because hits may have come in its last tick.
void OVNetworkEffect::ShowHits() {
    if (std::exchange(_hitsShown, Hits) != Hits) ShowHitEffect(HitPlace);
}

static void ShowWithSound(int effectDataId, int pictureId, int soundId, Vector3 at) {
    if (const EffectData* effect = DataManager::EffectData.Find(effectDataId)) GenerateEffect(*effect, at);
    if (const EffectUIData* picture = DataManager::EffectUIData.Find(pictureId))
        ScreenEffects->Show(*picture, at);
    if (soundId >= 0) Sounds->Play(soundId, at, SameClipPlayType::MultiPlay);
}

// The player who owns the effect hears the sound Hit instead of Hurt.
void OVNetworkEffect::ShowHitEffect(Vector3 at) const {
    const SoundData* sound = DataManager::GetSound(Row().HitSoundId);
    const bool isOwn = Owner() && Owner() == OVHeroController::Local->Get();
    const bool isOwnHit = isOwn && sound && sound->Name == SoundName::Hurt;
    ShowWithSound(Row().HitEffectId, Row().HitUIEffectId, isOwnHit ? -1 : Row().HitSoundId, at);
    // The same sound as for a HitActionEvent.
    if (isOwnHit) Sounds->Play(SoundName::Hit, at, SameClipPlayType::Skip);
}

void OVNetworkEffect::ShowEndEffect() const {
    ShowWithSound(Row().EndEffectId, Row().EndUIEffectId, Row().EndSoundId, Object().Position());
}

NetworkObject* OVNetworkEffect::SpawnNext(int effectDataId) const {
    const EffectData* next = DataManager::EffectData.Find(effectDataId);
    if (!next) return nullptr;
    return SpawnEffect(*next, {.Owner = NetObject()->InputAuthority(),
                                  .Place = Object().Position(),
                                  .Skill = DataManager::Skills.Find(NetworkData->SkillId),
                                  .SkillLevel = NetworkData->SkillLevel,
                                  .ItemId = _itemId});
}

// ------------------------------------------------------------------------------------------------ properties

const EffectData& OVNetworkEffect::Row() const {
    static const EffectData none;
    const EffectData* row = DataManager::EffectData.Find(NetworkData->EffectDataId);
    return row ? *row : none;
}

Agent* OVNetworkEffect::Owner() const {
    return FindAgent(Runner(), NetworkData->OwnerId);
}

PlayerRef OVNetworkEffect::OwnerPlayer() const {
    const Agent* owner = Owner();
    return owner ? owner->GetPlayerRef() : PlayerRef{};
}

bool OVNetworkEffect::IsOwner(const Agent& agent) const {
    return agent.GetPlayerRef() == NetObject()->InputAuthority();
}

bool OVNetworkEffect::IsFriendly(const Agent& agent) const {
    const TeamManager* teams = OV::TeamManager->Get();
    return teams && teams->IsFriendly(NetObject()->InputAuthority(), NetObject()->Id(), agent.GetPlayerRef());
}

const Json& OVNetworkEffect::Parameters() const {
    return DataManager::GetSkillParameters(NetworkData->SkillId, NetworkData->SkillLevel);
}

float OVNetworkEffect::Parameter(std::string_view name) const {
    return GetFloat(Parameters(), name);
}

}  // namespace Orvanta
