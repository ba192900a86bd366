#pragma once

#include "core/GameInstance.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/PlatformObject.h"

namespace Orvanta {

// The finish. The first runner who reaches it wins the match.
class OVGoalArea final : public PlatformObject, public IFromInteractionSave<UserGoalAreaSave> {
public:
    static inline PerGameInstance<Ref<OVGoalArea>> Instance;  // null if the level has no goal

private:
    void SetUserData(const UserGoalAreaSave&) override {}
    void OnPlaced(LevelSpawner& level, Vector2Int cell) override;
    void OnTriggerStay(Collider& other) override;

    int _reopeningTick = 0;  // until this tick, runners can't finish
};

}  // namespace Orvanta
