#include "assets/Assets.h"
#include "core/Clock.h"
#include "core/Log.h"
#include "interfaces/Controls.h"
#include "interfaces/Screens.h"
#include "level/drawing/MapCompiler.h"
#include "level/older/LevelData.h"
#include "level/spawner/LevelSpawner.h"
#include "match/GameModeManager.h"
#include "match/hud/HudEvents.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/Scenes.h"
#include "scenes/GameSceneManager.h"
#include "scenes/LevelSpawnableSceneBase.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "tasks/Waits.h"
#include "testroom/TestRoomData.h"

namespace Orvanta {

// The scene in which developers try out content without a match. Reloads changed files at once.
class TestRoomScene final : public LevelSpawnableSceneBase {
    Task<UserLevelData> LoadLevelData() const override;
    Routine Init() override;
    void NetworkSpawnReady() override { TobBarUIEvent::Trigger(TobBarUIEvent::E::UpdatePlayer); }
    void OnEnabled() override { ReloadChangedFiles(); }
    Routine ReloadChangedFiles();
    void SpawnExtraObjects() const;

    std::string _ownMap;              // the map that was made for the test room
    Asset<Older::LevelData> _things;  // the extra objects of this map, see SpawnExtraObjects
    TEMPLATE_FIELDS(_things, _ownMap)
};
REGISTER_COMPONENT(TestRoomScene)

// Loads the current map. If it is for battle runs, replaces its mode, because the player would be out of the
// race after losing all lives.
Task<UserLevelData> TestRoomScene::LoadLevelData() const {
    UserLevelData level = Assets().Load<DrawnMap>(TestRoomData::Instance().LevelAssetPathKey)->Level;
    if (IsBattleRun(level.ModeType)) level.ModeType = ModeType::Goal;
    co_return level;
}

// If the current map is the test room's own one, adds objects that a map file can't contain. They come from a
// second file in an older format, with positions relative to the start.
void TestRoomScene::SpawnExtraObjects() const {
    const LevelSpawner* level = LoadedScenes().Get<LevelSpawner>();
    const GameObject* start = level ? level->StartingPoint() : nullptr;
    if (!start) return;
    const std::string& currentMap = TestRoomData::Instance().LevelAssetPathKey;
    if (currentMap != _ownMap) return;
    constexpr float aboveGround = 0.5f;
    const Older::LevelData& extraObjects = *_things;
    for (const auto& saved : extraObjects.InteractionSaveData.GetSaveDatas()) {
        const Vector2 offsetFromStart{float(saved->Grid.x), float(saved->Grid.y) + aboveGround};
        const auto setUp = [saved](NetworkObject& object) { Older::SetUp(object.Object(), *saved); };
        const PlayerRef noOwner;
        NetworkRunner::Current()->Spawn(
            saved->Reference.Name, start->Position() + offsetFromStart, saved->Rot, noOwner, setUp);
    }
}

Routine TestRoomScene::Init() {
    Controls->Show();
    if (GameModeManager::Instance().ModeType() == ModeType::CrownChaser) GameModeManager::SpawnCrown();
    SpawnExtraObjects();
    OV::GamePhaseManager->Get()->ChangeState(GamePhase::Running);
    const Routine runnerRequest = SpawnLocalAgent();
    co_await runnerRequest;
    const auto isRunnerSpawned = [] {
        const Participant* player = PlayerManager::Local();
        if (!player) return true;  // no runner was requested
        return AgentManager::Get(player->GetPlayerRef()) != nullptr;
    };
    co_await Until(isRunnerSpawned);
    // After a reload, the runner continues where it was.
    const std::optional<Vector2> returnPosition = TestRoomData::Instance().TakeReturnPosition();
    OVHeroController* runner = OVHeroController::Local->Get();
    if (returnPosition && runner) runner->NetworkCC().Teleport(*returnPosition);
}

// Regularly looks for changed files. If a changed file has errors, shows them and keeps the level as it is.
Routine TestRoomScene::ReloadChangedFiles() {
    constexpr double interval = 0.5;  // seconds
    for (;;) {
        co_await UnscaledDelay(interval);
        if (GameSceneManager::CurrentSceneType() != SceneType::TEST_ROOM) continue;
        try {
            if (TestRoomData::Instance().ReloadChangedContent()) TestRoomData::Instance().ReloadTrack();
        } catch (const std::exception& error) {
            Screens->Announce(error.what());
        }
    }
}

}  // namespace Orvanta
