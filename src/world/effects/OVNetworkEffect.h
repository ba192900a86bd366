#pragma once

#include <map>
#include <optional>
#include <set>
#include <span>

#include "core/Json.h"
#include "effects/destruction/IDestruction.h"
#include "effects/status/BuffList.h"
#include "level/objects/PlatformObjectEvent.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "network/NetworkBehaviour.h"
#include "network/TickTimer.h"

namespace Orvanta {

class Agent;
class Collider;
struct EffectData;
struct SkillData;

// Spawned lasts until the effect ends. The other states tell why it has ended: its time was over, it has hit
// something, or another effect has destroyed it.
enum class OVEffectState { Expired, Spawned, Hit, Destroy };

// Who has created an effect, with which skill, and the id of its row in EffectData.tsv. This is replicated
// and doesn't change after the spawn.
struct OVEffectData {
    NetworkId OwnerId;
    int32_t SkillId = 0;
    int32_t SkillLevel = 1;
    int32_t EffectDataId = 0;
};

// An object that skills, items and level objects create in a race: a projectile, a trap, a shield. It ends
// when its lifetime is over, its owner dies or another effect destroys it; most also end when they hit
// something. The authority moves it and determines what it hits. All peers show it and play its sounds, as
// its row in EffectData.tsv says. Derived classes only add what is special about them:
//
//     class MiniBooster final : public OVNetworkEffect {
//         void Begin() override { BoostOwner(); }
//     };
//     REGISTER_COMPONENT(MiniBooster)
//
// Its strength comes from the parameters of the skill that created it: Parameter("target_damage"). Effects
// that fly derive from Projectile.
class OVNetworkEffect : public NetworkBehaviour,
                        public IDestruction,
                        Listeners<GamePhaseChangedEvent, PlatformObjectEvent> {
public:
    Replicated<OVEffectData> NetworkData{this, "NetworkData"};
    Replicated<TickTimer> LifeTimer{this, "LifeTimer"};
    Replicated<OVEffectState> EffectState{this, "EffectState"};
    Replicated<NetworkId> ParentRoot{this, "ParentRoot"};  // the object to which it is attached, if any

    // Call this before the spawn. The effect appears at its table row's offset from `root` or, if `root` is
    // null, from `worldPosition`. `itemId` is 0 if the effect doesn't come from an item, and `skill` is null
    // if it doesn't come from a skill.
    virtual void SetData(const GameObject* root, int effectDataId, int itemId, int skillLevel,
        const SkillData* skill, std::optional<Vector3> worldPosition = {});
    // Sets the direction of the effect to the one in its table row, turned by this angle.
    void SetDirectionFromAngle(float degrees);

    const SkillDestructionData* GetDestructionData() const override { return _skillDestructionData; }
    void OnDestruction() override;
    // Returns true if conveyor belts carry the effect.
    bool IsAffectedByPlatformObject() const { return _isAffectedByPlatformObject; }
    virtual bool IsHeavy() const { return true; }  // true if it presses pressure plates

protected:
    // --- overridden by effects, and called on the authority
    virtual void Begin() {}
    virtual void Move() {}  // called in each tick
    // Called while an agent touches the effect. Returns true if the effect has hit the agent. This isn't
    // called for the same agent again until a moment later. The default implementation hits each agent only
    // once.
    virtual bool OnHit(Agent& target) { return HitOnce(target); }
    virtual void OnGround() {}  // called while it touches solid ground
    // --- overridden by effects, and called on all peers
    virtual void AdjustLook() {}  // called after the spawn
    virtual void End() {}         // called before the effect is removed; EffectState tells the reason

    // --- for derived classes, on the authority
    void HitWithSkill(Agent& target);  // applies the skill's buffs and damage, and shows the hit
    bool HitOnce(Agent& target);       // returns false if the target has been hit before
    // Whether the owner is immune to the effect. AsInTable: if the effect's table row says so. None: never.
    enum class OwnerImmunity { AsInTable, None };
    void HitAllAround(Vector3 size, OwnerImmunity immunity = OwnerImmunity::AsInTable);
    void HitAllWithin(float radius);
    // Call this in End(). Shows the explosion on all peers; on the authority, also hits all agents within the
    // skill's "explosion_size".
    void Explode(OwnerImmunity immunity = OwnerImmunity::AsInTable);
    bool HasAnyBuff(const Agent& target, const BuffList& buffs) const;
    // Returns the buffs from the skill's list "buffs", ready to be applied to `target`. In each entry of the
    // list, the field `idField` contains the id of a buff, and `durationField` its duration in seconds.
    BuffList BuffsFor(const Agent& target, std::string_view idField = "buff_id",
        std::string_view durationField = "buff_duration") const;
    // Gives the owner buffs from the skill's list "buffs". BuffsFor explains the parameters.
    void GiveBuffsToOwner(
        std::string_view idField = "owner_buff_id", std::string_view durationField = "owner_buff_duration");
    void BoostOwner() const;  // forward, at the skill's "boost_speed"
    void ShowHitAt(Vector3 position);
    void ShowHitOn(const Agent& target);
    // Spawns another effect at the position of this one, with the same owner, skill and item. Returns null if
    // that fails.
    NetworkObject* SpawnNext(int effectDataId) const;
    void Finish(OVEffectState state) { EffectState = state; }

    // --- properties
    const EffectData& TableRow() const;  // the effect's row in EffectData.tsv
    Agent* Owner() const;                // null if there is none, or if it was despawned
    PlayerRef OwnerPlayer() const;       // invalid if Owner() is null
    bool IsOwner(const Agent& agent) const;
    bool IsFriendly(const Agent& agent) const;
    const Json& Parameters() const;
    float Parameter(std::string_view name) const;
    Vector3 Direction() const { return _direction; }
    void Face(Vector3 direction);  // turns the effect; its model is drawn facing right

    // --- shown on this peer only
    void ShowHitEffect(Vector3 at) const;
    void ShowEndEffect() const;

    void Spawned() override;
    void Despawned() override;

private:
    Replicated<MilliVector3> HitPlace{this, "HitPlace"};
    Replicated<int> Hits{this, "Hits", &OVNetworkEffect::ShowNewHit};

    void OnEnabled() override;
    void OnDisabled() override;
    void Tick() final;
    void AfterTick() final;
    void OnTriggerStay(Collider& other) final;
    void OnEvent(const GamePhaseChangedEvent& event) override;
    void OnEvent(const PlatformObjectEvent& event) override;

    void PlaceInFrontOf(Vector3 origin, bool isFacingLeft);
    void AttachToParent();
    void SetSize();
    void ShowSkillTier() const;
    void ShowOwnersOutline() const;
    void ShowStartEffect() const;
    void ShowNewHit();
    void HandleContact(const Collider& other);
    bool CanHit(const Agent& agent, OwnerImmunity immunity = OwnerImmunity::AsInTable) const;
    void HitAgents(std::span<const Ref<Collider>> colliders, OwnerImmunity immunity);
    void RecordHits() const;
    void EndLifetime() { LifeTimer = {}; }  // the effect expires in the next tick

    float _activationDelay = 0;  // seconds after the spawn in which it doesn't move, hit or expire
    bool _isAffectedByPlatformObject = false;
    TEMPLATE_FIELDS(_activationDelay, _isAffectedByPlatformObject)

    const SkillDestructionData* _skillDestructionData = nullptr;
    Vector3 _direction{1, 0};
    TickTimer _activationTimer;
    // Colliders that the effect has just hit, by their CreationNumber(). The effect ignores each of them
    // until its timer has expired.
    std::map<uint32_t, TickTimer> _ignoredColliders;
    std::set<PlayerRef> _hitPlayerRefs;
    int _itemId = 0;
    int _shownHits = 0;
};

}  // namespace Orvanta
