/*
 * Collects effect requests between ticks and spawns them together, all owned by the player with
 * input authority over this object.
 */
#include "simulation/skills/AnimationEventHandler.h"

#include "effects/SpawnEffect.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkObject.h"

namespace Orvanta {

REGISTER_COMPONENT(AnimationEventHandler)

void AnimationEventHandler::OnEvent(const SkillData& skill, const EffectData& effect) {
    if (HasStateAuthority()) _spawnQueue.emplace_back(&skill, &effect);
}

void AnimationEventHandler::Tick() {
    // Emptying the member before the loop means a request is spawned once, and one that arrives
    // during spawning waits for the next tick.
    const auto queuedEffects = std::exchange(_spawnQueue, {});
    const PlayerRef owner = NetObject()->InputAuthority();
    const Participant* player = PlayerManager::Get(owner);
    for (const auto& [skill, effect] : queuedEffects)
        SpawnEffect(*effect, {.Owner = owner,
                                 .Root = &NetObject()->Object(),
                                 .Skill = skill,
                                 .SkillLevel = player ? player->HeroLevel : 1});
}

}  // namespace Orvanta
