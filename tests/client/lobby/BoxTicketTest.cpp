/*
 * Checks how the lobby shows a player's box tickets and when it syncs for new ones. The fixture's
 * Sync handler copies tickets, refill and isInParty into each response, so a test changes these
 * values and then calls SyncWith to bring them to the client. The handler also counts its calls in
 * syncs, which lets the first test tell whether the lobby has synced on its own.
 */
#include "core/Clock.h"
#include "lobby/LobbyFixture.h"
#include "lobby/shop/ShopUI.h"
#include "presentation/popups/AnnouncementUI.h"

namespace Orvanta {
namespace {

// Kim has some box tickets. The backend adds one after a while, up to three.
class BoxTickets : public Lobby {
protected:
    BoxTickets() {
        backend.On(Calls::Sync::Sync, [this](auto&, auto&, auto& response) {
            ++syncs;
            Commons::UserState& state = *response.mutable_userstate();
            state = KimWithGold(100);
            state.mutable_userdata()->set_boxticket(tickets);
            state.mutable_boxticketstockrefilltime()->set_seconds(refill);
            if (isInParty) state.set_currentgroupid("party");
            return grpc::Status::OK;
        });
    }
    // The refill time is sent as an absolute time, so the seconds are added to the current time.
    // Two frames then let the lobby show the new state.
    void SyncWith(int count, int secondsToNext) {
        tickets = count;
        refill = Time().UtcNow().UnixSeconds() + secondsToNext;
        ResultOf(Client().Sync());
        RunFrames(2);
    }

    std::atomic<int> tickets = 3, syncs = 0;
    std::atomic<int64_t> refill = 0;
    std::atomic<bool> isInParty = false;
};

TEST_F(BoxTickets, AreShownAndRefilledWithTime) {
    Enter();
    EXPECT_EQ(Reads("_ticketCountTxt"), "3");
    EXPECT_FALSE(Item("_refillTimeObj").Active()) << "with all tickets, there should be no refill time";
    RunUntil([this] { return syncs == 1; });  // the lobby has synced the account
    const int before = syncs;
    RunFrames(3 * 60);
    EXPECT_EQ(syncs, before);

    SyncWith(2, 65 * 60);
    EXPECT_EQ(Reads("_ticketCountTxt"), "2");
    // 65 * 60 seconds are one hour and five minutes.
    EXPECT_EQ(Reads("_refillTimeTxt"), "1H 5M");

    SyncWith(2, 2);
    // Read after SyncWith, whose own call is counted too.
    const int syncsBeforeRefill = syncs;
    RunFrames(5 * 60);
    RunUntil([&] { return syncs > syncsBeforeRefill; });
    RunFrames(5 * 60);
    EXPECT_EQ(syncs, syncsBeforeRefill + 1) << "without a new ticket, the lobby shouldn't sync again soon";
}

TEST_F(BoxTickets, LeadToTheShopUnlessAPartyWaits) {
    Enter();
    Click("_boxTicketBtn");
    EXPECT_TRUE(UIManager::Instance().IsOpenedUI<ShopUI>());
    UIManager::Instance().CloseLastUI();
    // Must be set before SyncWith, because only a sync tells the client about the party.
    isInParty = true;
    SyncWith(3, 0);
    EXPECT_FALSE(Item("_boxTicketBtn"));
    ShopUI::Open(ShopTabType::BoxTicket);
    EXPECT_FALSE(UIManager::Instance().IsOpenedUI<ShopUI>());
    EXPECT_TRUE(UIManager::Instance().IsOpenedUI<AnnouncementUI>());
}

}  // namespace
}  // namespace Orvanta
