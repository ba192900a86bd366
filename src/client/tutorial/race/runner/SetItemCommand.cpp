/*
 * Works in two phases: preloading fetches the item's effects ahead of time, and execution puts the
 * item into the runner's slot. Both look the item up by its id independently. If the race hasn't
 * loaded at the time of the preload, the scene event triggers the loading of the effects instead.
 */
#include "data/items/ItemData.h"
#include "data/tables/RowKey.h"
#include "foundations/DebugPrint.h"
#include "match/pools/LoadEffect.h"
#include "scenes/GameSceneManager.h"
#include "scenes/SceneLoadingEvents.h"
#include "simulation/hero/OVHeroController.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// Gives the runner an item, which replaces the current one.
class SetItemCommand final : public TutorialAction, Listener<SceneInitializedEvent> {
    // Loads the effects of the item. Their pool only exists in a race, so this waits until the race has
    // loaded.
    void Preload() override {
        const bool isRaceLoaded = GameSceneManager::CurrentSceneType() == SceneType::IN_GAME;
        if (isRaceLoaded)
            LoadItemEffect();
        else
            StartListening();
    }
    void OnEvent(const SceneInitializedEvent&) override {
        // One event is enough, and later scenes must not load the effects again.
        StopListening();
        LoadItemEffect();
    }
    void LoadItemEffect() const {
        const ItemData* item = DataManager::Items.Find(_itemId.Value);
        // Only a warning, because nothing has to be given to the runner yet.
        // `SetItemToLocalPlayer` repeats the lookup and reports an error.
        if (!item)
            return DebugPrint::LogWarning(
                "SetItemCommand", "Can't find item data with id : {0}", _itemId.Value);
        for (const int effectId : item->EffectIds) LoadEffect(effectId);
    }

    void Do() override { SetItemToLocalPlayer(); }
    void SetItemToLocalPlayer() const {
        const ItemData* item = DataManager::Items.Find(_itemId.Value);
        OVHeroController* runner = OVHeroController::Local->Get();
        if (!item)
            return DebugPrint::LogError("SetItemCommand", "Can't find item with id '{0}'", _itemId.Value);
        if (!runner)
            return DebugPrint::LogError("SetItemCommand", "Can't find local player's hero controller.");
        runner->SetItem(*item, _itemLevel, /*reuseItem=*/false);
        // Comes after SetItem, so that the configured state applies to the new item and isn't
        // replaced by what SetItem writes to the slot.
        runner->ItemSlots.Edit(0)->State = _state;
    }

    RowKey<DataManager::Items> _itemId;
    int _itemLevel = 1;
    NetworkedItemSlot::ItemSlotState _state = NetworkedItemSlot::ItemSlotState::Activated;
    TEMPLATE_FIELDS(_itemId, _itemLevel, _state)
};
REGISTER_COMPONENT(SetItemCommand)

}  // namespace Orvanta
