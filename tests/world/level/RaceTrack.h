/*
 * Extends a track with a built level and a running race. The constructor has a fixed order: peer 0
 * spawns the managers, the session runs so that clients receive them, each peer builds the level,
 * and then the phase changes.
 */
#pragma once

#include "collision/Queries.h"
#include "level/objects/gates/WaygateManager.h"
#include "level/objects/groups/GroupInteractionManager.h"
#include "level/objects/vanishing/VanishedObjects.h"
#include "level/spawner/LevelSpawner.h"
#include "match/phases/GamePhase.h"
#include "objects/GameObject.h"
#include "simulation/OV.h"
#include "world/simulation/Track.h"

namespace Orvanta {

// A track on which a race is on, so that the things of a level work.
struct RaceTrack : Track {
    explicit RaceTrack(const UserLevelData& level, int clients = 0, LineQuality quality = {})
        : Track(clients, quality) {
        // The template has to be known before the host spawns "Level" from it below.
        Session().Template("Level", [](GameObject& object) {
            object.Add<VanishedObjects>();
            object.Add<GroupInteractionManager>();
            object.Add<WaygateManager>();
        });
        On(0, [&] {
            Session().Host().Spawn("Level");
            Session().Host().Spawn("templates/game_phase_manager");
        });
        Run(clients ? 60 : 1);
        Session().OnAll([&] { _level = &LevelSpawner::Build(level); });
        Enter(GamePhase::Running);
        Run();
    }
    LevelSpawner& Level() const { return *_level; }  // the last peer's
    // Runs on peer 0, where the manager was spawned, and needs that manager to exist already.
    void Enter(GamePhase phase) {
        On(0, [&] { OV::GamePhaseManager->Get()->ChangeState(phase); });
    }

private:
    Ref<LevelSpawner> _level;
};

}  // namespace Orvanta
