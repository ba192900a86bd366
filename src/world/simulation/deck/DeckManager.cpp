/*
 * Keeps the players' decks in local form, converted from the replicated items.
 */
#include "simulation/deck/DeckManager.h"

#include "foundations/DebugPrint.h"

namespace Orvanta {

void DeckManager::AddPlayerDeckItems(int playerId, std::span<const DeckItemNetworkStruct> equippedDeckItems) {
    // Creates an entry for a new player, so even an empty span leaves an empty deck, not null, for
    // GetPlayerDeckItems to find.
    std::vector<DeckItem>& deck = _playerDeckItems[playerId];
    deck.clear();  // replaces the player's deck, if there was one
    for (const DeckItemNetworkStruct& item : equippedDeckItems) {
        deck.push_back(item.ToDeckItem());
        DebugPrint::Log("add deck", "{0}", item.ItemId);
    }
}

const std::vector<DeckItem>* DeckManager::GetPlayerDeckItems(PlayerRef player) const {
    const auto found = _playerDeckItems.find(player.Id());
    // The pointer leads into the map, so Clear makes it dangle.
    return found == _playerDeckItems.end() ? nullptr : &found->second;
}

}  // namespace Orvanta
