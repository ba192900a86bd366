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

enum class OVEffectState { Expired, Spawned, Hit, Destroy };

// What all peers know of an effect from its spawn on.
struct OVEffectData {
    NetworkId OwnerId;
    int32_t SkillId = 0;
    int32_t SkillLevel = 1;
    int32_t EffectDataId = 0;
};

// What a skill, an item or a level object sends into the race. It flies, lies or hangs on somebody until its time is
// over, it is spent, something breaks it, or its owner dies. The authority moves it and says whom it hits; everybody
// sees and hears what its row in EffectData.tsv has for that. A kind of effect says only what it does itself:
//
//     class MiniBooster final : public OVNetworkEffect {
//         void Begin() override { BoostOwner(); }
//     };
//     REGISTER_COMPONENT(MiniBooster)
//
// How strong it is comes from the skill that sent it: Parameter("target_damage"). What flies is a Projectile.
class OVNetworkEffect : public NetworkBehaviour,
                        public IDestruction,
                        Listeners<GamePhaseChangedEvent, PlatformObjectEvent> {
public:
    Replicated<OVEffectData> NetworkData{this, "NetworkData"};
    Replicated<TickTimer> LifeTimer{this, "LifeTimer"};
    Replicated<OVEffectState> EffectState{this, "EffectState"};
    Replicated<NetworkId> ParentRoot{this, "ParentRoot"};  // on whom it hangs

    // Before it is spawned. Without a root it needs a place in the world. Item 0 is none, and so is no skill.
    virtual void SetData(const GameObject* root, int effectDataId, int itemId, int skillLevel,
        const SkillData* skill, std::optional<Vector3> worldPosition = {});
    // Its row's direction, turned. For those who aim.
    void SetDirectionFromAngle(float degrees);

    const SkillDestructionData* GetDestructionData() const override { return _skillDestructionData; }
    void OnDestruction() override;
    // Whether conveyor belts take it along.
    bool IsAffectedByPlatformObject() const { return _isAffectedByPlatformObject; }
    virtual bool IsHeavy() const { return true; }  // where it lies, it presses plates

protected:
    // --- what a kind of effect says, where the authority is
    virtual void Begin() {}
    virtual void Move() {}  // in each tick
    // Somebody touches it. True if that counts; then it is a while until he can be hit again. Most hit everybody once.
    virtual bool OnHit(Agent& target) { return HitOnce(target); }
    virtual void OnGround() {}  // it touches solid ground
    // --- and on all peers
    virtual void Show() {}  // when it is there
    virtual void End() {}   // EffectState tells why

    // --- what many of them do, on the authority
    void HitWithSkill(Agent& target);  // the skill's buffs and damage; everybody sees it
    bool HitOnce(Agent& target);       // the same, unless he has been hit before
    enum class Spare { AsItsRowSays, NotItsOwner };
    void HitAllAround(Vector3 size, Spare spare = Spare::AsItsRowSays);
    void HitAllWithin(float radius);
    void Explode(Spare spare = Spare::AsItsRowSays);  // at its end, on all peers
    bool HasAnyOf(const Agent& target, const BuffList& buffs) const;
    // The skill's buffs for somebody, by the names that they and their times have there.
    BuffList BuffsFor(const Agent& target, std::string_view id = "buff_id",
        std::string_view duration = "buff_duration") const;
    void BuffOwner(std::string_view id = "owner_buff_id", std::string_view duration = "owner_buff_duration");
    void BoostOwner() const;  // forward, with the skill's "boost_speed"
    void ShowHitAt(Vector3 place);
    void ShowHitOn(const Agent& target);
    NetworkObject* SpawnNext(int effectDataId) const;  // with the same skill; none if there is no such effect
    void Finish(OVEffectState state) { EffectState = state; }

    // --- what it is
    const EffectData& Row() const;
    Agent* Owner() const;           // none if he has gone
    PlayerRef OwnerPlayer() const;  // none then, too
    bool IsOwner(const Agent& agent) const;
    bool IsFriendly(const Agent& agent) const;
    const Json& Parameters() const;
    float Parameter(std::string_view name) const;
    Vector3 Direction() const { return _direction; }
    void Face(Vector3 direction);  // its model is drawn as if it flew to the right

    // --- on this peer alone
    void ShowHitEffect(Vector3 at) const;
    void ShowEndEffect() const;

    void Spawned() override;
    void Despawned() override;

private:
    Replicated<MilliVector3> HitPlace{this, "HitPlace"};
    Replicated<int> Hits{this, "Hits", &OVNetworkEffect::ShowHits};

    void OnEnabled() override;
    void OnDisabled() override;
    void Tick() final;
    void AfterTick() final;
    void OnTriggerStay(Collider& other) final;
    void OnEvent(const GamePhaseChangedEvent& event) override;
    void OnEvent(const PlatformObjectEvent& event) override;

    void Place(const GameObject* root, Vector3 worldPosition);
    void HangOnParent();
    void ShowTier() const;
    void ShowWhose() const;
    void ShowHits();
    void TakeContact(const Collider& other);
    bool MayHit(const Agent& agent, Spare spare = Spare::AsItsRowSays) const;
    void HitAllOf(std::span<const Ref<Collider>> found, Spare spare);
    void Record() const;

    float _activationDelay = 0;  // seconds; until then it neither moves nor hits nor ends
    bool _isAffectedByPlatformObject = false;
    TEMPLATE_FIELDS(_activationDelay, _isAffectedByPlatformObject)

    const SkillDestructionData* _skillDestructionData = nullptr;
    Vector3 _direction{1, 0};
    TickTimer _activationTimer;
    std::map<uint32_t, TickTimer> _tickCollisions;  // by their colliders: until when they don't count
    std::set<PlayerRef> _hitPlayerRefs;
    int _itemId = 0;
    int _hitsShown = 0;
};

}  // namespace Orvanta
