#pragma once

#include <map>
#include <memory>

#include "core/GameInstance.h"
#include "events/EventBus.h"
#include "network/NetworkBehaviour.h"
#include "network/ReplicatedDictionary.h"
#include "network/TickTimer.h"
#include "simulation/skills/SkillTriggerEvent.h"
#include "simulation/skills/actions/ITriggerAction.h"

namespace Orvanta {

class StatsStorage;
struct SkillData;

// How long a skill takes until it can be used again.
struct NetworkSkillData {
    TickTimer Cooldown;

    bool IsReady() const { return Cooldown.ExpiredOrNotRunning(); }
    void StartCooldown(float seconds) { Cooldown = TickTimer::FromSeconds(seconds); }
    void RecoveryGauge(float seconds);  // shortens one that is running
};

// The cooldowns of a hero's skills, and the gauge that pays for them. The gauge is a stat, so each peer that runs the
// hero pays from its own; only the authority starts cooldowns.
class SkillTrigger final : public NetworkBehaviour, Listener<SkillTriggerEvent> {
public:
    static constexpr int Most = 3;  // the longest chain

    using Builders = std::map<SkillTriggerActionType, std::unique_ptr<ITriggerActionBuilder>>;
    static inline const PerGame<Builders> ActionBuilders;

    void AddTriggerData(PlayerRef player, const SkillData& skill);
    bool IsSkillReady(int skillId) const;
    bool CanUse(const SkillData& skill) const;  // now, as the first of its chain
    NetworkSkillData GetCooldown(int skillId) const {
        return _skills.Find(skillId).value_or(NetworkSkillData{});
    }
    void UpdateSkillData(int skillId, NetworkSkillData data) { _skills.Set(skillId, data); }

    // False if the skill can't be used now. Normal ones cost gauge, and are ready when it holds their cost again.
    bool StartCooldown(int skillId);
    bool StartComboCooldown(const SkillData& skill);
    void ResetCooldown(int skillId);
    // Something gives more than time does, to a skill that isn't ready. The authority says so, to the player's own peer too.
    void RecoveryGauge(PlayerRef player, int skillId, float amount);

private:
    StatsStorage& Stats() const;
    static void AddToGauge(StatsStorage& stats, float amount);
    void OnRecovered(float before, float now);
    void Spawned() override { StartListening(); }
    void Despawned() override;
    void OnEvent(const SkillTriggerEvent& event) override;

    ReplicatedDictionary<int, NetworkSkillData, Most> _skills{this, "_skills"};
    Replicated<float> _recovered{
        this, "_recovered", &SkillTrigger::OnRecovered};  // in all, beyond what time gave
    PlayerRef _player;
};

}  // namespace Orvanta
