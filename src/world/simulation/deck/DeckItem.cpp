/*
 * Turns replicated deck items into local ones and compares unlock levels with the local account's
 * level.
 */
#include "simulation/deck/DeckItem.h"

#include "interfaces/Account.h"

namespace Orvanta {

DeckItem DeckItemNetworkStruct::ToDeckItem() const {
    // The fields that aren't replicated keep their defaults, so UnlockLevel is 0 here.
    DeckItem item;
    item.ItemId = ItemId;
    item.Equipped = Equipped;
    item.Count = Count;
    item.Level = Level;
    item.PresetNumber = PresetNumber;
    return item;
}

bool DeckItem::Unlocked() const {
    return Account->Profile().Level >= UnlockLevel;
}

}  // namespace Orvanta
