#include "level/format/InteractionSaves.h"
#include "level/objects/vanishing/VanishingObject.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

// A shard that makes a runner faster for a while. It can be taken once in each round.
class AstraShard final : public VanishingObject, public IFromInteractionSave<UserAstraShardSave> {
    void SetUserData(const UserAstraShardSave&) override {}
    bool ReturnsOnDeath() const override { return false; }
    bool OnTouched(Agent& by) override {
        auto* hero = dynamic_cast<OVHeroController*>(&by);
        if (hero) hero->OnAcquireAstraShard();
        return hero;
    }
};
REGISTER_COMPONENT(AstraShard)

}  // namespace Orvanta
