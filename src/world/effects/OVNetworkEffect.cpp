/*
 * Runs the life of a spawned effect, from its placement to its removal, as a base for more
 * specific effects. SetData stores the ids of owner, skill and table row, from which the other
 * methods look up what they need. The peer with state authority then moves the effect, handles
 * contacts and decides when it ends, while looks and sounds are not limited to that peer.
 * EffectState links the steps: it starts as Spawned, any other value stops movement and contacts,
 * and AfterTick then despawns the object.
 */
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

// Sets the kind and the owner of the effect, starts its lifetime and places it. The owner is the agent of the
// player who has the input authority. `root` is the object from which the effect starts, such as the runner
// who has used an item. Effects with a ParentName in their table row stay attached to `root`.
void OVNetworkEffect::SetData(const GameObject* root, int effectDataId, int itemId, int skillLevel,
    const SkillData* skill, std::optional<Vector3> worldPosition) {
    const Agent* owner = FindAgent(NetObject()->InputAuthority());
    // Only ids are stored, so owner and skill are looked up again at each use. Without an owner or
    // a skill the ids stay empty or 0. A skill level below 1 is raised to 1.
    NetworkData = {.OwnerId = owner ? owner->GetNetworkId() : NetworkId{},
        .SkillId = skill ? skill->ID : 0,
        .SkillLevel = std::max(1, skillLevel),
        .EffectDataId = effectDataId};
    const EffectData& row = TableRow();  // the row whose id NetworkData contains now
    LifeTimer = TickTimer::FromSeconds(row.LifeTime);
    EffectState = OVEffectState::Spawned;
    _itemId = itemId;
    const bool isAttachedToRoot = !row.ParentName.empty();
    const NetworkObject* networkedRoot = root ? root->Get<NetworkObject>() : nullptr;
    // This only notes the id of the root. AttachToParent uses it later, when Spawned runs.
    if (isAttachedToRoot && networkedRoot) ParentRoot = networkedRoot->Id();

    // A root takes precedence over worldPosition. With neither, the effect starts at the zero
    // vector.
    const Vector3 origin = root ? root->Position() : worldPosition.value_or(Vector3{});
    const bool isRootFacingLeft = root && root->Forward().x < 0;
    PlaceInFrontOf(origin, isRootFacingLeft);
}

// Places the effect at its table row's offset from `origin`, and sets its direction. The row is written for a
// root that faces right. If the root faces left, offset and direction are mirrored.
void OVNetworkEffect::PlaceInFrontOf(Vector3 origin, bool isFacingLeft) {
    const float side = isFacingLeft ? -1.f : 1.f;
    // Only x changes its sign: an offset of (2, 1, 0) becomes (-2, 1, 0) for a root that faces
    // left.
    const auto toThatSide = [side](Vector3 vector) { return Vector3{vector.x * side, vector.y, vector.z}; };
    Object().SetPosition(origin + toThatSide(TableRow().Position));
    Face(toThatSide(TableRow().MoveDirection));
}

// Turns the direction as it stands in the table row, without the mirroring of PlaceInFrontOf, so
// the angle alone decides the side. With a row direction of (1, 0, 0), 180 degrees gives a
// direction to the left.
void OVNetworkEffect::SetDirectionFromAngle(float degrees) {
    Face(Quaternion::FromEuler({0, 0, degrees}) * TableRow().MoveDirection);
}

// Stores the direction, which BuffsFor hands on to the targets, and turns the object to match.
// Leftward directions get a half turn around y instead of a slope beyond 90 degrees, so the effect
// is mirrored and not upside down. For (-1, 1, 0), facing is 180 and the slope is that of (1, 1),
// 45 degrees. A direction with x = 0 counts as facing right.
void OVNetworkEffect::Face(Vector3 direction) {
    _direction = direction;
    const float facing = direction.x < 0 ? 180.f : 0.f;
    const float slope = AngleOf({std::abs(direction.x), direction.y});
    // The row's own rotation is on the right of the product, so it applies first, within the
    // effect's own axes.
    Object().SetRotation(
        Quaternion::FromEuler({0, facing, slope}) * Quaternion::FromEuler(TableRow().Rotation));
}

