#pragma once

#include "core/Ref.h"
#include "events/EventBus.h"
#include "match/players/Participant.h"

namespace Orvanta {

class GameObject;

// Asks for a runner. Without a place he starts where the rules of the mode want him.
struct OVHeroSpawnEvent {
    enum class E { Spawn, SpawnAtPosition };
    E EventType = E::Spawn;
    int HeroId = 0;
    int SkinId = 0;
    Orvanta::PlayerRef PlayerRef;
    Ref<GameObject> SpawnPosition;

    static void Trigger(
        E type, int heroId, int skinId, Orvanta::PlayerRef player, Ref<GameObject> spawnPosition = {}) {
        Post(OVHeroSpawnEvent{type, heroId, skinId, player, spawnPosition});
    }
    // As whom the player has chosen.
    static void Trigger(const Participant& player) {
        Trigger(E::Spawn, player.HeroID, player.SkinID, player.GetPlayerRef());
    }
};

}  // namespace Orvanta
