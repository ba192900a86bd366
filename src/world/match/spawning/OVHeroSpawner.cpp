#include "match/spawning/OVHeroSpawner.h"

#include "data/heroes/CharacterSkinData.h"
#include "data/heroes/HeroData.h"
#include "foundations/DebugPrint.h"
#include "match/players/AgentManager.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/GameObject.h"
#include "scenes/GameSceneManager.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

REGISTER_COMPONENT(OVHeroSpawner)

// Queues a request for a runner. Tick spawns the runner as soon as the level is loaded. Does nothing on
// clients.
void OVHeroSpawner::SpawnHero(
    int heroId, int skinId, PlayerRef player, Ref<GameObject> spawnPoint, const Callback& callback) {
    const bool canSpawn = IsSpawned() && HasStateAuthority();
    if (!canSpawn) return;
    _spawnQueue.push_back({.heroId = heroId,
        .skinId = skinId,
        .player = player,
        .spawnPoint = spawnPoint,
        .callback = callback});
}

void OVHeroSpawner::OnEvent(const OVHeroSpawnEvent& event) {
    const bool hasPosition = event.EventType == OVHeroSpawnEvent::E::SpawnAtPosition;
    SpawnHero(event.HeroId, event.SkinId, event.PlayerRef, hasPosition ? event.SpawnPosition : nullptr);
}

void OVHeroSpawner::Tick() {
    if (!GameSceneManager::IsReady()) return;
    const std::vector<SpawnInfo> requests = std::exchange(_spawnQueue, {});
    for (const SpawnInfo& request : requests) Spawn(request);
}

// Returns the place where a player's runner starts in this level, or null if there is none.
static GameObject* FindSpawnPoint(PlayerRef player) {
    const auto& getSpawnPoint = *OVHeroSpawner::GetSpawnPoint;
    return getSpawnPoint ? getSpawnPoint(player) : nullptr;
}

// Spawns the requested runner. Does nothing if the player already has one, or if there is no place for it.
void OVHeroSpawner::Spawn(const SpawnInfo& request) const {
    const HeroData* hero = DataManager::GetHero(request.heroId);
    GameObject* spawnPoint = request.spawnPoint.Get();
    if (!spawnPoint) spawnPoint = FindSpawnPoint(request.player);
    const bool hasRunner = AgentManager::Get(request.player);
    if (!hero || !spawnPoint || hasRunner) return;
    const auto& skins = DataManager::CharacterSkinData[hero->ID];
    const CharacterSkinData* skin = skins.Find(request.skinId);
    if (!skin) skin = &skins.begin()->second;  // each hero has at least one skin
    DebugPrint::Log("OVHeroSpawner", "Player {0} spawns {1} | {2}", request.player, hero->FullName(),
        spawnPoint->Position());
    const auto setHero = [&request](NetworkObject& networkObject) {
        networkObject.Object().Get<OVHeroController>()->DataID = request.heroId;
    };
    NetworkRunner& session = Runner();
    NetworkObject* spawned = session.Spawn(
        skin->AssetPath, spawnPoint->Position(), spawnPoint->Rotation(), request.player, setHero);
    if (spawned && request.callback) request.callback(*spawned);
}

}  // namespace Orvanta
