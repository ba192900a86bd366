/*
 * Keeps one account as JSON text under a single preference key: what is written from the protobuf
 * message is parsed back into one and converted to UserData, with a starter account built from the
 * data tables as the fallback.
 */
#include "account/AccountCache.h"

#include <google/protobuf/util/json_util.h>

#include <algorithm>
#include <stdexcept>

#include "account/UserState.h"
#include "core/Log.h"
#include "data/items/ItemData.h"
#include "storage/Preferences.h"

namespace Orvanta::AccountCache {

using namespace google::protobuf::util;

// Changing this key would leave accounts that are already stored unread.
constexpr std::string_view preferenceKey = "UserData";

void Store(const commons::UserState& state) {
    std::string text;
    // If the conversion fails, the previously stored text stays.
    if (MessageToJsonString(state, &text).ok()) Preferences().Set(preferenceKey, text);
}

void Clear() {
    Preferences().Delete(preferenceKey);
}

static UserData NewAccount() {
    UserData account;
    if (DataManager::Items->Empty()) return account;  // the tables aren't loaded
    account.EquippedDeckItemIds = DataManager::BasicUserData->EquippedDeckItemIds;
    for (const int itemId : DataManager::BasicUserData->StartingDeckItemIds) {
        const ItemData& item = DataManager::Items[itemId];
        // With starting items 1, 2, 3 and equipped items 1, 2, item 3 is owned but not equipped.
        account.OwnedDeckItems.push_back({.ItemId = itemId,
            .RarityType = item.RarityType,
            .ItemType = item.ItemType,
            .Equipped = std::ranges::count(account.EquippedDeckItemIds, itemId) > 0,
            .Count = 1,
            .Level = 1});
    }
    return account;
}

UserData Load() {
    const std::string text = Preferences().Get(preferenceKey, "");
    if (text.empty()) return NewAccount();
    JsonParseOptions options;
    options.ignore_unknown_fields = true;  // the text may be from a newer version of the game
    commons::UserState state;
    try {
        const auto status = JsonStringToMessage(text, &state, options);
        // Throwing sends parse errors down the same path as exceptions from GetUserData. The
        // unreadable text isn't deleted here.
        if (!status.ok()) throw std::runtime_error(status.ToString());
        return UserStateExtensions::GetUserData(state);
    } catch (...) {
        LogCurrentException("Can't read the stored account");
        return NewAccount();
    }
}

}  // namespace Orvanta::AccountCache
