#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "data/modes/ModeType.h"
#include "store/Account.h"

// The database entries of the maps that players have built. The handlers in MapFiles.cpp store the files of
// these maps.

namespace Orvanta::Backend {

// Returns all maps of the player. The map that was created or saved last comes first.
std::vector<Commons::MapEntry> OwnMaps(const Account& account);
std::vector<Commons::MapEntry> PublishedMapsOf(const Account& account, std::string_view creatorId);

struct MapOrder {
    // The keys have the same names as in the protocol, and as the columns of the table `tally`.
    enum class Key { published, likes, challenges, finishes, name };
    Key By = Key::published;
    bool Descends = true;
};
// Returns the first `maxMaps` published maps of all players in this order. If `mode` is empty, includes maps
// of all modes.
std::vector<Commons::MapEntry> PublishedMaps(
    const Account& account, std::optional<ModeType> mode, const MapOrder& order, size_t maxMaps);
// Returns nullopt if there is no such map, or if the account may not see it.
std::optional<Commons::MapEntry> FindUserMap(const Account& account, std::string_view docId);

// Adds a map with this name to the player's maps. If the player already has a map with this name, changes
// its mode, and removes its leaderboard unless the map is published.
void SaveUserMap(Account& account, const std::string& name, ModeType mode);
// Submits a map for publication. Throws a Refusal if there is no such map, or if it has been submitted
// already.
void SubmitUserMap(Account& account, const std::string& name);
// Withdraws a submitted map. Throws a Refusal unless the map waits for publication.
void WithdrawUserMap(Account& account, const std::string& name);
void DeleteUserMap(Account& account, const std::string& name);  // also deletes its files

}  // namespace Orvanta::Backend
