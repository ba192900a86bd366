#pragma once

#include "definition/common.pb.h"

// The runners and items of an account.

namespace Orvanta::Backend {

// Gives the account what all players have, such as the first deck and the runners that cost no cards, unless
// it has them already. If the game no longer has the selected runner or an equipped item, selects or equips
// another one. Called whenever the account is loaded, because the game may have been updated.
void GiveMissingStarterContent(commons::UserState& state);

// Adds cards of this runner, and unlocks the runner once there are enough.
void GiveRunnerCards(commons::UserState& state, int heroId, int count);
void GiveSkin(commons::UserState& state, int skinId);
bool HasSkin(const commons::UserState& state, int skinId);
void GiveItem(commons::UserState& state, int itemId, int count);

// An account also has entries for locked runners if it has any of their cards or skins. Their level is 0.
inline bool IsUnlocked(const commons::HeroEntry& runner) {
    return runner.level() > 0;
}
// Returns null if the account has neither the runner nor any of its cards or skins.
commons::HeroEntry* FindRunner(commons::UserState& state, std::string_view heroId);
const commons::HeroEntry* FindRunner(const commons::UserState& state, std::string_view heroId);
// Returns null if the player can't race with this runner.
commons::HeroEntry* FindUnlockedRunner(commons::UserState& state, std::string_view heroId);
bool HasUnlockedRunner(const commons::UserState& state, int heroId);
google::protobuf::RepeatedPtrField<commons::DeckItemEntry> EquippedItems(const commons::UserState& state);
bool HasItem(const commons::UserState& state, int itemId);
bool HasAllCards(const commons::UserState& state, int itemId);  // enough for all further upgrades
bool CanUseItem(const commons::UserState& state, int itemId);

}  // namespace Orvanta::Backend
