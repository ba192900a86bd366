#pragma once

#include <map>
#include <span>
#include <vector>

#include "foundations/Singleton.h"
#include "network/PlayerRef.h"
#include "simulation/deck/DeckItem.h"

namespace Orvanta {

// The decks of the players in this match.
class DeckManager final : public Singleton<DeckManager> {
public:
    // Sets the deck of a player. If the player had a deck before, the new one replaces it.
    void AddPlayerDeckItems(int playerId, std::span<const DeckItemNetworkStruct> equippedDeckItems);
    // Returns null if the player has no deck.
    const std::vector<DeckItem>* GetPlayerDeckItems(PlayerRef player) const;
    const std::map<int, std::vector<DeckItem>>& PlayerDeckItems() const { return _playerDeckItems; }
    void Clear() { _playerDeckItems.clear(); }

private:
    std::map<int, std::vector<DeckItem>> _playerDeckItems;  // by player id
};

}  // namespace Orvanta
