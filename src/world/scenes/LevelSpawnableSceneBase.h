#pragma once

#include "level/format/UserLevelData.h"
#include "match/NetworkRoomInfo.h"
#include "scenes/GameSceneBase.h"
#include "tasks/Task.h"

namespace Orvanta {

// A scene with a level to run in, and all that can be seen and thrown there.
class LevelSpawnableSceneBase : public GameSceneBase {
public:
    Routine Load() override;

protected:
    virtual NetworkRoomInfo Map() const;  // the one that is raced on, unless it says another
    virtual Task<UserLevelData> LoadLevelData() const;

    // --- asks for runners. Only the authority's spawner brings them.
    static void SpawnRunners();        // of everybody who is here
    static void SpawnBots();           // of those who have no game that could ask
    static Routine SpawnLocalAgent();  // of this player, once in the session
};

}  // namespace Orvanta
