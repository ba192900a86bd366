#include "signin/GoogleSignIn.h"

#include "account/ScriptedAccount.h"
#include "core/Log.h"
#include "data/regions/StageInfo.h"
#include "signin/BrowserPort.h"
#include "support/OpenIdServer.h"
#include "tasks/TaskSource.h"
#include "web/WebRequest.h"

namespace Orvanta {
namespace {

// Goes wherever it is led. Nobody has to press anything on the pages of the service.
struct TestBrowser final : BrowserPort {
    TestBrowser() { Browser.Plug(*this); }
    ~TestBrowser() override { Browser.Unplug(); }

    Task<> Visit(std::string address, CancelToken end) override {
        Back = TaskSource<>(end);
        Page = address;
        Shown = WebGet(address);
        return Back;
    }
    std::string Page;
    Task<WebAnswer> Shown;
    TaskSource<> Back;  // the player comes back to the game
};

class GoogleAccount : public ScriptedAccount {
protected:
    OpenIdServer google;
    TestBrowser browser;
    GoogleSignIn signIn;

    GoogleAccount() {
        UseBackend("", "");
        TakeClient(OpenIdServer::ClientId);
    }
    void TakeClient(const char* id) const {
        auto regions = *DataManager::StageInfo;
        StageInfo& region = *regions.Find("test");
        region.GoogleClientId = id;
        region.GoogleClientSecret = OpenIdServer::ClientSecret;
        region.GoogleAddress = google.Address();
        DataManager::StageInfo.Replace(regions);
        UserDataManager::Instance().GameOptionSaveData.SelectedRegion = "test";
    }
    // What the backend would be shown, or what went wrong.
    static std::string Outcome(const Task<std::string>& asked) {
        try {
            return ResultOf(asked);
        } catch (const Cancelled&) {
            return "back";
        } catch (const NobodySignedIn&) {
            return "nobody";
        } catch (const WebError&) {
            return "no answer";
        } catch (const NotAvailable&) {
            return "not here";
        }
    }
    static std::string Outcome() { return Outcome(GoogleAccounts->SignIn("nonce")); }
};

TEST_F(GoogleAccount, VouchesForWhoeverSignsInInTheBrowser) {
    std::string log;
    const LogSink before = ReplaceConsoleLog([&log](LogLevel, std::string_view text) { log += text; });
    EXPECT_EQ(Outcome(), google.IdToken("nonce"));
    EXPECT_NE(ResultOf(browser.Shown).Body.find("Back to the game!"), std::string::npos);
    EXPECT_TRUE(google.Revoked().empty());
    AuthManager::Instance().SignOut();
    RunUntil([this] { return !google.Revoked().empty(); });
    EXPECT_EQ(google.Revoked(), std::vector<std::string>{"access-of-kim-elsewhere"});
    ReplaceConsoleLog(before);
    EXPECT_EQ(log, "");
}

TEST_F(GoogleAccount, ChangesNothingIfThePlayerDoesNot) {
    google.Refuses = true;
    EXPECT_EQ(Outcome(), "nobody");
    google.Refuses = false;

    google.Lies = OpenIdServer::Lie::OtherState;
    const Task<std::string> asked = GoogleAccounts->SignIn("nonce");
    RunUntil([this] { return !browser.Page.empty() && browser.Shown.Failed(); });
    EXPECT_FALSE(asked.Done()) << "that answer was to somebody else";
    google.Lies = OpenIdServer::Lie::None;
    browser.Shown = WebGet(browser.Page);
    EXPECT_EQ(Outcome(asked), google.IdToken("nonce")) << "the page can be opened again";

    google.Lies = OpenIdServer::Lie::OtherState;
    const Task<std::string> forgotten = GoogleAccounts->SignIn("nonce");
    RunUntil([this] { return !browser.Back.Done(); });
    browser.Back.Set();
    EXPECT_EQ(Outcome(forgotten), "back");
}

TEST_F(GoogleAccount, IsOnlyThereWhereTheRegionNamesAClient) {
    EXPECT_TRUE(GoogleAccounts->IsAvailable());
    TakeClient("");
    EXPECT_FALSE(GoogleAccounts->IsAvailable());
    EXPECT_EQ(Outcome(), "not here");
    TakeClient("another-game");
    google.Lies = OpenIdServer::Lie::None;
    auto regions = *DataManager::StageInfo;
    regions.Find("test")->GoogleAddress = "http://127.0.0.1:9";
    DataManager::StageInfo.Replace(regions);
    EXPECT_EQ(Outcome(), "no answer");
}

}  // namespace
}  // namespace Orvanta
