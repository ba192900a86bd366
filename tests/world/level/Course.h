#pragma once

#include "level/objects/gates/WaygateManager.h"
#include "level/objects/groups/GroupInteractionManager.h"
#include "level/objects/moving/LevelClock.h"
#include "level/objects/moving/PushingBlockManager.h"
#include "level/objects/turrets/TurretManager.h"
#include "level/objects/vanishing/VanishedObjects.h"
#include "level/spawner/LevelSpawner.h"
#include "match/phases/GamePhase.h"
#include "match/ranking/CheckPointManager.h"
#include "objects/GameObject.h"
#include "simulation/OV.h"
#include "simulation/Track.h"

namespace Orvanta {

// A track with a map on it, the same on all peers. Its things are at work once the race runs.
struct RaceTrack : Track {
    explicit RaceTrack(const UserLevelData& map, int clients = 0, LineQuality quality = {})
        : Track(clients, quality) {
        Session().Template("Managers", [](GameObject& object) {
            object.Add<VanishedObjects>();
            object.Add<LevelClock>();
            object.Add<PushingBlockManager>();
            object.Add<GroupInteractionManager>();
            object.Add<WaygateManager>();
            object.Add<TurretManager>();
            object.Add<CheckPointManager>();
        });
        On(0, [&] {
            Session().Host().Spawn("Managers");
            Session().Host().Spawn("templates/game_phase_manager");
        });
        Run(30);
        Session().OnAll([&] { _level = &LevelSpawner::Build(map); });
    }
    LevelSpawner& Level() const { return *_level; }  // the last peer's
    void Enter(GamePhase phase) {
        On(0, [&] { OV::GamePhaseManager->Get()->ChangeState(phase); });
        Run(2);
    }

private:
    Ref<LevelSpawner> _level;
};

// Flat ground with things of a map on it; the runner starts on the left of them.
struct Course : RaceTrack {
    explicit Course(UserLevelData objects, int clients = 0, LineQuality quality = {})
        : RaceTrack((objects.ThemeID = 1, objects), clients, quality) {
        Box({-20, -1}, {20, 0});
        Start({-5, 0});
        Enter(GamePhase::Running);
        Run(20);
    }
};

}  // namespace Orvanta
