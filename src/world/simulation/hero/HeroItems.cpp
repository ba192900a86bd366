#include "data/buffs/BuffType.h"
#include "data/items/ItemData.h"
#include "effects/items/ItemEvents.h"
#include "match/hud/EmojiUI.h"
#include "match/hud/HudEvents.h"
#include "simulation/actor/OVObject.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/skills/SkillManager.h"

// The runner's item slot, which holds one item. A new item can be used after a cooldown. Each use starts
// another cooldown, and the last use empties the slot.

namespace Orvanta {

bool OVHeroController::CanUseItem() const {
    return !ItemSlots.Empty() && ItemSlots[0].State == Activated && ItemSlots[0].Count >= 1;
}

// Gives the runner an item: a random one if `itemId` is below 1. The slot counts as full at once, even if the
// item is still being chosen.
void OVHeroController::AcquireItem(int itemId, int itemLevel) {
    if (FullItem()) return;
    ItemSlots.Add(NetworkedItemSlot::BeingChosen());
    if (!HasStateAuthority()) return;
    constexpr int itemCount = 1;
    const bool isRandom = itemId < 1;
    if (isRandom)
        ItemManagerEvent::Trigger(ItemManagerEvent::E::Acquire, GetPlayerRef());
    else
        ItemManagerEvent::Trigger(
            ItemManagerEvent::E::AcquireStaticItem, itemId, itemLevel, itemCount, GetPlayerRef());
}

void OVHeroController::SetItem(const ItemData& item, int itemLevel, bool reuseItem) {
    if (!FullItem()) ItemSlots.Add({});
    ItemSlots.Set(0, {.State = CoolDown,
                         .ItemId = item.ID,
                         .Count = item.ItemCount,
                         .ItemLevel = std::max(1, itemLevel),
                         .MaxCount = item.ItemCount,
                         .IsReuseItem = reuseItem});
}

// Makes the item usable when its cooldown is over.
void OVHeroController::UpdateItemCooldown() {
    const bool isCoolingDown = FullItem() && ItemSlots[0].State == CoolDown;
    if (!HasStateAuthority() || !isCoolingDown || !ItemCoolDownTimer->Expired()) return;
    ItemCoolDownTimer = {};
    ItemSlots.Edit(0)->State = Activated;
}

void OVHeroController::UseItem() {
    if (!CanUseItem() || HasNetworkBuff(BuffType::Silence)) return;
    if (HasStateAuthority()) RemoveStatusEffect(BuffType::Stealth);
    if (_useSkillAfterUseItem) _ovObject->SkillComboAction();
    const NetworkedItemSlot slot = ItemSlots[0];
    SkillManager::RecoveryGauge(
        GetPlayerRef(), DataID, DataManager::Items[slot.ItemId].SkillRecoveryOnItemUse);
    ItemManagerEvent::Trigger(
        ItemManagerEvent::E::Use, slot.ItemId, slot.ItemLevel, slot.Count, GetPlayerRef());
}

// Takes one use from the item. Called for each effect that a use spawns, but only the first call counts:
// after it, the item cools down or is gone.
void OVHeroController::DecreaseItemCount() {
    if (!FullItem() || ItemSlots[0].State != Activated) return;
    const NetworkedItemSlot remaining = ItemSlots[0].NewSlotWithCount(ItemSlots[0].Count - 1);
    if (remaining.Count > 0)
        ItemSlots.Set(0, remaining);
    else
        ItemSlots.Clear();
}

// -------------------------------------------------------------------------------- changes of the slot

// Returns the length of the item's cooldown. Before the first use, it depends on the item's rarity. Between
// two uses, it is a value of the item itself.
static float CooldownSeconds(const NetworkedItemSlot& slot) {
    const ItemData& item = DataManager::Items[slot.ItemId];
    const bool wasUsed = slot.Count < item.ItemCount;
    return wasUsed ? item.CountCoolDown : DataManager::ItemRarityData[item.RarityType].CoolDown;
}

// Updates the item button of the local player.
static void ShowOnItemButton(const NetworkedItemSlot& slot) {
    using enum NetworkedItemSlot::ItemSlotState;
    if (slot.State == Empty) return ItemUIEvent::TriggerOff();
    const auto buttonState = slot.State == Activated ? ItemUIEvent::E::On : ItemUIEvent::E::CoolDown;
    ItemUIEvent::Trigger(buttonState, slot.ItemId, slot.Count);
}

// Starts the item's cooldown, unless it runs already. Does nothing while the item is still being chosen.
void OVHeroController::StartItemCooldown(const NetworkedItemSlot& slot) {
    const bool isItemChosen = slot.ItemId >= 1;
    if (isItemChosen && !ItemCoolDownTimer->Running())
        ItemCoolDownTimer = TickTimer::FromSeconds(CooldownSeconds(slot));
}

// Called on all peers when the slot has changed. Starts or ends the cooldown, and updates what the player
// sees of the item.
void OVHeroController::OnItemSlotChanged() {
    const NetworkedItemSlot slot = FullItem() ? NetworkedItemSlot(ItemSlots[0]) : NetworkedItemSlot();
    const bool isCoolingDown = slot.State == CoolDown;
    if (isCoolingDown)
        StartItemCooldown(slot);
    else
        ItemCoolDownTimer = {};

    const bool isReady = slot.State == Activated;
    if (isReady && HasStateAuthority())
        ItemManagerEvent::Trigger(
            ItemManagerEvent::E::Ready, slot.ItemId, slot.ItemLevel, slot.Count, GetPlayerRef());
    if (HasInputAuthority()) ShowOnItemButton(slot);
    // When a cooldown begins, show the item over the runner. Nothing appears while the item is still being
    // chosen, because its id is 0 until then.
    constexpr int noHeroId = 0;
    if (isCoolingDown && !HasNetworkBuff(BuffType::Stealth))
        EmojiUISyncEvent::Trigger(GetPlayerRef(), EmojiType::Item, slot.ItemId, noHeroId);
}

}  // namespace Orvanta
