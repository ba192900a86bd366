#include "data/items/ItemData.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/vanishing/VanishingObject.h"
#include "match/pools/LoadEffect.h"
#include "objects/GameObject.h"
#include "show/WorldText.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

// A box that gives an item to a runner who carries none. If the map sets the item, the box shows it.
class ItemBox final : public VanishingObject, public IFromInteractionSave<UserItemBoxSave> {
    void SetUserData(const UserItemBoxSave& save) override {
        _itemId = save.ItemId;
        _itemLevel = save.ItemLevel;
        const ItemData* item = DataManager::Items.Find(_itemId);
        WorldText& icon = *Object().GetInChildren<WorldText>(Inactive::Include);
        icon.Picture = item ? item->IconPath : "";
        icon.Object().SetActive(item);
        if (!item) return;
        for (const int effect : item->EffectIds) LoadEffect(effect);
    }
    bool OnTouched(Agent& by) override {
        auto* hero = dynamic_cast<OVHeroController*>(&by);
        if (!hero || hero->FullItem()) return false;
        hero->AcquireItem(_itemId, _itemLevel);
        return true;
    }

    int _itemId = 0, _itemLevel = 1;  // the id 0 stands for a random item
};
REGISTER_COMPONENT(ItemBox)

}  // namespace Orvanta
