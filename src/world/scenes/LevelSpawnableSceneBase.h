#pragma once

#include "scenes/GameSceneBase.h"

namespace Orvanta {

// A scene with a level to run in: the map that the room says, and all that can be seen and thrown there.
class LevelSpawnableSceneBase : public GameSceneBase {
public:
    Routine Load() override;

protected:
    // Asks for the runners of everybody who is here. Only the authority's spawner brings them.
    static void SpawnRunners();
};

}  // namespace Orvanta
