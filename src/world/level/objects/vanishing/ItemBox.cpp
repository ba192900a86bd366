#include "level/format/InteractionSaves.h"
#include "level/objects/vanishing/VanishingObject.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

// Has an item for whoever carries none.
class ItemBox final : public VanishingObject, public IFromInteractionSave<UserItemBoxSave> {
    void SetUserData(const UserItemBoxSave& save) override {
        _itemId = save.ItemId;
        _itemLevel = save.ItemLevel;
    }
    bool OnTouched(Agent& by) override {
        auto* hero = dynamic_cast<OVHeroController*>(&by);
        if (!hero || hero->FullItem()) return false;
        hero->AcquireItem(_itemId, _itemLevel);
        return true;
    }

    int _itemId = 0, _itemLevel = 1;  // 0 is any
};
REGISTER_COMPONENT(ItemBox)

}  // namespace Orvanta
