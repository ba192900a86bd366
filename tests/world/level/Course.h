#pragma once

#include "level/objects/moving/LevelClock.h"
#include "level/objects/moving/PushingBlockManager.h"
#include "level/objects/turrets/TurretManager.h"
#include "level/objects/vanishing/VanishedObjects.h"
#include "level/spawner/LevelSpawner.h"
#include "match/phases/GamePhase.h"
#include "objects/GameObject.h"
#include "simulation/OV.h"
#include "simulation/Track.h"

namespace Orvanta {

// Flat ground with things of a map on it; the runner starts on the left of them.
struct Course : Track {
    explicit Course(const UserLevelData& objects, int clients = 0, LineQuality quality = {})
        : Track(clients, quality) {
        Session().Template("Managers", [](GameObject& object) {
            object.Add<VanishedObjects>();
            object.Add<LevelClock>();
            object.Add<PushingBlockManager>();
            object.Add<TurretManager>();
        });
        Box({-20, -1}, {20, 0});
        On(0, [&] {
            Session().Host().Spawn("Managers");
            Session().Host().Spawn("templates/game_phase_manager");
        });
        Run(30);
        Session().OnAll([&] {
            UserLevelData level = objects;
            level.ThemeID = 1;
            LevelSpawner::Build(level);
        });
        Start({-5, 0});
        Enter(GamePhase::Running);
        Run(20);
    }
    void Enter(GamePhase phase) {
        On(0, [&] { OV::GamePhaseManager->Get()->ChangeState(phase); });
        Run(2);
    }
};

}  // namespace Orvanta
