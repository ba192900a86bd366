#pragma once

#include <string>

#include "data/modes/ModeType.h"

namespace Orvanta {

struct GameModeSelectionData;

// Another card counts.
struct GameModeSelectionButtonEvent {};

// What the Play button leads to: the player's choice among the cards of GameModeSelectionData.tsv, or that of the party's host.
namespace SelectedMode {

const GameModeSelectionData* Card(int index);             // from 0; none if there is no such card
std::string WithWhom(const GameModeSelectionData& card);  // and for what

int Index();  // -1: the party runs on a map that no card stands for
void Select(int index);
void Play();  // alone; a party has ways of its own

}  // namespace SelectedMode
}  // namespace Orvanta
