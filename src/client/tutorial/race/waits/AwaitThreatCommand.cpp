#include "core/Clock.h"
#include "effects/thrown/Projectile.h"
#include "objects/GameObject.h"
#include "objects/Scenes.h"
#include "simulation/hero/OVHeroController.h"
#include "tasks/Waits.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// Waits until a projectile is so close that the runner has to parry it now, or until the timeout.
class AwaitThreatCommand final : public LongTutorialAction {
    Task<> Do() override {
        const double deadline = Time().Now() + _timeOutSec;
        co_await Until([=, this] { return IsThreatened() || Time().Now() > deadline; }, WhileExecuted());
    }
    bool IsThreatened() const {
        const OVHeroController* runner = OVHeroController::Local->Get();
        if (!runner) return false;
        const Vector3 runnerPosition = runner->Object().Position();
        return std::ranges::any_of(LoadedScenes().GetAll<Projectile>(), [&](const Projectile* projectile) {
            return (projectile->Object().Position() - runnerPosition).Length() < _distance;
        });
    }

    float _distance = 4;  // cells
    float _timeOutSec = 6;
    TEMPLATE_FIELDS(_distance, _timeOutSec)
};
REGISTER_COMPONENT(AwaitThreatCommand)

}  // namespace Orvanta
