#include <atomic>
#include <mutex>

#include "calls/Mission.h"
#include "calls/Reward.h"
#include "data/constants/GameConfigData.h"
#include "data/shop/ProductData.h"
#include "lobby/LobbyFixture.h"
#include "lobby/currency/CurrencyAcquireEvent.h"
#include "lobby/pass/BattlePassUI.h"
#include "lobby/rewards/CommonRewardPopupUI.h"
#include "localbackend/TestAccount.h"
#include "presentation/popups/CommonDialogUI.h"

namespace Orvanta {
namespace {

using Backend::Moment;
using Backend::MomentOf;

// Kim in the lobby, with the rules of the real backend and its clock in the hands of the test.
class BattlePassInTheLobby : public Lobby, Listener<CurrencyAcquireEvent> {
protected:
    BattlePassInTheLobby() {
        Answer(Calls::Sync::Sync);
        Answer(Calls::Shop::GetCatalog);
        Answer(Calls::Shop::GetLayout);
        Answer(Calls::Shop::Purchase);
        Answer(Calls::Reward::ClaimRewards);
        Answer(Calls::Mission::RerollMission);
        kim.Purse().set_nickname("Kim");
        kim.State.set_selectedheroid("1");
        for (auto& [task, claim] : *kim.State.mutable_claimabletasks()) claim = -1;  // no presents in between
        StartListening();
    }
    void Enter() {
        Time().Drive(DateTime::FromUnixSeconds(kim.Now.time_since_epoch().count()));
        Lobby::Enter();
    }
    void OpenPass() {
        Click("_btnOpenPass");
        Frames(30);
        ASSERT_TRUE(UIManager::Instance().IsOpenedUI<BattlePassUI>());
    }
    // Until the backend has answered, and no longer than that takes.
    template <class Condition>
    void Play(const Condition& isSo) {
        RunUntil([&] {
            Frames(1);
            return isSo();
        });
    }
    void CloseRewards() {
        Play([] { return UIManager::Instance().IsOpenedUI<CommonRewardPopupUI>(); });
        while (UIManager::Instance().IsOpenedUI<CommonRewardPopupUI>()) Click("_btnCanvas");
    }
    // So that this many seconds are left.
    void WaitFor(Moment end, int secondsLeft) {
        clockAhead = (end - std::chrono::seconds(secondsLeft) - kim.Now).count();
        Time().Drive(DateTime::FromUnixSeconds((end - std::chrono::seconds(secondsLeft)).time_since_epoch().count()));
    }
    static bool Glows(const std::string& name) { return Item(name) && Item(name).Active(); }

    Peer server;
    Backend::Database store{FreshFolder() + "/accounts.db"};
    Backend::TestAccount kim = [this] {
        const Peer::Scope there{server};
        DataManager::Load();
        return Backend::TestAccount(store);
    }();
    std::atomic<int64_t> clockAhead = 0;  // seconds
    std::atomic<int> claims = 0;
    std::string flights;

private:
    template <class Request, class Response>
    void Answer(UnaryCall<Request, Response> call) {
        backend.On(call, [this, call](auto&, const Request& request, Response& answer) {
            const std::lock_guard one(_asking);
            const Peer::Scope there{server};
            kim.Now += std::chrono::seconds(clockAhead.exchange(0));
            try {
                answer = kim.Ask(call, request);
                return grpc::Status::OK;
            } catch (const Backend::Refusal& refusal) {
                return grpc::Status(refusal.Code, refusal.what());
            }
        });
    }
    void OnEvent(const CurrencyAcquireEvent& gain) override {
        flights += Format("{0} {1} ", gain.Amount, gain.Currency);
    }

    std::mutex _asking;
};

TEST_F(BattlePassInTheLobby, WhatCanBeClaimedGlowsOnTheWayThereUntilItIsClaimed) {
    kim.State.mutable_battlepass()->set_pass_points(50);
    kim.State.mutable_claimabletasks()->erase("pass_1_normal_1");
    Enter();
    EXPECT_TRUE(Glows("_alarmLayer"));
    EXPECT_EQ(Reads("_txtPassProgress"), "50/100");
    OpenPass();
    EXPECT_TRUE(Glows("_alarms Track"));
    EXPECT_FALSE(Glows("_alarms Mission"));
    const int gold = Known().Gold;
    Click("_btnClaim");
    CloseRewards();
    EXPECT_EQ(Known().Gold, gold + 100);
    EXPECT_EQ(flights, "100 Gold ");
    EXPECT_FALSE(Glows("_alarms Track"));
    EXPECT_FALSE(Glows("_btnClaimAll"));
    Click("_btnClose");
    Frames(30);
    EXPECT_FALSE(Glows("_alarmLayer"));
}

}  // namespace
}  // namespace Orvanta