void OVNetworkEffect::Spawned() {
    AttachToParent();
    SetSize();
    // The delay counts from here, whereas the lifetime has been running since SetData. Until the
    // delay is over, Tick and OnTriggerStay do nothing, so a long delay uses up part of the
    // lifetime.
    _activationTimer = TickTimer::FromSeconds(_activationDelay);
    if (Parameters().contains("destruction_type"))
        _skillDestructionData = DataManager::SkillDestructionData.Find(
            GetEnum<DestructionType>(Parameters(), "destruction_type"));

    ShowSkillTier();
    ShowOwnersOutline();
    ShowStartEffect();
    if (TableRow().RotateByParentVelocity) Object().GetOrAdd<RotateByParentVelocity>().SetController(Owner());
    // Derived classes override these functions.
    AdjustLook();
    // Comes last, so that Begin() finds the effect attached, sized and with its timer and
    // destruction data set.
    if (HasStateAuthority()) Begin();
}

void OVNetworkEffect::SetSize() {
    Object().SetLocalScale(TableRow().Scale);
    if (auto* box = Object().Get<BoxCollider>()) box->SetSize(TableRow().Size);
    // Size holds full extents, so a Size.x of 3 gives a circle with the radius 1.5.
    if (auto* circle = Object().Get<CircleCollider>()) circle->SetRadius(TableRow().Size.x / 2);
}

// Replaces the place that SetData chose with one relative to the named child of the root. If the
// root or the child can't be found, the effect keeps its place in the world.
void OVNetworkEffect::AttachToParent() {
    const NetworkObject* root = Runner().Find(ParentRoot);
    GameObject* parent = root ? root->Object().FindBelow(TableRow().ParentName) : nullptr;
    if (!parent) return;
    Object().SetParent(parent);
    Object().SetLocalPosition(TableRow().Position);
    Object().SetLocalRotation(Quaternion::FromEuler(TableRow().Rotation));
    using enum FixRotation::Type;
    // With FollowRootRotation the effect turns along with its parent. Otherwise FixRotation is
    // told to ignore the direction.
    Object().GetOrAdd<FixRotation>().FixType = TableRow().FollowRootRotation ? None : IgnoreDirection;
}

// If the skill has tiers, the template has a child for each of them. Shows only the child for the current
// tier.
void OVNetworkEffect::ShowSkillTier() const {
    const size_t tier = size_t(Parameter("effect_tier"));  // 1 is the first child
    if (tier == 0) return;                                 // the skill has no tiers
    // Tiers count from 1 and children from 0: tier 2 shows the child at index 1 and hides the
    // others.
    for (size_t i = 0; i < Object().Children().size(); ++i) Object().Children()[i]->SetActive(i + 1 == tier);
}

// Outlines the effect in the colour of its owner, or in white if that is the local player.
void OVNetworkEffect::ShowOwnersOutline() const {
    const OVHeroController* owner = AgentManager::Get(OwnerPlayer());
    if (!owner) return;
    constexpr Color white{1, 1, 1, 1};
    constexpr float lineWidth = 7;
    const Color color = owner->HasInputAuthority() ? white : owner->GetPlayerColor();
    // Inactive visuals are included, so those that are switched on later already have their
    // outline.
    for (Visual* visual : Object().GetAll<Visual>(Inactive::Include)) {
        visual->Set("lineColor", color);
        visual->Set("lineWidth", lineWidth);
    }
}

void OVNetworkEffect::ShowStartEffect() const {
    // An id without a row shows nothing, and a negative sound id is silent. The screen effect also
    // receives the object itself, not just its position.
    if (const EffectUIData* screenEffect = DataManager::EffectUIData.Find(TableRow().StartUIEffectId))
        ScreenEffects->Show(*screenEffect, Object().Position(), &Object());
    for (const int soundId : {TableRow().StartSoundId, TableRow().IdleSoundId})
        if (soundId >= 0) Sounds->Play(soundId, Object(), SameClipPlayType::MultiPlay);
}

// -------------------------------------------------------------------------------------------------- the tick

void OVNetworkEffect::Tick() {
    if (!HasStateAuthority() || !_activationTimer.ExpiredOrNotRunning()) return;
    // Once its entry is gone, a collider that still touches the effect can be hit again.
    std::erase_if(_ignoredColliders, [](const auto& ignored) { return ignored.second.Expired(); });
    if (EffectState == OVEffectState::Spawned) Move();
    // The state is tested again because Move may have finished the effect. An end that it has
    // already reached must not be replaced by Expired.
    if (EffectState == OVEffectState::Spawned && LifeTimer->ExpiredOrNotRunning())
        Finish(OVEffectState::Expired);
}

// The object is removed here and not where the state changes, because the code that ends an effect
// may still use it afterwards. HandleContact, for example, writes to _ignoredColliders after
// OnDestruction.
void OVNetworkEffect::AfterTick() {
    if (HasStateAuthority() && EffectState != OVEffectState::Spawned) Runner().Despawn(NetObject());
}

