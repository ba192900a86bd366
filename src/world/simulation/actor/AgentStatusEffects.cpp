#include <algorithm>

#include "data/buffs/BuffData.h"
#include "effects/status/BaseStatusEffect.h"
#include "foundations/DebugPrint.h"
#include "scenes/GameSceneManager.h"
#include "simulation/OV.h"
#include "simulation/actor/Agent.h"
#include "simulation/stats/BuffEvent.h"
#include "simulation/stats/StatsStorage.h"

// A hit consists of damage and buffs. Status effects such as shields can block parts of it. Each status
// effect that has blocked something is notified once per hit.
//
// Only the authority has the status effects themselves. It replicates the buffs that cause them, so that all
// peers can show these buffs and find them with HasNetworkBuff.

namespace Orvanta {

namespace {

bool IsRoundRunning() {
    const GamePhase phase = OV::CurrentPhase();
    return phase == GamePhase::None || phase == GamePhase::Running || GameSceneManager::IsEditorScene();
}

// The status effects that have blocked damage or buffs of a hit. Each status effect is notified once, even if
// it has blocked several parts of the hit.
class BlockingEffects {
public:
    void Add(Agent& agent, int buffId) {
        const std::pair blocker(&agent, buffId);
        const bool isKnown = std::ranges::find(_blockingEffects, blocker) != _blockingEffects.end();
        if (!isKnown) _blockingEffects.push_back(blocker);
    }
    void NotifyOfBlockedHit(int attackerLayer, PlayerRef attacker) const {
        for (const auto& [agent, buffId] : _blockingEffects)
            if (BaseStatusEffect* effect = agent->GetStatusEffect(buffId))
                effect->OnBlockStatusOrDamage(attackerLayer, attacker);
    }

private:
    std::vector<std::pair<Agent*, int>> _blockingEffects;  // agents, each with the id of its buff
};

}  // namespace

// Applies the damage and then the buffs, unless a status effect blocks them. The damage is for this agent.
// The data of each buff says which agent gets the buff.
void Agent::ApplyEffects(const BuffList& buffs, PlayerRef attacker, float damage, int attackerLayer) {
    if (!IsSpawned() || !IsRoundRunning() || !CanBeHit()) return;
    BlockingEffects blockingEffects;
    float appliedDamage = 0;
    if (damage > 0) {
        if (const int blockingBuffId = TryBlockDamage()) {
            blockingEffects.Add(*this, blockingBuffId);
        } else {
            appliedDamage = ReduceDamage(damage);
            ApplyDamage(attacker, appliedDamage, /*showText=*/true);
        }
    }
    for (const auto& [buff, data] : buffs) {
        // Remove the earlier buffs that end by this buff or by damage, even if the new buff is blocked below.
        ErasePrevEffect(buff->Type, appliedDamage);
        std::unique_ptr<BaseStatusEffect> effect = InitStatusEffect(*buff, data);
        Agent* target = effect ? effect->Data().Target.Get() : nullptr;
        if (!target) continue;
        if (const int blockingBuffId = target->TryBlockStatusEffect(*buff))
            blockingEffects.Add(*target, blockingBuffId);
        else
            target->ApplyStatusEffect(data, std::move(effect));
    }
    blockingEffects.NotifyOfBlockedHit(attackerLayer, attacker);
}

// Returns the damage that is left after the reduction by the agent's stats.
float Agent::ReduceDamage(float damage) const {
    const float percent = Stats().GetValue(StatType::DecreaseDamagePercent);
    return percent > 0 ? std::max(0.f, damage * (1 - percent / 100)) : damage;
}

// Called for each buff of a hit, before the new buff is applied. Removes these earlier buffs of the agent:
// - buffs that end when a buff of the new type arrives
// - if the hit has caused damage, buffs that end by damage
// A hit without buffs removes none.
void Agent::ErasePrevEffect(BuffType newBuff, float damage) {
    for (const int buffId : AppliedBuffs()) {
        const BuffData& applied = DataManager::Buffs[buffId];
        const bool endsByBuff = std::ranges::find(applied.EraseTypes, newBuff) != applied.EraseTypes.end();
        const bool endsByDamage = damage > 0 && applied.EraseByDamage;
        if (endsByBuff || endsByDamage) RemoveStatusEffect(buffId);
    }
}

// Creates the status effect of a buff. Returns null if the buff is a stumble that the agent already has.
std::unique_ptr<BaseStatusEffect> Agent::InitStatusEffect(
    const BuffData& buff, const ObjectActionData& data) {
    const bool stumblesAlready = buff.Type == BuffType::Stumble && HasStatusEffect(data.BuffId);
    if (stumblesAlready && DataManager::Buffs[data.BuffId].Priority >= buff.Priority) return nullptr;
    std::unique_ptr<BaseStatusEffect> effect = NewStatusEffect(buff);
    effect->Init(Runner(), data.ToLocalData(Runner()));
    return effect;
}

std::unique_ptr<BaseStatusEffect> Agent::NewStatusEffect(const BuffData& buff) const {
    return MakeStatusEffect(buff.Type);
}

// ---------------------------------------------------------------------------- adding and removing

// Activates the effect of a buff. If the agent already has this buff, the new effect replaces the old one.
void Agent::ApplyStatusEffect(const ObjectActionData& data, std::unique_ptr<BaseStatusEffect> effect) {
    const int buffId = effect->Data().BuffId;
    RemoveStatusEffect(buffId);
    if (_networkStatusEffects.Size() == _networkStatusEffects.Capacity())
        return DebugPrint::LogError("StatusEffect",
            "Can't add buff {0} to {1}: it has the maximum number of buffs", buffId, GetPlayerRef());
    effect->Activate();
    _statusEffects.push_back({.buffId = buffId, .effect = std::move(effect)});
    _networkStatusEffects.Set(buffId, NetworkActionData(data));  // only the part that clients need
    if (OnAddBuffAction) OnAddBuffAction(buffId);
    BuffEvent::Trigger(BuffEvent::BuffEventTypes::Add, GetPlayerRef(), buffId);
}

void Agent::RemoveStatusEffect(int buffId) {
    const auto applied = std::ranges::find(_statusEffects, buffId, &AppliedEffect::buffId);
    if (applied == _statusEffects.end()) return;
    BaseStatusEffect& effect = *_effectsToDestroy.emplace_back(std::move(applied->effect));
    _statusEffects.erase(applied);
    _networkStatusEffects.Remove(buffId);
    BuffEvent::Trigger(BuffEvent::BuffEventTypes::Remove, GetPlayerRef(), buffId);
    effect.Deactivate();
}

void Agent::RemoveStatusEffect(BuffType type) {
    const BuffType types[] = {type};
    if (const BaseStatusEffect* effect = GetStatusEffect(types)) RemoveStatusEffect(effect->Data().BuffId);
}

// Called when the agent is despawned.
void Agent::EndStatusEffects() {
    // Empty the members before the loops, because the functions that are called there could change them.
    std::vector<AppliedEffect> activeEffects = std::exchange(_statusEffects, {});
    for (auto& [id, effect] : activeEffects) {
        effect->Deactivate();
        _effectsToDestroy.push_back(std::move(effect));  // not now: its own function may have called this one
    }
    const std::map<int, ShownBuff> shownBuffs = std::exchange(_shownBuffs, {});
    for (const auto& [id, shown] : shownBuffs)
        if (GameObject* object = shown.Object.Get()) object->SetActive(false);
    if (HasStateAuthority()) Stats().ClearBuffStats();
    BuffEvent::Trigger(BuffEvent::BuffEventTypes::RemoveAll, GetPlayerRef());
}

// Advances the status effects by one tick, and removes those that have expired. Returns false if a status
// effect blocks the agent's actions, even if this effect expires in this tick.
bool Agent::TickStatusEffects() {
    _effectsToDestroy.clear();  // those that have ended since the last tick
    bool canAct = true;
    std::vector<int> expiredBuffIds;
    for (const int buffId : AppliedBuffs()) {
        BaseStatusEffect* effect = GetStatusEffect(buffId);
        if (!effect) continue;  // another effect has removed this one
        const bool blocksActions = !effect->ShouldMove();
        if (blocksActions) canAct = false;
        effect->FixedUpdateNetwork();
        if (effect->Expired()) expiredBuffIds.push_back(buffId);
    }
    for (const int buffId : expiredBuffIds) RemoveStatusEffect(buffId);
    return canAct;
}

// ----------------------------------------------------------------------------------------- queries

// Returns the ids of the agent's buffs.
std::vector<int> Agent::AppliedBuffs() const {
    std::vector<int> buffIds;
    for (const auto& [buffId, effect] : _statusEffects) buffIds.push_back(buffId);
    return buffIds;
}

BaseStatusEffect* Agent::GetStatusEffect(int buffId) const {
    const auto applied = std::ranges::find(_statusEffects, buffId, &AppliedEffect::buffId);
    return applied == _statusEffects.end() ? nullptr : applied->effect.get();
}

BaseStatusEffect* Agent::GetStatusEffect(std::span<const BuffType> types) const {
    for (const auto& [buffId, effect] : _statusEffects) {
        const BuffData* buff = DataManager::Buffs.Find(buffId);
        const bool isWanted = buff && std::ranges::find(types, buff->Type) != types.end();
        if (isWanted) return effect.get();
    }
    return nullptr;
}

static constexpr int NoBuffId = 0;

int Agent::TryBlockStatusEffect(const BuffData& toBlock) const {
    for (const auto& [buffId, effect] : _statusEffects)
        if (effect->IsBlockStatusEffect(toBlock)) return buffId;
    return NoBuffId;
}

int Agent::TryBlockDamage() const {
    for (const auto& [buffId, effect] : _statusEffects)
        if (effect->IsBlockDamage()) return buffId;
    return NoBuffId;
}

bool Agent::IsBlockedByStatusEffect() const {
    return std::ranges::any_of(
        _statusEffects, [](const AppliedEffect& applied) { return !applied.effect->ShouldMove(); });
}

template <class Predicate>
bool Agent::HasNetworkBuff(const Predicate& isWanted) const {
    for (const auto& [buffId, data] : _networkStatusEffects) {
        const BuffData* buff = DataManager::Buffs.Find(buffId);
        if (buff && isWanted(*buff)) return true;
    }
    return false;
}

bool Agent::HasNetworkBuff(BuffType type) const {
    return HasNetworkBuff([type](const BuffData& buff) { return buff.Type == type; });
}

bool Agent::IsStatusInputBlocked() const {
    return HasNetworkBuff([](const BuffData& buff) { return buff.IsBlockInput; });
}

// ------------------------------------------------------------------------------- display on all peers

// Shows the buffs that are new, and stops showing those that have ended. On clients, also updates the stats.
void Agent::OnStatusEffectsChanged() {
    // Buffs change the agent's stats. On the authority, StatsStorage applies these changes. Clients apply
    // them here, because they need the stats to predict the movement.
    const bool needsBuffStats = !HasStateAuthority();
    const auto hasEnded = [this](const auto& shownBuff) {
        return !_networkStatusEffects.Contains(shownBuff.first);
    };
    for (const auto& shownBuff : _shownBuffs) {
        if (!hasEnded(shownBuff)) continue;
        const auto& [buffId, shown] = shownBuff;
        shown.Data.DeActiveObject(shown.Object.Get(), Runner());  // hides the buff
        if (needsBuffStats) Stats().RemoveBuff(buffId);
    }
    std::erase_if(_shownBuffs, hasEnded);
    for (const auto& [buffId, data] : _networkStatusEffects) {
        if (_shownBuffs.contains(buffId)) continue;
        GameObject* visibleObject = data.ActiveEffect(Runner());  // shows the buff
        _shownBuffs[buffId] = {.Data = data, .Object = visibleObject};
        if (needsBuffStats) Stats().AddBuff(buffId);
    }
}

}  // namespace Orvanta
