#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "data/modes/ModeType.h"
#include "store/Account.h"

// The maps that players have built. Their files are in the store that all share; here is what is known of them.

namespace Orvanta::Backend {

std::vector<Commons::MapEntry> OwnMaps(const Account& account);
std::vector<Commons::MapEntry> PublishedMapsOf(const Account& account, std::string_view creator);

struct MapOrder {
    enum class Key { published, likes, challenges, finishes, name };  // as clients and the store call them
    Key By = Key::published;
    bool Descends = true;
};
// The first ones of everybody's, in all modes or in one.
std::vector<Commons::MapEntry> PublishedMaps(
    const Account& account, std::optional<ModeType> mode, const MapOrder& order, size_t most);
// If the account may see it.
std::optional<Commons::MapEntry> FindUserMap(const Account& account, std::string_view docId);

// By name; saving one again only changes its mode.
void SaveUserMap(Account& account, const std::string& name, ModeType mode);
void SubmitUserMap(Account& account, const std::string& name);
void WithdrawUserMap(Account& account, const std::string& name);  // unless it is published by now
void DeleteUserMap(Account& account, const std::string& name);    // with its files

}  // namespace Orvanta::Backend