void OVNetworkEffect::OnTriggerStay(Collider& other) {
    if (!IsSpawned() || !HasStateAuthority()) return;
    const bool isActive = EffectState == OVEffectState::Spawned && _activationTimer.ExpiredOrNotRunning();
    // Colliders are known by their creation number, so an entry never refers to an object that is
    // already gone.
    const bool isIgnored = _ignoredColliders.contains(other.CreationNumber());
    if (isActive && !isIgnored) HandleContact(other);
}

// One contact can count in several ways: as ground, as a hit on an agent and as something that
// destroys the effect. Only the last two make the collider ignored for a while. After a hit at
// 1.00 s, the same collider counts again from about 1.25 s. If OnHit returns false, the collider
// is tried again at the next contact.
void OVNetworkEffect::HandleContact(const Collider& other) {
    constexpr float ignoredAfterHit = 0.25f;  // seconds
    if (other.Object().GetLayer() == Layer("Ground") && !other.IsTrigger()) OnGround();
    Agent* agent = other.Object().Get<Agent>();
    bool hasHitAgent = false;
    if (agent && CanHit(*agent)) hasHitAgent = OnHit(*agent);

    const IDestruction* destroyer = other.Object().Get<IDestruction>();
    const bool isDestroyedByOther = destroyer && GetDestructionResult(*destroyer);
    if (isDestroyedByOther) OnDestruction();
    if (hasHitAgent || isDestroyedByOther)
        _ignoredColliders[other.CreationNumber()] = TickTimer::FromSeconds(ignoredAfterHit);
}

bool OVNetworkEffect::CanHit(const Agent& agent, OwnerImmunity immunity) const {
    const bool isIgnoredNpc = TableRow().IgnoreNPC && agent.IsNpc();
    // Any immunity value other than AsInTable lets the effect hit its owner even if the row says
    // IgnoreOwner.
    const bool isImmuneOwner =
        immunity == OwnerImmunity::AsInTable && TableRow().IgnoreOwner && IsOwner(agent);
    return agent.IsValid() && !isIgnoredNpc && !isImmuneOwner;
}

void OVNetworkEffect::OnDestruction() {
    // The hit handled just before in the same contact may have ended the effect. The first end
    // counts.
    if (EffectState == OVEffectState::Spawned) Finish(OVEffectState::Destroy);
}

// --------------------------------------------------------------------------------------------------- the end

void OVNetworkEffect::Despawned() {
    // This must come before End(), so that the last hit is shown before whatever the derived class
    // shows at the end.
    ShowNewHit();  // because the effect may have hit something in its last tick
    End();
    const bool hasBroken = EffectState == OVEffectState::Destroy;  // another effect has destroyed it
    if (hasBroken) {
        constexpr Color red{1, 0, 0, 1};
        constexpr float duration = 1;  // seconds
        WorldEffectTextUIEvent::Trigger(WorldEffectTextUIEvent::E::Show, Object().Position(),
            LocalizationManager::Get("object_break"), red, duration);
    }
    if (HasStateAuthority()) RecordHits();
}

void OVNetworkEffect::OnEnabled() {
    StartListening();
}

void OVNetworkEffect::OnDisabled() {
    StopListening();
}

void OVNetworkEffect::OnEvent(const GamePhaseChangedEvent& event) {
    // Effects must not go on into the phases after the round.
    const bool isOver = event.Phase == GamePhase::POTG || event.Phase == GamePhase::RoundResult;
    if (isOver && IsSpawned()) EndLifetime();
}

void OVNetworkEffect::OnEvent(const PlatformObjectEvent& event) {
    if (!IsSpawned()) return;
    const bool isOwner = event.PlayerRef == NetObject()->InputAuthority();
    // An event of the owner ends the effect whatever its type, while AllDead ends it whoever the
    // event names.
    if (isOwner || event.EventType == PlatformObjectEvent::E::AllDead) EndLifetime();
}

