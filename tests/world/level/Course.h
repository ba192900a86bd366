#pragma once

#include "level/objects/moving/LevelClock.h"
#include "level/objects/moving/PushingBlockManager.h"
#include "level/objects/vanishing/VanishedObjects.h"
#include "level/spawner/LevelSpawner.h"
#include "match/phases/GamePhase.h"
#include "objects/GameObject.h"
#include "simulation/OV.h"
#include "world/simulation/Track.h"

namespace Orvanta {

// Flat ground with things on it, the same on all peers; the runner starts on the left of them, and the race is on.
struct Course : Track {
    explicit Course(const UserLevelData& objects, int clients = 0, LineQuality quality = {})
        : Track(clients, quality) {
        Session().Template("Level", [](GameObject& object) {
            object.Add<VanishedObjects>();
            object.Add<LevelClock>();
            object.Add<PushingBlockManager>();
        });
        On(0, [&] {
            Session().Host().Spawn("Level");
            Session().Host().Spawn("templates/game_phase_manager");
        });
        Run(clients ? 60 : 1);
        Session().OnAll([&] {
            UserLevelData level = objects;
            level.ThemeID = 1;
            LevelSpawner::Build(level);
        });
        Enter(GamePhase::Running);
        Box({-20, -1}, {20, 0});
        Start({-5, 0});
        Run(20);
    }

    void Enter(GamePhase phase) {
        On(0, [&] { OV::GamePhaseManager->Get()->ChangeState(phase); });
    }
};

}  // namespace Orvanta
