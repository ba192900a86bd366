/*
 * Exercises the optional services around the game, namely analytics, store reviews, advertisements
 * and external accounts, against a local web server, a scripted backend and small fakes defined
 * inside the tests. A test plugs a fake into a global slot such as Store, Ads or GoogleAccounts,
 * calls the game's public functions, and checks what reached the fake, the collector or the
 * backend. Several tests first make the same call with an empty slot, because the game must also
 * work without the service. The tests share global tables and user data, so the order of steps
 * within a test matters.
 */
#include <atomic>
#include <nlohmann/json.hpp>

#include "account/AdmobManager.h"
#include "account/ClientWithTestBackend.h"
#include "account/OVServiceEndpointFactory.h"
#include "core/Json.h"
#include "core/Log.h"
#include "data/constants/GameConfigData.h"
#include "data/localization/LocalizationManager.h"
#include "events/EventBus.h"
#include "events/UncaughtError.h"
#include "hosted/AccountProvider.h"
#include "hosted/Ads.h"
#include "hosted/Analytics.h"
#include "hosted/AppRating.h"
#include "hosted/StoreReview.h"
#include "interfaces/Screens.h"
#include "objects/GameObject.h"
#include "storage/Preferences.h"
#include "support/WebServer.h"

namespace Orvanta {
namespace {

using grpc::Status;

// Edits a copy of the region table and swaps the whole table in, so the address counts for events
// logged afterwards. The table must already have a region named "test", because the result of Find
// is used directly.
void SetAnalyticsAddress(const std::string& address) {
    auto regions = *DataManager::StageInfo;
    regions.Find("test")->AnalyticsUrl = address;
    DataManager::StageInfo.Replace(regions);
}

class HostedServices : public ClientWithTestBackend {};

TEST_F(HostedServices, ReceiveEventsOnlyIfTheRegionHasAnAddress) {
    WebServer collector;
    collector.Put("/mp/collect?key=1", {});
    UseBackend("", "");
    // At this point the region has no address, so the event must be dropped and not kept for
    // later. A queued event would show up below as a second request or a second entry in "events".
    Analytics::LogEvent("ov_open_shop");

    SetAnalyticsAddress(collector.Address() + "/mp/collect?key=1");
    Analytics::LogEvent("ov_input_type", {{"type", "TOUCH"}});
    RunUntil([&] { return !collector.LastPostBody().empty(); });
    EXPECT_EQ(collector.TakeRequests(), std::vector<std::string>{"POST /mp/collect?key=1"});
    EXPECT_NE(
        collector.LastPostBody().find(R"("events":[{"name":"ov_input_type","params":{"type":"TOUCH"}}])"),
        std::string::npos)
        << collector.LastPostBody();
    // at() throws if a property is missing and get() throws if it isn't a string, so this checks
    // presence and type as well as content.
    for (const char* property : {"app_version", "platform", "stage", "device_model", "operating_system"})
        EXPECT_FALSE(ParseJson(collector.LastPostBody(), "post").at(property).get<std::string>().empty())
            << property;

    // The user data is filled in directly, without a sign-in. The level is the number 7 here, but
    // the report carries it as the text "7".
    UserDataManager::Instance().UserData.UserId = "kim";
    UserDataManager::Instance().UserData.AccountLevel = 7;
    Analytics::LogEvent("ov_open_shop");
    // The collector still holds the body of the previous event, so waiting for any body would end
    // at once with the wrong one.
    RunUntil([&] { return collector.LastPostBody().find("ov_open_shop") != std::string::npos; });
    const Json event = ParseJson(collector.LastPostBody(), "post");
    EXPECT_EQ(event.at("user_id"), "kim");
    EXPECT_EQ(event.at("user_properties").at("account_level").at("value"), "7");
}

// The name of the object and the text of the error may contain names of players.
TEST_F(HostedServices, ReceiveUncaughtErrorsWithoutTheirText) {
    struct ThrowingComponent final : Component {
        void OnUpdate() override { throw std::out_of_range("Kim isn't here"); }
    };
    WebServer collector;
    collector.Put("/collect", {});
    UseBackend("", "");
    SetAnalyticsAddress(collector.Address() + "/collect");
    // The log is captured for the rest of the test, because the only sign of the failed report
    // further down is a line in it.
    std::string log;
    const LogRedirection capture([&log](LogLevel, std::string_view text) { log += text; });
    // Both the object's name and the exception's text contain "Kim", so one search of the report
    // covers both ways a name could leak.
    GameObject::Create("Kim's house").Add<ThrowingComponent>();
    RunUntil([&] { return !collector.LastPostBody().empty(); });
    const std::string report = collector.LastPostBody();
    EXPECT_NE(
        report.find(R"({"name":"ov_error","params":{"kind":"out_of_range","failed":"ThrowingComponent"}})"),
        report.npos)
        << report;
    EXPECT_EQ(report.find("Kim"), report.npos) << report;

    SetAnalyticsAddress(collector.Address() + "/gone");  // a failed report must not be reported itself
    // Posting the event directly gives a second error without another throwing component.
    Post(UncaughtError{"bad_alloc", "ThrowingComponent"});
    // The attempt has to fail before the address changes again, or the report could go to the
    // working address instead of /gone.
    RunUntil([&] { return log.find("Can't send analytics") != log.npos; });
    SetAnalyticsAddress(collector.Address() + "/collect");
    Analytics::LogEvent("ov_open_shop");
    RunUntil([&] { return collector.LastPostBody().find("ov_open_shop") != report.npos; });
    // Three requests are the first error, the report that failed, and the shop event. A report
    // about the failed report would add a fourth.
    EXPECT_EQ(
        collector.TakeRequests(), (std::vector<std::string>{"POST /collect", "POST /gone", "POST /collect"}));
}

TEST_F(HostedServices, AskForARatingOncePerTheme) {
    const int prologue = DataManager::GameConfig->AppReviewConditionPrologue;
    const int wonderland = DataManager::GameConfig->AppReviewConditionWonderland;
    UseBackend("", "");
    // The stage is the right one, so only the missing store can prevent the question. The call
    // must not count as having asked either, or the second row of the table would fail.
    EXPECT_FALSE(AppRating::ShouldAsk("Prologue", prologue)) << "without a store, the game shouldn't ask";
    struct : StoreReview {
        bool IsAvailable() override { return true; }
        Task<> Request() override { return {}; }
    } store;
    Store.Plug(store);
    // The rows run in order and build on each other: the second row uses up the question for
    // "Prologue", so the identical third row expects false. The first row shows that the stage
    // must match exactly, since one stage later isn't enough.
    const struct {
        const char* theme;
        int stage;
        bool shouldAsk;
    } cases[] = {
        {"Prologue", prologue + 1, false},
        {"Prologue", prologue, true},
        {"Prologue", prologue, false},
        {"AstraTech", prologue, false},
        {"Wonderland", wonderland, true},
    };
    for (const auto& c : cases)
        EXPECT_EQ(AppRating::ShouldAsk(c.theme, c.stage), c.shouldAsk) << c.theme << c.stage;
    // Removes the trace of the question asked in the loop, so that the refusal below can only come
    // from OpenReview.
    Preferences().Delete("AppRating_Prologue");
    AppRating::OpenReview("Prologue");
    EXPECT_FALSE(AppRating::ShouldAsk("Prologue", prologue)) << "the game shouldn't ask again after a review";
}

// Without an advertising service, runs begin at once, and the player gets no reward for watching.
TEST_F(HostedServices, ShowAdvertisementsIfThereAreAny) {
    struct : AdService {
        int ShownCount = 0;
        bool IsAvailable() override { return true; }
        Task<> ShowInterstitial() override {
            ++ShownCount;
            return {};
        }
        Task<bool> ShowRewardedVideo(std::string taskId, std::string userId) override {
            // The task is complete before it is returned, so the video ends at once. It counts as
            // watched only if both the task and the signed-in user were passed on correctly.
            const TaskSource<bool> watched;
            watched.Complete(taskId == "life" && userId == "kim");
            return watched;
        }
    } service;
    // Atomic because the backend's handlers use these values while the test thread does too.
    std::atomic<bool> isDue = true;
    std::atomic<int> syncs = 0;
    backend.On(Calls::Map::ShouldWatchAdsForEntry, [&](auto&, auto& request, auto& response) {
        response.set_shouldwatchads(isDue && request.matchtype() == "TimeAttack");
        return Status::OK;
    });
    backend.On(Calls::Sync::Sync, [&](auto&, auto&, auto& response) {
        *response.mutable_userstate() = KimWithGold(100);
        // Only the second response offers the reward for "life", so the client has to sync again
        // after the video to see it.
        if (++syncs == 2) (*response.mutable_userstate()->mutable_claimabletasks())["life"] = 1;
        return Status::OK;
    });
    SignIn();
    // An advertisement is due here but no service is plugged in, so the call has to finish without
    // one.
    ResultOf(AdmobManager::ShowGameStartAd(MatchType::TimeAttack));
    struct : ScreenInterface {
        std::string Message;
        void Announce(std::string_view message, std::function<void()>, bool) override { Message = message; }
    } screens;
    Screens.Plug(screens);
    EXPECT_FALSE(ResultOf(AdmobManager::ShowAd("life")));
    EXPECT_EQ(screens.Message, LocalizationManager::Get("advertisement_not_available"));
    Screens.Unplug();
    Ads.Plug(service);
    // isDue is still true, but the backend says yes only for TimeAttack.
    ResultOf(AdmobManager::ShowGameStartAd(MatchType::Stage));
    EXPECT_EQ(service.ShownCount, 0) << "stages should start without an advertisement";
    // The first round shows the advertisement and raises the count to 1. In the second round the
    // backend says no, so the count stays at 1.
    for (const bool isAdDue : {true, false}) {
        isDue = isAdDue;
        ResultOf(AdmobManager::ShowGameStartAd(MatchType::TimeAttack));
        EXPECT_EQ(service.ShownCount, 1);
    }
    EXPECT_TRUE(ResultOf(AdmobManager::ShowAd("life")));
    EXPECT_EQ(syncs, 2);
}

// Each attempt changes one condition: no provider, a backend that refuses, an account that belongs
// to someone else, and finally agreement.
TEST_F(HostedServices, LinkAccountsOnlyIfTheBackendAgrees) {
    struct : AccountProvider {
        bool IsAvailable() override { return true; }
        std::string Name() override { return "google"; }
        Task<std::string> SignIn(std::string /*nonce*/) override { co_return "proof"; }
    } google;
    Status linkStatus = Status::OK;
    std::string linkedUser = "kim";
    // A plain sign-in always opens Kim's account; only a request with the link flag is subject to
    // linkStatus and linkedUser.
    backend.On(Calls::Identity::SignIn, [&](auto&, auto& request, auto& response) {
        response.set_userid(request.link() ? linkedUser : "kim");
        response.set_token("token of Kim");
        // The address is sent along with the proof even when the account turns out to be Lee's, so
        // the client must compare the user before it keeps the address.
        if (request.idtoken() == "proof" && request.provider() == "google")
            response.set_linkedemail("kim@example.org");
        return request.link() ? linkStatus : Status::OK;
    });
    SignIn();
    AuthManager& authentication = AuthManager::Instance();
    // Returns whether linking succeeded. Whatever the outcome, the attempt must not change who is
    // signed in.
    const auto tryToLink = [&] {
        const Task<> link = authentication.LinkWith(GoogleAccounts);
        PlayUntilDone(link);
        EXPECT_EQ(authentication.User(), "kim") << "Kim should stay signed in";
        return !link.Failed();
    };
    EXPECT_FALSE(tryToLink()) << "without the service, linking should fail";
    GoogleAccounts.Plug(google);
    linkStatus = {grpc::StatusCode::UNIMPLEMENTED, "this backend has no external accounts"};
    EXPECT_FALSE(tryToLink());
    linkStatus = Status::OK;
    // The call itself succeeds now, so the client can only refuse because the returned user
    // differs from the one signed in.
    linkedUser = "lee";
    EXPECT_FALSE(tryToLink()) << "an external account that already opens Lee's account shouldn't be linked";
    EXPECT_EQ(authentication.LinkedEmail(), "");
    linkedUser = "kim";
    EXPECT_TRUE(tryToLink());
    EXPECT_EQ(authentication.LinkedEmail(), "kim@example.org");
}

}  // namespace
}  // namespace Orvanta
