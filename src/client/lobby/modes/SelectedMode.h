#pragma once

#include <string>

#include "data/modes/ModeType.h"

namespace Orvanta {

struct GameModeSelectionData;

// Posted when the player has selected a mode.
struct GameModeSelectionButtonEvent {};

// The mode that the lobby's Play button starts: the player's choice among the cards of
// GameModeSelectionData.tsv, or that of the party's host.
namespace SelectedMode {

constexpr int NoCard = -1;

// Returns the card with this index. The first card has index 0. Null if there is no such card.
const GameModeSelectionData* Card(int index);
// Returns a text that says with whom the player races, such as "Against 3 bots, just for fun".
std::string PlayersText(const GameModeSelectionData& card);

int Index();  // the index of the selected card; NoCard if the party's map belongs to none
void Select(int index);
void Play();  // only without a party; PartyPlay starts a party's race

}  // namespace SelectedMode
}  // namespace Orvanta
