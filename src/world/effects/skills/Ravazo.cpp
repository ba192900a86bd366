#include <vector>

#include "data/buffs/BuffData.h"
#include "data/effects/EffectData.h"
#include "effects/status/shields/CountShieldEffect.h"
#include "effects/thrown/Projectile.h"
#include "effects/thrown/Seeker.h"
#include "match/players/AgentManager.h"
#include "objects/GameObject.h"
#include "show/Visual.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

// Ghosts that circle around Ravazo. Each one blocks a single hit, or hits a single agent that comes too near.
class RavazoActiveSkillEffect final : public OVNetworkEffect {
    Replicated<int> RemainedGhostCount{this, "RemainedGhostCount"};

    void Begin() override {
        RemainedGhostCount = int(Parameter("ghost_count"));
        GiveBuffsToOwner();
        AddGhostOnBuff();
        const Ref<RavazoActiveSkillEffect> self = this;
        const auto onBlocked = [self] {
            if (self) self->UseGhost();
        };
        if (CountShieldEffect* shield = OwnerShield()) shield->SetData(RemainedGhostCount, onBlocked);
    }
    bool OnHit(Agent& target) override {
        if (!HitOnce(target)) return false;
        CountShieldEffect* shield = OwnerShield();
        if (shield && target.IsNpc()) shield->OnBlockNpc();
        UseGhost();
        return true;
    }
    void UseGhost() {
        RemainedGhostCount -= 1;
        if (RemainedGhostCount <= 0) Finish(OVEffectState::Hit);
    }
    void Render() override {
        for (Visual* visual : Object().GetAll<Visual>()) visual->Set("ghosts", float(RemainedGhostCount));
    }
    void End() override {
        // A normal end sets another state. If it is still Spawned, the scene or the session ends.
        if (EffectState == OVEffectState::Spawned) return;
        ShowEndEffect();
        if (!HasStateAuthority() || !Owner()) return;
        if (OwnerShield()) Owner()->RemoveStatusEffect(BuffType::CountShield);
        Owner()->RemoveStatusEffect(GhostOnBuff());
    }

    // Returns the id of the buff that Ravazo has while at least one ghost is left. 0 if the skill has no such
    // buff.
    int GhostOnBuff() const { return int(Parameter("ghost_on_buff_id")); }
    void AddGhostOnBuff() const {
        Agent* owner = Owner();
        const BuffData* buff = DataManager::Buffs.Find(GhostOnBuff());
        if (!owner || !buff) return;
        const NetworkId ownerId = owner->GetNetworkId();
        const auto data = ObjectActionData::Lasting(TableRow().LifeTime, buff->ID, ownerId, ownerId);
        owner->ApplyEffects({{buff, data}});
    }

    CountShieldEffect* OwnerShield() const {
        constexpr BuffType shieldTypes[] = {BuffType::CountShield};
        const Agent* owner = Owner();
        return owner ? dynamic_cast<CountShieldEffect*>(owner->GetStatusEffect(shieldTypes)) : nullptr;
    }
};
REGISTER_COMPONENT(RavazoActiveSkillEffect)

// A ghost that follows one target for "homing_time" seconds, and then flies straight on.
class RavazoGhostEffect final : public Projectile {
public:
    void SetTarget(Agent& target) { _target = &target; }

private:
    void Begin() override { _homingTimer = TickTimer::FromSeconds(Parameter("homing_time")); }
    void Move() override {
        if (_homingTimer.Expired()) _target = {};
        if (!_target) return Fly(Direction() * Parameter("move_speed"));
        const Vector3 direction =
            Seeker::TurnTowards(*_target, Direction(), Object().Position(), Parameter("rotate_speed"));
        Fly(direction * Parameter("homing_move_speed"));
    }

    Ref<Agent> _target;
    TickTimer _homingTimer;
};
REGISTER_COMPONENT(RavazoGhostEffect)

// Sends out ghosts one after the other, each to a different runner. If there are more ghosts than runners,
// the remaining ghosts follow creatures nearby.
class RavazoSkillRootEffect final : public OVNetworkEffect {
    void Begin() override {
        const size_t ghostCount = size_t(Parameter("ghost_count"));
        for (OVHeroController* runner : AgentManager::AllAgents())
            if (_targets.size() < ghostCount && !IsOwner(*runner) && runner->IsTargetOn())
                _targets.push_back(runner);
        for (Agent* npc : NpcsNear(Object().Position()))
            if (_targets.size() < ghostCount) _targets.push_back(npc);
    }
    void Move() override {
        if (_targets.empty() || !_spawnTimer.ExpiredOrNotRunning()) return;
        const Ref<Agent> target = _targets.front();
        _targets.erase(_targets.begin());
        const NetworkObject* ghost = target ? SpawnNext(TableRow().EndEffectId) : nullptr;
        if (ghost) ghost->Object().Get<RavazoGhostEffect>()->SetTarget(*target);
        _spawnTimer = TickTimer::FromSeconds(Parameter("ghost_spawn_delay"));
    }

    std::vector<Ref<Agent>> _targets;
    TickTimer _spawnTimer;
};
REGISTER_COMPONENT(RavazoSkillRootEffect)

}  // namespace Orvanta
