#include "assets/Assets.h"
#include "core/Clock.h"
#include "core/Log.h"
#include "level/drawing/MapCompiler.h"
#include "level/spawner/LevelSpawner.h"
#include "match/GameModeManager.h"
#include "match/hud/HudEvents.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "network/NetworkRunner.h"
#include "objects/Scenes.h"
#include "ports/Controls.h"
#include "ports/Screens.h"
#include "scenes/GameSceneManager.h"
#include "scenes/LevelSpawnableSceneBase.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "tasks/Waits.h"
#include "testroom/TestRoomData.h"

namespace Orvanta {

// Where those who build the game try anything without a race around it, and see at once what they have saved.
class TestRoomScene final : public LevelSpawnableSceneBase {
    Task<UserLevelData> LoadLevelData() const override;
    Routine Init() override;
    void NetworkSpawnReady() override { TobBarUIEvent::Trigger(TobBarUIEvent::E::UpdatePlayer); }
    void OnEnabled() override { Watch(); }
    Routine Watch();
    void SpawnThings() const;

    // What no map can place stands in the room's own one, so many cells from the start.
    struct Thing {
        std::string Template;
        Vector2 Place;
        TEMPLATE_FIELDS(Template, Place)
    };
    std::vector<Thing> _things;
    std::string _ownMap;
    TEMPLATE_FIELDS(_things, _ownMap)
};
REGISTER_COMPONENT(TestRoomScene)

// Nobody is ever out here.
Task<UserLevelData> TestRoomScene::LoadLevelData() const {
    UserLevelData level = Assets().Load<DrawnMap>(TestRoomData::Instance().LevelAssetPathKey)->Level;
    if (CostsLives(level.ModeType)) level.ModeType = ModeType::Goal;
    co_return level;
}

void TestRoomScene::SpawnThings() const {
    const LevelSpawner* level = LoadedScenes().Get<LevelSpawner>();
    const GameObject* start = level ? level->StartingPoint() : nullptr;
    if (!start || TestRoomData::Instance().LevelAssetPathKey != _ownMap) return;
    for (const Thing& thing : _things)
        NetworkRunner::Current()->Spawn(
            "templates/level/spawned/" + thing.Template, start->Position() + thing.Place);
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
