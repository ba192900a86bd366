#include <atomic>
#include <nlohmann/json.hpp>

#include "account/AdmobManager.h"
#include "account/OVServiceEndpointFactory.h"
#include "account/ScriptedAccount.h"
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

void SetAnalyticsAddress(const std::string& address) {
    auto regions = *DataManager::StageInfo;
    regions.Find("test")->AnalyticsUrl = address;
    DataManager::StageInfo.Replace(regions);
}

class HostedServices : public ScriptedAccount {};

TEST_F(HostedServices, GetEventsOnlyIfTheRegionNamesAnAddress) {
    WebServer collector;
    collector.Put("/mp/collect?key=1", {});
    UseBackend("", "");
    Analytics::LogEvent("ov_open_shop");

    SetAnalyticsAddress(collector.Address() + "/mp/collect?key=1");
    Analytics::LogEvent("ov_input_type", {{"type", "TOUCH"}});
    RunUntil([&] { return !collector.LastPost().empty(); });
    EXPECT_EQ(collector.TakeRequests(), std::vector<std::string>{"POST /mp/collect?key=1"});
    EXPECT_NE(collector.LastPost().find(R"("events":[{"name":"ov_input_type","params":{"type":"TOUCH"}}])"),
        std::string::npos)
        << collector.LastPost();
    for (const char* fact : {"app_version", "platform", "stage", "device_model", "operating_system"})
        EXPECT_FALSE(ParseJson(collector.LastPost(), "post").at(fact).get<std::string>().empty()) << fact;

    UserDataManager::Instance().UserData.UserId = "kim";
    UserDataManager::Instance().UserData.AccountLevel = 7;
    Analytics::LogEvent("ov_open_shop");
    RunUntil([&] { return collector.LastPost().find("ov_open_shop") != std::string::npos; });
    const Json told = ParseJson(collector.LastPost(), "post");
    EXPECT_EQ(told.at("user_id"), "kim");
    EXPECT_EQ(told.at("user_properties").at("account_level").at("value"), "7");
}

// The name of the object and the text of the error may contain names of players.
TEST_F(HostedServices, GetUncaughtErrorsWithoutTheirText) {
    struct Greeting final : Component {
        void OnUpdate() override { throw std::out_of_range("Kim isn't here"); }
    };
    WebServer collector;
    collector.Put("/collect", {});
    UseBackend("", "");
    SetAnalyticsAddress(collector.Address() + "/collect");
    std::string log;
    const LogSink before = ReplaceConsoleLog([&log](LogLevel, std::string_view text) { log += text; });
    GameObject::Create("Kim's house").Add<Greeting>();
    RunUntil([&] { return !collector.LastPost().empty(); });
    const std::string told = collector.LastPost();
    EXPECT_NE(
        told.find(R"({"name":"ov_error","params":{"kind":"out_of_range","failed":"Greeting"}})"), told.npos)
        << told;
    EXPECT_EQ(told.find("Kim"), told.npos) << told;

    SetAnalyticsAddress(collector.Address() + "/gone");  // a failed report must not be reported itself
    Post(UncaughtError{"bad_alloc", "Greeting"});
    RunUntil([&] { return log.find("Can't send analytics") != log.npos; });
    SetAnalyticsAddress(collector.Address() + "/collect");
    Analytics::LogEvent("ov_open_shop");
    RunUntil([&] { return collector.LastPost().find("ov_open_shop") != told.npos; });
    ReplaceConsoleLog(before);
    EXPECT_EQ(
        collector.TakeRequests(), (std::vector<std::string>{"POST /collect", "POST /gone", "POST /collect"}));
}

