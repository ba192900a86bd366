#pragma once

#include "data/RarityType.h"
#include "data/items/DeckItemType.h"
#include "network/NetworkValue.h"

namespace Orvanta {

// An item in a player's deck, as it is replicated to all peers.
struct DeckItemNetworkStruct {
    int32_t ItemId = 0;
    NetworkBool Equipped;
    int32_t Count = 0;
    int32_t Level = 0;
    int32_t PresetNumber = 0;

    struct DeckItem ToDeckItem() const;
};

// An item in a deck, for the lobby and for matches.
struct DeckItem {
    int ItemId = 0;
    Orvanta::RarityType RarityType{};  // this field and the next two aren't replicated
    DeckItemType ItemType{};
    int UnlockLevel = 0;
    bool Equipped = false;
    int Count = 0;
    int Level = 0;
    int PresetNumber = 0;

    bool Owned() const { return Level > 0; }
    bool Unlocked() const;  // for the account of the local player
    DeckItemNetworkStruct ToNetworkStruct() const { return {ItemId, Equipped, Count, Level, PresetNumber}; }

    // Two items are equal if they have the same id, even if their levels or other fields differ.
    friend bool operator==(const DeckItem& a, const DeckItem& b) { return a.ItemId == b.ItemId; }
};

}  // namespace Orvanta
