#pragma once

#include "core/Ref.h"
#include "events/EventBus.h"
#include "match/players/Participant.h"

namespace Orvanta {

class GameObject;

// Requests a runner for a player. If there is no SpawnPosition, the rules of the mode choose the place.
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
    // Requests a runner with the hero and skin that the player has chosen.
    static void Trigger(const Participant& player) {
        Trigger(E::Spawn, player.HeroID, player.SkinID, player.GetPlayerRef());
    }
};

}  // namespace Orvanta
