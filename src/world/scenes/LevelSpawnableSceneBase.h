#pragma once

#include "level/format/UserLevelData.h"
#include "match/NetworkRoomInfo.h"
#include "scenes/GameSceneBase.h"
#include "tasks/Task.h"

namespace Orvanta {

// The base class of scenes with a level. Loads the level, and the effects of items, heroes and buffs.
class LevelSpawnableSceneBase : public GameSceneBase {
public:
    Routine Load() override;

protected:
    virtual NetworkRoomInfo Map() const;  // the match's map by default
    virtual Task<UserLevelData> LoadLevelData() const;

    // --- request runners. Only SpawnLocalAgent works on clients.

    static void SpawnRunners();        // for all participants
    static void SpawnBots();           // for all bots
    static Routine SpawnLocalAgent();  // for the local player, after the player has joined the session
};

}  // namespace Orvanta
