#include "level/editor/TestPlay.h"

#include "assets/Assets.h"
#include "data/bots/BotTierConfig.h"
#include "interfaces/Sounds.h"
#include "level/objects/PlatformObjectEvent.h"
#include "level/objects/SavePointManager.h"
#include "level/spawner/LevelSpawner.h"
#include "match/GameModeManager.h"
#include "match/launch/GameLauncher.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "match/spawning/OVHeroSpawnEvent.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/SceneContent.h"
#include "objects/Scenes.h"
#include "scenes/RegisterNetworkObjects.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

REGISTER_COMPONENT(TestPlay)

namespace {

void DespawnTestCharacters() {
    // This is a copy, because despawned runners are removed from the original list.
    const std::vector<OVHeroController*> runners = AgentManager::AllAgents();
    for (OVHeroController* runner : runners) runner->DespawnObject();
}

void SpawnTestCharacters() {
    for (Participant* player : PlayerManager::ActivePlayers()) {
        const bool hasSavePoint = SavePointManager::GetActivatedSavePoint(player->GetPlayerRef());
        player->IsHardReset = !hasSavePoint;
        OVHeroSpawnEvent::Trigger(*player);
    }
}

// Adds a bot of each difficulty, because some bot triggers only affect bots of one difficulty. Each bot is
// named after its difficulty, so that the player can tell them apart.
void FillUpWithTestBots() {
    BotTierConfig tier = DataManager::BotTiers[TierType::Pro1];
    tier.Difficulties.front() = BotDifficultyType::Easy;
    constexpr bool difficultyAsNickname = true;
    GameLauncher::Instance().FillUpWithBots(&tier, difficultyAsNickname);
}

void RemoveBots() {
    NetworkRunner& session = *NetworkRunner::Current();
    for (const Participant* player : PlayerManager::ActivePlayers())
        if (player->IsBot()) session.Despawn(session.PlayerObject(player->GetPlayerRef()));
}

// Loads the scene of test plays and builds the map's level there. If this fails, unloads the scene again. The
// editor's scene stays the active one.
void LoadTestLevel(const UserLevelData& map) {
    Scene& editor = LoadedScenes().Active();
    Scene& scene = LoadedScenes().Load("TestPlay", *Assets().Load<SceneContent>("scenes/TestPlay"));
    try {
        LoadedScenes().SetActive(scene);
        RegisterNetworkObjects(scene);
        LevelSpawner::Build(map);  // creates its objects in the active scene
        LoadedScenes().SetActive(editor);
    } catch (...) {
        LoadedScenes().SetActive(editor);
        LoadedScenes().Unload(scene);
        throw;
    }
}

}  // namespace

void TestPlay::Begin(const UserLevelData& map) {
    LoadTestLevel(map);
    SavePointManager::Clear();
    const bool isBattleRun = map.ModeType == ModeType::Main;
    if (isBattleRun) FillUpWithTestBots();
    SpawnTestCharacters();
    OV::GamePhaseManager->Get()->ChangeState(GamePhase::Running);
}

void TestPlay::End() {
    if (!*_current) return;
    OV::GamePhaseManager->Get()->ChangeState(GamePhase::None);
    DespawnTestCharacters();
    RemoveBots();
    LoadedScenes().Unload(*LoadedScenes().Find("TestPlay"));
}

// If a runner dies or reaches the goal, all runners start again. Only the player's runner can then start at a
// save point, not the bots.
void TestPlay::OnEvent(const UserLevelEditorEvent& event) {
    if (event.EventType == UserLevelEditorEvent::E::Respawn)
        Sounds->Play(SoundName::Death, SameClipPlayType::Skip);
    DespawnTestCharacters();
    SpawnTestCharacters();
    _mustNotifyObjects = true;
}

// If the runners have started again, notifies the objects of the level, as after a death in a race. OnEvent
// can't do this, because it is called while an object, such as a laser, is killing a runner. This object must
// not be reset at that moment.
void TestPlay::OnUpdate() {
    if (!_mustNotifyObjects) return;
    _mustNotifyObjects = false;
    const PlayerRef player = PlayerManager::Local()->GetPlayerRef();
    const bool isAlone = PlayerManager::ActivePlayerCount() == 1;
    const bool hasSavePoint = SavePointManager::GetActivatedSavePoint(player);
    const bool mustResetLevel = isAlone && !hasSavePoint;
    PlatformObjectEvent::Trigger(
        mustResetLevel ? PlatformObjectEvent::E::AllDead : PlatformObjectEvent::E::Dead, player);
}

}  // namespace Orvanta
