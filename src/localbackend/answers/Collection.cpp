/*
 * Changes what a player races with: the runner, its skin and the deck of power-ups. Both functions
 * check the request against account.State and throw a Refusal before they write, so a refused call
 * leaves the state as it was. The Answer constants tie them to their calls.
 */
#include "rules/Collection.h"

#include "calls/Deck.h"
#include "calls/Hero.h"
#include "server/Answer.h"

namespace Orvanta::Backend {
namespace {

// The runner to race with, or only what a runner wears.
void SelectHero(Account& account, const Frontend::SelectHeroRequest& request, Frontend::SelectHeroResponse&) {
    Commons::HeroEntry* runner = FindRunner(account.State, request.heroid());
    if (!runner || runner->level() == 0)
        throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "the player doesn't have this runner");
    const auto& skins = runner->ownedskinids();
    if (std::find(skins.begin(), skins.end(), request.skinid()) == skins.end())
        throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "the player doesn't have this skin");
    // With skinonly the skin is kept on the runner itself, and the runner and skin selected for
    // the account stay.
    if (request.skinonly()) return runner->set_selectedskinid(request.skinid());
    account.State.set_selectedheroid(request.heroid());
    account.State.set_selectedskinid(request.skinid());
}
const Answer selectHero(Calls::Hero::SelectHero, SelectHero);

void UpdateEquippedDeckItems(Account& account, const Frontend::UpdateEquippedDeckItemsRequest& request,
    Frontend::UpdateEquippedDeckItemsResponse&) {
    constexpr int slots = 6;
    const auto& items = request.deckitemids();
    const auto isOwned = [&account](int id) { return HasPowerUp(account.State, id); };
    // An empty list passes both tests and clears the deck, while seven items are refused even if
    // all are owned.
    if (items.size() > slots || !std::all_of(items.begin(), items.end(), isOwned))
        throw Refusal(
            grpc::StatusCode::FAILED_PRECONDITION, "a deck has up to six power-ups that the player has");
    *account.State.mutable_equippeddeckitemids() = items;
}
const Answer updateEquippedDeckItems(Calls::Deck::UpdateEquippedDeckItems, UpdateEquippedDeckItems);

}  // namespace
}  // namespace Orvanta::Backend