// Records the effect's hits for the missions of the attacker and of the hit players. Only hits by items
// count.
void OVNetworkEffect::RecordHits() const {
    const PlayerRef attacker = NetObject()->InputAuthority();
    const bool isFromItem = _itemId != 0;
    // An item id of 0 means that no item was used. Without a hit or an attacker there is nothing
    // to record either.
    if (_hitPlayerRefs.empty() || !attacker || !isFromItem) return;
    GamePlayDataManager& records = GamePlayDataManager::Instance();
    // With three hit players, the attacker gets one update with a TargetCount of 3, and each of
    // the three players gets an update with a count of 1.
    records.UpdateGamePlayData(attacker, MissionType::ItemAttack,
        {MissionMeasureType::Count, 1, {{MissionPropertyType::TargetCount, int(_hitPlayerRefs.size())}}});
    for (const PlayerRef hitPlayer : _hitPlayerRefs)
        records.UpdateGamePlayData(hitPlayer, MissionType::ItemHit, {MissionMeasureType::Count, 1, {}});
}

// --------------------------------------------------------------------------------------- for derived classes

void OVNetworkEffect::HitWithSkill(Agent& target) {
    _hitPlayerRefs.insert(target.GetPlayerRef());
    target.ApplyEffects(BuffsFor(target), OwnerPlayer(), Parameter("target_damage"));
    ShowHitOn(target);
}

// Shares its memory with HitWithSkill, so a player whom an area hit has already reached is refused
// here too. Returns false in that case and applies nothing.
bool OVNetworkEffect::HitOnce(Agent& target) {
    if (_hitPlayerRefs.contains(target.GetPlayerRef())) return false;
    HitWithSkill(target);
    return true;
}

static const LayerMask& AgentLayers() {
    // Built at the first call and then reused, so the layer names are resolved only once.
    static const LayerMask layers{"Player", "Npc"};
    return layers;
}

void OVNetworkEffect::HitAllAround(Vector3 size, OwnerImmunity immunity) {
    std::array<Ref<Collider>, 10> buffer;
    // `size` is the full size of the box, and half of it goes to each side of the effect's
    // position: a width of 4 reaches 2 to the left and 2 to the right. The buffer limits a call to
    // 10 colliders.
    HitAgents(OverlapBox(Object().Position(), size * 0.5f, AgentLayers(), buffer), immunity);
}

void OVNetworkEffect::HitAllWithin(float radius) {
    std::array<Ref<Collider>, 10> buffer;
    HitAgents(OverlapCircle(Object().Position(), radius, AgentLayers(), buffer), OwnerImmunity::AsInTable);
}

void OVNetworkEffect::HitAgents(std::span<const Ref<Collider>> colliders, OwnerImmunity immunity) {
    for (const Ref<Collider>& other : colliders) {
        // The reference is tested before use because it can be empty, and colliders without an
        // agent are skipped.
        Agent* agent = other ? other->Object().Get<Agent>() : nullptr;
        if (agent && CanHit(*agent, immunity)) HitWithSkill(*agent);
    }
}

// Shows the explosion on each peer that calls it, but hits only with state authority. The state
// must have left Spawned before the call.
void OVNetworkEffect::Explode(OwnerImmunity immunity) {
    // Don't explode if the effect is only removed because its scene or session ends. The state is still
    // Spawned then.
    if (EffectState == OVEffectState::Spawned) return;
    ShowEndEffect();
    if (HasStateAuthority()) HitAllAround(GetVector3(Parameters(), "explosion_size"), immunity);
}

BuffList OVNetworkEffect::BuffsFor(
    const Agent& target, std::string_view idField, std::string_view durationField) const {
    // The list starts with the buffs of the skill at this level. The loop below adds what only the
    // effect knows: its id, where it hit and in which direction it flew.
    BuffList buffs = BuffsOfSkill(NetworkData->SkillId, NetworkData->SkillLevel, target.GetNetworkId(),
        NetworkData->OwnerId, idField, durationField);
    // Targets are pushed away from the hit position. For an attached effect, this is the position of its
    // parent.
    const NetworkObject* parent = Runner().Find(ParentRoot);
    for (auto& [buff, data] : buffs) {
        data.EffectId = NetObject()->Id();
        data.HitPosition = (parent ? parent->Object() : Object()).Position();
        data.Direction = _direction;
    }
    return buffs;
}

// Compares by BuffId, so a status effect from another source counts as well. An empty list gives
// false.
bool OVNetworkEffect::HasAnyBuff(const Agent& target, const BuffList& buffs) const {
    return std::ranges::any_of(
        buffs, [&target](const auto& buff) { return target.HasStatusEffect(buff.second.BuffId); });
}

