#include "data/items/ItemData.h"
#include "screens/Screen.h"

namespace Orvanta {

namespace {

class ItemClipSlot final : public View {
public:
    Widget _clip;
    Text _name;
    BIND(_clip, _name)
};
REGISTER_COMPONENT(ItemClipSlot)

// What the cards of all items show, in the middle of it.
class ItemClipSheet final : public Screen {
    Widget _slots;
    BIND(_slots)

    void OnCreated() override {
        for (const auto& [id, item] : DataManager::Items) {
            const ItemClipSlot& slot = View::Create<ItemClipSlot>(&_slots.Object());
            slot._clip.SetSetting("runner", "Zivor");
            slot._clip.SetSetting("shows", item.VideoPath);
            slot._name.Set(item.Name());
        }
    }
};
REGISTER_COMPONENT(ItemClipSheet)

}  // namespace

}  // namespace Orvanta
