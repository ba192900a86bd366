#pragma once

#include "core/GameInstance.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/PlatformObject.h"

namespace Orvanta {

// The finish. Whoever gets there first has won.
class OVGoalArea final : public PlatformObject, public IFromInteractionSave<UserGoalAreaSave> {
public:
    static inline const PerGame<Ref<OVGoalArea>> Instance;  // none where nobody runs to a goal

private:
    void SetUserData(const UserGoalAreaSave&) override {}
    void OnPlaced(LevelSpawner& level, Vector2Int cell) override;
    void OnTriggerStay(Collider& other) override;

    int _openAt = 0;  // the tick: whoever tries a map gets there again and again
};

}  // namespace Orvanta
