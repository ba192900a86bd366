#pragma once

#include "definition/common.pb.h"

// The runners and power-ups of an account.

namespace Orvanta::Backend {

// What everybody has: the runners that cost no cards, the first deck, some consumables. Also for accounts that are
// older than these. Whom or what the game no longer has makes room for others of the player's.
void GiveBasics(commons::UserState& state);

void GiveRunnerCards(commons::UserState& state, int heroId, int count);  // enough of them bring the runner
void GiveSkin(commons::UserState& state, int skinId);
bool HasSkin(const commons::UserState& state, int skinId);
void GivePowerUp(commons::UserState& state, int itemId, int count);

// None if the account has neither the runner nor anything for it. Only those with a level can race.
commons::HeroEntry* FindRunner(commons::UserState& state, std::string_view heroId);
bool HasRunner(const commons::UserState& state, int heroId);
google::protobuf::RepeatedPtrField<commons::DeckItemEntry> EquippedPowerUps(const commons::UserState& state);
bool HasPowerUp(const commons::UserState& state, int itemId);
bool HasAllCards(const commons::UserState& state, int itemId);  // that this power-up will ever take
bool CanUsePowerUp(const commons::UserState& state, int itemId);

}  // namespace Orvanta::Backend
