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

// A track with the level of a map, which is the same on all peers. Its objects work once the phase Running
// has begun.
struct RaceTrack : Track {
    explicit RaceTrack(const UserLevelData& map, int clients = 0, ConnectionQuality quality = {})
        : Track(clients, quality) {
        Session().AddTemplate("Managers", [](GameObject& object) {
            object.Add<VanishedObjects>();
            object.Add<LevelClock>();
            object.Add<PushingBlockManager>();
            object.Add<GroupInteractionManager>();
            object.Add<WaygateManager>();
            object.Add<TurretManager>();
            object.Add<CheckPointManager>();
        });
        OnHost([&] {
            Session().Host().Spawn("Managers");
            Session().Host().Spawn("templates/game_phase_manager");
        });
        RunTicks(30);
        Session().OnAll([&] { _level = &LevelSpawner::Build(map); });
    }
    LevelSpawner& Level() const { return *_level; }  // on the last peer
    void EnterPhase(GamePhase phase) {
        OnHost([&] { OV::GamePhaseManager->Get()->ChangeState(phase); });
        RunTicks(2);
    }

private:
    Ref<LevelSpawner> _level;
};

// Flat ground with the objects of a map. The runner starts at x = -5, and the race is running.
struct Course : RaceTrack {
    explicit Course(UserLevelData objects, int clients = 0, ConnectionQuality quality = {})
        : RaceTrack(WithTheme(std::move(objects)), clients, quality) {
        AddGround({-20, -1}, {20, 0});
        SpawnRunner({-5, 0});
        EnterPhase(GamePhase::Running);
        RunTicks(20);
    }

private:
    static UserLevelData WithTheme(UserLevelData level) {
        level.ThemeID = 1;
        return level;
    }
};

}  // namespace Orvanta
