#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Orvanta::Backend {

class Database;

// What has a name by which players look for it.
enum class Named { Map, Player };

void RememberName(Database& store, Named kind, std::string_view id, std::string_view name);
void ForgetName(Database& store, Named kind, std::string_view id, std::string_view name);

// The ids of those with this anywhere in their names, in letters of either size: "gard" finds the Rope Garden. Those that begin
// with it come first. A player is also found by the whole tag, but not by its number alone.
std::vector<std::string> FindByName(Database& store, Named kind, std::string_view part, size_t most);

// Characters that nobody sees, or that turn the text around them. No name may have any.
bool HasHiddenCharacters(std::string_view text);

}  // namespace Orvanta::Backend
