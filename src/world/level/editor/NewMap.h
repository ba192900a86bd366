#pragma once

#include "level/editor/EditorRules.h"

namespace Orvanta {

// Returns a new map with some ground, deadly blocks below it, a start and a goal.
EditedMap InitializeLevel(int themeID, std::string docId);

// Removes everything. Then places a new start and, for a time attack, a goal.
void ResetLevel(EditedMap& map);

// What a map must have before other players can race in it.
enum class RequiredPart { CheckPoints, Goal, Ground, Start };
std::vector<RequiredPart> FindMissingParts(const EditedMap& map);
std::string Localized(const std::vector<RequiredPart>& parts);  // returns one line of text for each part

}  // namespace Orvanta
