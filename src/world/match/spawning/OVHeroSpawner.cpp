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

void OVHeroSpawner::SpawnHero(
    int heroId, int skinId, PlayerRef player, Ref<GameObject> spawnPoint, const Callback& callback) {
    if (IsSpawned() && HasStateAuthority())
        _spawnQueue.push_back({heroId, skinId, player, spawnPoint, callback});
}

void OVHeroSpawner::OnEvent(const OVHeroSpawnEvent& event) {
    const bool hasPlace = event.EventType == OVHeroSpawnEvent::E::SpawnAtPosition;
    SpawnHero(event.HeroId, event.SkinId, event.PlayerRef, hasPlace ? event.SpawnPosition : nullptr);
}

void OVHeroSpawner::Tick() {
    if (!GameSceneManager::IsReady()) return;
    for (const SpawnInfo& wanted : std::exchange(_spawnQueue, {})) Spawn(wanted);
}

void OVHeroSpawner::Spawn(const SpawnInfo& wanted) const {
    const HeroData* hero = DataManager::GetHero(wanted.heroId);
    GameObject* point = wanted.spawnPoint.Get();
    if (!point && *GetSpawnPoint) point = (*GetSpawnPoint)(wanted.player);
    if (!hero || !point || AgentManager::Get(wanted.player)) return;  // a player has one runner
    const auto& skins = DataManager::CharacterSkinData[hero->ID];
    const CharacterSkinData* skin = skins.Find(wanted.skinId);
    if (!skin) skin = &skins.begin()->second;
    DebugPrint::Log(
        "OVHeroSpawner", "Player {0} spawns {1} | {2}", wanted.player, hero->FullName(), point->Position());
    NetworkObject* spawned =
        Runner().Spawn(skin->AssetPath, point->Position(), point->Rotation(), wanted.player,
            [&](NetworkObject& object) { object.Object().Get<OVHeroController>()->DataID = wanted.heroId; });
    if (spawned && wanted.callback) wanted.callback(*spawned);
}

}  // namespace Orvanta
