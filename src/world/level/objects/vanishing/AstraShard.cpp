#include "level/format/InteractionSaves.h"
#include "level/objects/vanishing/VanishingObject.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

// There is one for each round, and it makes its finder fast for a while.
class AstraShard final : public VanishingObject, public IFromInteractionSave<UserAstraShardSave> {
    void SetUserData(const UserAstraShardSave&) override {}
    bool ReturnsWithTheDead() const override { return false; }
    bool OnTouched(Agent& by) override {
        auto* hero = dynamic_cast<OVHeroController*>(&by);
        if (hero) hero->OnAcquireAstraShard();
        return hero;
    }
};
REGISTER_COMPONENT(AstraShard)

}  // namespace Orvanta
