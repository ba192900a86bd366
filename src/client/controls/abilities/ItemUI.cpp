#include "controls/abilities/AbilityUI.h"
#include "data/items/ItemData.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

// Shows the item that the runner carries, in the colour of its rarity. Hidden while the runner has no item.
class ItemUI final : public AbilityUI {
    State StateOf(const OVHeroController& runner) const override;
};
REGISTER_COMPONENT(ItemUI)

AbilityUI::State ItemUI::StateOf(const OVHeroController& runner) const {
    if (runner.ItemSlots.Empty()) return {.IsShown = false};
    const NetworkedItemSlot slot = runner.ItemSlots[0];
    const ItemData* item = DataManager::Items.Find(slot.ItemId);
    if (!item) return {.IsShown = false};
    const ItemRarityData& rarity = DataManager::ItemRarityData[item->RarityType];
    // The first cooldown depends on the item's rarity, and those between two uses depend on the item.
    const bool wasUsed = slot.Count < item->ItemCount;
    const float cooldown = wasUsed ? item->CountCoolDown : rarity.CoolDown;
    const float remainingFraction =
        cooldown > 0 ? runner.ItemCoolDownTimer->RemainingSeconds() / cooldown : 0;
    const bool hasCooledDown = slot.State == NetworkedItemSlot::ItemSlotState::Activated;
    return {.IsReady = hasCooledDown,
        .Charge = int(100 * (1 - std::clamp(remainingFraction, 0.f, 1.f))),
        .Count = slot.Count,
        .Icon = item->IconPath,
        .Color = ColorFromText(rarity.ColorHexCode).value_or(Color{0, 0, 0, 1})};
}

}  // namespace Orvanta