TEST_F(HostedServices, AskForARatingOncePerTheme) {
    const int prologue = DataManager::GameConfig->AppReviewConditionPrologue;
    const int wonderland = DataManager::GameConfig->AppReviewConditionWonderland;
    UseBackend("", "");
    EXPECT_FALSE(AppRating::ShouldAsk("Prologue", prologue)) << "there is no store";
    struct : StoreReview {
        bool IsAvailable() override { return true; }
        Task<> Request() override { return {}; }
    } store;
    Store.Plug(store);
    const struct {
        const char* theme;
        int stage;
        bool asks;
    } cases[] = {
        {"Prologue", prologue + 1, false},
        {"Prologue", prologue, true},
        {"Prologue", prologue, false},
        {"AstraTech", prologue, false},
        {"Wonderland", wonderland, true},
    };
    for (const auto& c : cases)
        EXPECT_EQ(AppRating::ShouldAsk(c.theme, c.stage), c.asks) << c.theme << c.stage;
    Preferences().Delete("AppRating_Prologue");
    AppRating::OpenReview("Prologue");
    EXPECT_FALSE(AppRating::ShouldAsk("Prologue", prologue)) << "after a yes";
}

// Without an advertising service, runs begin at once, and the player gets no reward for watching.
TEST_F(HostedServices, ShowAdvertisementsIfThereAreAny) {
    struct : AdService {
        int Shown = 0;
        bool IsAvailable() override { return true; }
        Task<> ShowInterstitial() override { return ++Shown, Task<>(); }
        Task<bool> ShowRewardedVideo(std::string taskId, std::string userId) override {
            const TaskSource<bool> watched;
            watched.Set(taskId == "life" && userId == "kim");
            return watched;
        }
    } service;
    std::atomic<bool> isDue = true;
    std::atomic<int> syncs = 0;
    backend.On(Calls::Map::ShouldWatchAdsForEntry, [&](auto&, auto& request, auto& answer) {
        answer.set_shouldwatchads(isDue && request.matchtype() == "TimeAttack");
        return Status::OK;
    });
    backend.On(Calls::Sync::Sync, [&](auto&, auto&, auto& answer) {
        *answer.mutable_userstate() = Kim(100);
        if (++syncs == 2) (*answer.mutable_userstate()->mutable_claimabletasks())["life"] = 1;
        return Status::OK;
    });
    SignIn();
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
    ResultOf(AdmobManager::ShowGameStartAd(MatchType::Stage));
    EXPECT_EQ(service.Shown, 0) << "before the first stages";
    for (const bool due : {true, false}) {
        isDue = due;
        ResultOf(AdmobManager::ShowGameStartAd(MatchType::TimeAttack));
        EXPECT_EQ(service.Shown, 1);
    }
    EXPECT_TRUE(ResultOf(AdmobManager::ShowAd("life")));
    EXPECT_EQ(syncs, 2);
}

TEST_F(HostedServices, LinkAccountsOnlyIfTheBackendAgrees) {
    struct : AccountProvider {
        bool IsAvailable() override { return true; }
        std::string Name() override { return "google"; }
        Task<std::string> SignIn(std::string /*nonce*/) override { co_return "proof"; }
    } google;
    Status verdict = Status::OK;
    std::string owner = "kim";
    backend.On(Calls::Identity::SignIn, [&](auto&, auto& request, auto& answer) {
        answer.set_userid(request.link() ? owner : "kim");
        answer.set_token("token of Kim");
        if (request.idtoken() == "proof" && request.provider() == "google")
            answer.set_linkedemail("kim@example.org");
        return request.link() ? verdict : Status::OK;
    });
    SignIn();
    AuthManager& player = AuthManager::Instance();
    const auto links = [&] {
        const Task<> link = player.LinkWith(GoogleAccounts);
        PlayUntilDone(link);
        EXPECT_EQ(player.User(), "kim") << "Kim goes on as before";
        return !link.Failed();
    };
    EXPECT_FALSE(links()) << "there is no such service";
    GoogleAccounts.Plug(google);
    verdict = {grpc::StatusCode::UNIMPLEMENTED, "nobody vouches here for accounts of other services"};
    EXPECT_FALSE(links());
    verdict = Status::OK;
    owner = "lee";
    EXPECT_FALSE(links()) << "that one opens somebody else's";
    EXPECT_EQ(player.LinkedEmail(), "");
    owner = "kim";
    EXPECT_TRUE(links());
    EXPECT_EQ(player.LinkedEmail(), "kim@example.org");
}

}  // namespace
}  // namespace Orvanta