void OVNetworkEffect::GiveBuffsToOwner(std::string_view idField, std::string_view durationField) {
    // The owner is the target here, and no damage is passed along with the buffs.
    if (Agent* owner = Owner()) owner->ApplyEffects(BuffsFor(*owner, idField, durationField));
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

// Only notes the place and counts up; ShowNewHit does the showing. Because it is a count, a second
// hit at the same place still differs from the first.
void OVNetworkEffect::ShowHitAt(Vector3 position) {
    HitPlace = position;
    Hits += 1;
}

void OVNetworkEffect::ShowHitOn(const Agent& target) {
    // The controller's offset moves the hit from the origin of the target's object to where its
    // body is.
    ShowHitAt(target.Object().Position() + target.NetworkCC().Controller().Offset());
}

// Shows the latest hit, unless this peer has already shown it.
void OVNetworkEffect::ShowNewHit() {
    // If Hits goes from 2 to 4 between two calls, one hit is shown, at the latest place.
    if (_shownHits == Hits) return;
    _shownHits = Hits;
    ShowHitEffect(HitPlace);
}

// Any negative id is silent in ShowWithSound.
static constexpr int NoSound = -1;

// The three parts are independent: an unknown effect id doesn't keep the screen effect or the
// sound from starting.
static void ShowWithSound(int effectDataId, int screenEffectId, int soundId, Vector3 position) {
    if (const EffectData* effect = DataManager::EffectData.Find(effectDataId))
        GenerateEffect(*effect, position);
    if (const EffectUIData* screenEffect = DataManager::EffectUIData.Find(screenEffectId))
        ScreenEffects->Show(*screenEffect, position);
    if (soundId >= 0) Sounds->Play(soundId, position, SameClipPlayType::MultiPlay);
}

// Shows a hit and plays its sound. If this is the sound Hurt, the player who owns the effect hears the sound
// Hit instead, because another runner was hurt.
void OVNetworkEffect::ShowHitEffect(Vector3 at) const {
    const SoundData* sound = DataManager::GetSound(TableRow().HitSoundId);
    // Owner() is tested by itself first. Otherwise an effect without an owner would count as the
    // local player's when there is no local runner, since both would be null.
    const bool isLocalOwner = Owner() && Owner() == OVHeroController::Local->Get();
    const bool replacesHurt = isLocalOwner && sound && sound->Name == SoundName::Hurt;
    ShowWithSound(
        TableRow().HitEffectId, TableRow().HitUIEffectId, replacesHurt ? NoSound : TableRow().HitSoundId, at);
    // A HitActionEvent can play the same sound at this moment. With Skip, the player hears it only once.
    if (replacesHurt) Sounds->Play(SoundName::Hit, at, SameClipPlayType::Skip);
}

void OVNetworkEffect::ShowEndEffect() const {
    ShowWithSound(
        TableRow().EndEffectId, TableRow().EndUIEffectId, TableRow().EndSoundId, Object().Position());
}

// Hands on the same player, skill, level and item, so the next effect continues the same use.
// Returns null if the table has no such effect.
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

const EffectData& OVNetworkEffect::TableRow() const {
    // Stands in for an id without a row, so callers needn't check for null. It is static because
    // the function returns a reference to it.
    static const EffectData defaultRow;
    // The row is looked up at each call, because references to rows become invalid when the tables
    // are loaded again.
    const EffectData* row = DataManager::EffectData.Find(NetworkData->EffectDataId);
    return row ? *row : defaultRow;
}

Agent* OVNetworkEffect::Owner() const {
    return FindAgent(Runner(), NetworkData->OwnerId);
}

PlayerRef OVNetworkEffect::OwnerPlayer() const {
    // The agent may be gone while its effect still exists. The result is then an empty PlayerRef.
    const Agent* owner = Owner();
    return owner ? owner->GetPlayerRef() : PlayerRef{};
}

// Compares the player with the input authority and not the agent's id with OwnerId, so it works
// even if Owner() finds no agent.
bool OVNetworkEffect::IsOwner(const Agent& agent) const {
    return agent.GetPlayerRef() == NetObject()->InputAuthority();
}

bool OVNetworkEffect::IsFriendly(const Agent& agent) const {
    const TeamManager* teams = OV::TeamManager->Get();
    // Without a team manager nobody counts as friendly.
    return teams && teams->IsFriendly(NetObject()->InputAuthority(), NetObject()->Id(), agent.GetPlayerRef());
}

const Json& OVNetworkEffect::Parameters() const {
    return DataManager::GetSkillParameters(NetworkData->SkillId, NetworkData->SkillLevel);
}

float OVNetworkEffect::Parameter(std::string_view name) const {
    return GetFloat(Parameters(), name);
}

}  // namespace Orvanta
