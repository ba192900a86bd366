/*
 * Checks that a Singleton is created on first use, once for each GameInstance, and not by merely
 * asking whether it exists.
 */
#include "foundations/Singleton.h"

#include <gtest/gtest.h>

namespace Orvanta {
namespace {

struct Deck final : Singleton<Deck> {
    int Started = 0;
    // Instance() must already give this object during its initialization, instead of starting
    // another one.
    void InitializeSingleton() override { ++Instance().Started; }
};
struct Party final : Singleton<Party> {};

TEST(PlainSingletons, AreCreatedOnFirstUseInEachGameInstance) {
    GameInstance host, client;
    {
        const GameInstance::Scope scope(host);
        EXPECT_FALSE(Deck::HasInstance());
        EXPECT_EQ(Deck::Current(), nullptr);
        Deck& deck = Deck::Instance();
        EXPECT_EQ(&Deck::Instance(), &deck);
        EXPECT_EQ(Deck::Current(), &deck);
        EXPECT_EQ(deck.Started, 1);
        EXPECT_FALSE(Party::HasInstance());
    }
    const GameInstance::Scope scope(client);
    // The host's deck must not be visible here.
    EXPECT_FALSE(Deck::HasInstance());
}

}  // namespace
}  // namespace Orvanta
