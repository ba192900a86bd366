#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Orvanta::Backend {

class Database;

// What players can search for by name.
enum class NameKind { Map, Player };

void IndexName(Database& store, NameKind kind, std::string_view id, std::string_view name);
void RemoveIndexedName(Database& store, NameKind kind, std::string_view id, std::string_view name);

// Returns the ids of all names that contain `part`, ignoring case: "gard" finds "Rope Garden". Names that
// begin with `part` come first. Players are also found by their whole tag, "Kim#0001", but not by its number
// alone.
std::vector<std::string> FindByName(Database& store, NameKind kind, std::string_view part, size_t maxResults);

// Returns whether the text has characters that are invisible or change the direction of the text around them.
// Names must not have any.
bool HasHiddenCharacters(std::string_view text);

}  // namespace Orvanta::Backend
