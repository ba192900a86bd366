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

// The scene in which developers try out content without a match. It reloads changed files at once.
class TestRoomScene final : public LevelSpawnableSceneBase {
    Task<UserLevelData> LoadLevelData() const override;
    Routine Init() override;
    void NetworkSpawnReady() override { TobBarUIEvent::Trigger(TobBarUIEvent::E::UpdatePlayer); }
    void OnEnabled() override { Watch(); }
    Routine Watch();
    void SpawnThings() const;

    Asset<Older::LevelData> _things;  // objects that maps can't contain; spawned in the room's own map
    std::string _ownMap;
    TEMPLATE_FIELDS(_things, _ownMap)
};
REGISTER_COMPONENT(TestRoomScene)

// Replaces modes in which runners lose lives, so that the player is never out of the race.
Task<UserLevelData> TestRoomScene::LoadLevelData() const {
    UserLevelData level = Assets().Load<DrawnMap>(TestRoomData::Instance().LevelAssetPathKey)->Level;
    if (CostsLives(level.ModeType)) level.ModeType = ModeType::Goal;
    co_return level;
}

void TestRoomScene::SpawnThings() const {
    const LevelSpawner* level = LoadedScenes().Get<LevelSpawner>();
    const GameObject* start = level ? level->StartingPoint() : nullptr;
    if (!start || TestRoomData::Instance().LevelAssetPathKey != _ownMap) return;
    for (const auto& thing : _things->InteractionSaveData.GetSaveDatas()) {
        const Vector2 place{float(thing->Grid.x), float(thing->Grid.y) + 0.5f};
        NetworkRunner::Current()->Spawn(thing->Reference.Name, start->Position() + place, thing->Rot, {},
            [&thing](NetworkObject& object) { Older::SetUp(object.Object(), *thing); });
    }
}

Routine TestRoomScene::Init() {
    Controls->Show();
    if (GameModeManager::Instance().ModeType() == ModeType::CrownChaser) GameModeManager::SpawnCrown();
    SpawnThings();
    OV::GamePhaseManager->Get()->ChangeState(GamePhase::Running);
    const Routine own = SpawnLocalAgent();
    co_await own;
    const auto isHere = [] {
        const Participant* player = PlayerManager::Local();
        return !player || AgentManager::Get(player->GetPlayerRef());
    };
    co_await Until(isHere);
    const std::optional<Vector2> place = TestRoomData::Instance().TakePlace();
    if (place && *OVHeroController::Local) (*OVHeroController::Local)->NetworkCC().Teleport(*place);
}

Routine TestRoomScene::Watch() {
    constexpr double often = 0.5;  // seconds
    for (;;) {
        co_await UnscaledDelay(often);
        if (GameSceneManager::CurrentSceneType() != SceneType::TEST_ROOM) continue;
        try {
            if (TestRoomData::Instance().TakeSavedContent()) TestRoomData::Instance().ReloadTrack();
        } catch (const std::exception& mistake) {
            Screens->Announce(mistake.what());
        }
    }
}

}  // namespace Orvanta
