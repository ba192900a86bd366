#pragma once

#include "level/editor/EditorRules.h"

namespace Orvanta {

// A map to begin with: something to stand on, thorns to fall into, a start and a goal.
EditedMap InitializeLevel(int themeID, std::string docId);

// Only the start is left, and what the mode needs.
void ResetLevel(EditedMap& map);

// What others couldn't do without when they run there.
enum class MapNeed { CheckPoints, Goal, Ground, Start };
std::vector<MapNeed> GetMissing(const EditedMap& map);
std::string Localized(const std::vector<MapNeed>& needs);  // a line each

}  // namespace Orvanta
