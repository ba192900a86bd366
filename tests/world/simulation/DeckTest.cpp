/*
 * Checks that a player's deck on the DeckManager is replaced, not extended, when items are added
 * again, and that items keep their level and count on the way through the network struct.
 */
#include "core/GameInstance.h"
#include "simulation/deck/DeckManager.h"

namespace Orvanta {
namespace {

TEST(Deck, KeepsWhatAPlayerBroughtLast) {
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    DeckItem bola;
    bola.ItemId = 20001;
    bola.Level = 3;
    bola.Count = 2;
    // Makes the item locked at first, so that the check at the end shows that passing through the
    // deck unlocks it.
    bola.UnlockLevel = 50;
    EXPECT_FALSE(bola.Unlocked());

    DeckManager& decks = DeckManager::Instance();
    const PlayerRef ann = PlayerRef::FromId(2);
    EXPECT_EQ(decks.GetPlayerDeckItems(ann), nullptr);
    // The lists differ in length, so a deck of one item proves that nothing of the first list is
    // left.
    const DeckItemNetworkStruct first[] = {{20002}, {20003}}, second[] = {bola.ToNetworkStruct()};
    decks.AddPlayerDeckItems(2, first);
    decks.AddPlayerDeckItems(2, second);
    const std::vector<DeckItem>* deck = decks.GetPlayerDeckItems(ann);
    ASSERT_TRUE(deck);
    ASSERT_EQ(deck->size(), 1u);
    EXPECT_EQ(deck->front(), bola);
    EXPECT_EQ(deck->front().Level, 3);
    EXPECT_EQ(deck->front().Count, 2);
    EXPECT_TRUE(deck->front().Owned());
    EXPECT_TRUE(deck->front().Unlocked()) << "expected items of a match to be unlocked";
}

}  // namespace
}  // namespace Orvanta
