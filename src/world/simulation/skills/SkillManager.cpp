/*
 * Keeps an entry for each player key, with the skill ids in combo order and a reference to the
 * component that holds the cooldowns. Cooldown calls look up the entry and are passed on to that
 * component; no cooldown is stored here. ConnectTrigger or AddSkill creates the entry, so it can
 * exist without a trigger or without ids, and callers check for both. Connect the trigger before
 * adding skills, because ConnectTrigger doesn't hand over ids that were added earlier.
 */
#include "simulation/skills/SkillManager.h"

#include <algorithm>
#include <map>
#include <vector>

#include "data/heroes/HeroData.h"
#include "data/skills/SkillData.h"

namespace Orvanta::SkillManager {

namespace {

struct PlayerSkills {
    Ref<SkillTrigger> Trigger;
    std::vector<int> Ids;  // of the skills, in the order of the combo
};
PerGameInstance<std::map<std::string, PlayerSkills, std::less<>>> _players;  // by player key

// The pointer leads into the map. It survives the insertion of other players, but not Remove or
// Clear for this one.
PlayerSkills* Find(std::string_view playerKey) {
    const auto found = _players->find(playerKey);
    return found == _players->end() ? nullptr : &found->second;
}

SkillTrigger* FindTrigger(std::string_view playerKey) {
    const PlayerSkills* player = Find(playerKey);
    return player ? player->Trigger.Get() : nullptr;
}

}  // namespace

void Clear() {
    _players->clear();
}

void ConnectTrigger(std::string_view playerKey, SkillTrigger& trigger) {
    PlayerSkills& player = (*_players)[std::string(playerKey)];
    if (!player.Trigger) player.Trigger = &trigger;
}

void AddSkill(PlayerRef player, int skillId) {
    const SkillData* skill = DataManager::Skills.Find(skillId);
    const std::string key = ToText(player);
    // Skipping known ids keeps the combo order intact: adding 11, 12, 11 leaves 11, 12, so the
    // last skill is still 12.
    if (!skill || HasSkill(key, skillId)) return;
    (*_players)[key].Ids.push_back(skillId);
    if (SkillTrigger* trigger = FindTrigger(key)) trigger->AddTriggerData(player, *skill);
}

void Remove(std::string_view playerKey) {
    const auto found = _players->find(playerKey);
    if (found != _players->end()) _players->erase(found);
}

bool HasSkill(std::string_view playerKey, int skillId) {
    const PlayerSkills* player = Find(playerKey);
    return player && std::ranges::find(player->Ids, skillId) != player->Ids.end();
}

bool IsSkillReady(std::string_view playerKey, int skillId) {
    const SkillTrigger* trigger = FindTrigger(playerKey);
    return trigger && trigger->IsSkillReady(skillId);
}

// Returns true if the last skill of the player's combo has cooled down.
bool ExpiredLastSkill(std::string_view playerKey) {
    const PlayerSkills* player = Find(playerKey);
    return player && player->Trigger && !player->Ids.empty() &&
           player->Trigger->GetCooldown(player->Ids.back()).IsReady();
}

NetworkSkillData GetSkillCooldown(std::string_view playerKey, int skillId) {
    const SkillTrigger* trigger = FindTrigger(playerKey);
    // For a player without a trigger, the default value has no running timer and so counts as
    // ready, whereas IsSkillReady returns false.
    return trigger ? trigger->GetCooldown(skillId) : NetworkSkillData{};
}

void UpdateSkillData(std::string_view playerKey, int skillId, NetworkSkillData data) {
    if (SkillTrigger* trigger = FindTrigger(playerKey)) trigger->UpdateSkillData(skillId, data);
}

bool StartCooldown(std::string_view playerKey, int skillId) {
    SkillTrigger* trigger = FindTrigger(playerKey);
    return trigger && trigger->StartCooldown(skillId);
}

bool StartComboCooldown(std::string_view playerKey, const SkillData& skill) {
    SkillTrigger* trigger = FindTrigger(playerKey);
    return trigger && trigger->StartComboCooldown(skill);
}

void StartLastSkillCooldown(std::string_view playerKey) {
    const PlayerSkills* player = Find(playerKey);
    // Calling back() on an empty list is undefined, so this check must stay ahead of it.
    if (!player || !player->Trigger || player->Ids.empty()) return;
    const int lastId = player->Ids.back();
    ResetCooldownParentSkillAll(playerKey, lastId);
    // With the ids 11, 12, 13, the cooldowns of 11 and 12 have just ended and that of 13 starts
    // here. If 13 is still cooling down, the trigger refuses and its timer runs on.
    player->Trigger->StartComboCooldown(DataManager::Skills[lastId]);
}

void ResetCooldownParentSkillAll(std::string_view playerKey, int skillId) {
    const PlayerSkills* player = Find(playerKey);
    if (!player || !player->Trigger) return;
    for (const int id : player->Ids)
        if (id != skillId) player->Trigger->ResetCooldown(id);
}

void RecoveryGauge(PlayerRef player, int heroId, float amount) {
    SkillTrigger* trigger = FindTrigger(ToText(player));
    const HeroData* hero = DataManager::GetHero(heroId);
    if (!trigger || !hero) return;
    // The amount shortens the cooldown of the skill that is paid from the gauge. In a combo, this is the
    // second skill, because the first one costs nothing.
    const int nextId = DataManager::Skills[hero->SkillId].NextId;
    // If skill 20 has the NextId 21, the amount goes to 21; if its NextId is 0, it goes to 20
    // itself.
    const bool isCombo = nextId >= 1;
    trigger->RecoveryGauge(player, isCombo ? nextId : hero->SkillId, amount);
}

}  // namespace Orvanta::SkillManager
