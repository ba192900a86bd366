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

// The cooldown of a skill.
struct NetworkSkillData {
    TickTimer Cooldown;

    bool IsReady() const { return Cooldown.ExpiredOrNotRunning(); }
    void StartCooldown(float seconds) { Cooldown = TickTimer::FromSeconds(seconds); }
    void RecoveryGauge(float seconds);  // shortens a cooldown that is running
};

// Stores the cooldowns of a hero's skills, and takes the cost of a skill from the skill gauge. The gauge is a
// stat, which isn't replicated, so the authority and the runner's client each have a gauge of their own. Only
// the authority starts cooldowns.
class SkillTrigger final : public NetworkBehaviour, Listener<SkillTriggerEvent> {
public:
    static constexpr int MaxComboLength = 3;

    using Builders = std::map<SkillTriggerActionType, std::unique_ptr<ITriggerActionBuilder>>;
    static inline PerGameInstance<Builders> ActionBuilders;

    void AddTriggerData(PlayerRef player, const SkillData& skill);  // adds a skill, which is ready at once
    bool IsSkillReady(int skillId) const;
    bool CanUse(const SkillData& skill) const;  // true if the gauge and the cooldowns allow its use
    NetworkSkillData GetCooldown(int skillId) const {
        return _skills.Find(skillId).value_or(NetworkSkillData{});
    }
    void UpdateSkillData(int skillId, NetworkSkillData data) { _skills.Set(skillId, data); }

    // Pays for the use of a skill from the gauge, and starts a cooldown until the gauge is sufficient again.
    // Returns false if the skill isn't ready or the gauge isn't sufficient.
    bool StartCooldown(int skillId);
    // Called when any skill is used. Calls StartCooldown for a Normal skill. A Combo skill costs nothing from
    // the gauge and only starts a cooldown. Returns false if the skill can't be used now.
    bool StartComboCooldown(const SkillData& skill);
    void ResetCooldown(int skillId);
    // While the skill is cooling down, adds to the gauge and shortens the cooldown. Does nothing if the skill
    // is ready. Called on the authority, which replicates the amount to the runner's client.
    void RecoveryGauge(PlayerRef player, int skillId, float amount);

private:
    StatsStorage& Stats() const;
    bool AreAllSkillsReady() const;
    static void AddToGauge(StatsStorage& stats, float amount);
    void OnRecovered(float previous, float current);
    void Spawned() override { StartListening(); }
    void Despawned() override;
    void OnEvent(const SkillTriggerEvent& event) override;

    ReplicatedDictionary<int, NetworkSkillData, MaxComboLength> _skills{this, "_skills"};
    // The sum of all amounts that RecoveryGauge has added. When the sum grows, the runner's client adds the
    // difference to its own gauge.
    Replicated<float> _totalRecovered{this, "_totalRecovered", &SkillTrigger::OnRecovered};
    PlayerRef _player;
};

}  // namespace Orvanta
