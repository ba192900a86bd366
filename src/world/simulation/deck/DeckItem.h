#pragma once

#include "data/RarityType.h"
#include "data/items/DeckItemType.h"
#include "network/NetworkValue.h"

namespace Orvanta {

// What all peers know of a power-up in somebody's deck.
struct DeckItemNetworkStruct {
    int32_t ItemId = 0;
    NetworkBool Equipped;
    int32_t Count = 0;
    int32_t Level = 0;
    int32_t PresetNumber = 0;

    struct DeckItem ToDeckItem() const;
};

// A power-up in a deck, as the lobby shows it and as it comes into a match.
struct DeckItem {
    int ItemId = 0;
    Orvanta::RarityType RarityType{};  // this and the next two don't reach other peers
    DeckItemType ItemType{};
    int UnlockLevel = 0;
    bool Equipped = false;
    int Count = 0;
    int Level = 0;
    int PresetNumber = 0;

    bool Owned() const { return Level > 0; }
    bool Unlocked() const;  // for the account that plays here
    DeckItemNetworkStruct ToNetworkStruct() const { return {ItemId, Equipped, Count, Level, PresetNumber}; }

    // It is the same item, at whatever level.
    friend bool operator==(const DeckItem& a, const DeckItem& b) { return a.ItemId == b.ItemId; }
};

}  // namespace Orvanta
