#include "signin/GoogleSignIn.h"

#include <atomic>

#include "account/ScriptedAccount.h"
#include "connection/AccountSecret.h"
#include "core/Files.h"
#include "core/Log.h"
#include "data/regions/StageInfo.h"
#include "level/storage/MapUtils.h"
#include "signin/TestBrowser.h"
#include "signin/UnlinkedAccount.h"
#include "support/OpenIdServer.h"

namespace Orvanta {
namespace {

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
    // Returns the ID token for the backend, or a word for the error.
    static std::string Outcome(const Task<std::string>& asked) {
        try {
            return ResultOf(asked);
        } catch (const Cancelled&) {
            return "back";
        } catch (const SignInDeclined&) {
            return "nobody";
        } catch (const WebError&) {
            return "no answer";
        } catch (const NotAvailable&) {
            return "not here";
        }
    }
    static std::string Outcome() { return Outcome(GoogleAccounts->SignIn("nonce")); }
};

TEST_F(GoogleAccount, ReturnsTheIdTokenOfTheUserInTheBrowser) {
    std::string log;
    const LogSink before = ReplaceConsoleLog([&log](LogLevel, std::string_view text) { log += text; });
    EXPECT_EQ(Outcome(), google.IdToken("nonce"));
    EXPECT_NE(ResultOf(browser.Shown).Body.find("Back to the game!"), std::string::npos);
    // The access token is revoked at once, so that nothing is left to revoke at sign-out.
    RunUntil([this] { return !google.Revoked().empty(); });
    EXPECT_EQ(google.Revoked(), std::vector<std::string>{"access-of-kim-elsewhere"});
    ReplaceConsoleLog(before);
    EXPECT_EQ(log, "");
}

TEST_F(GoogleAccount, IsNotUsedIfThePlayerCancels) {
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
    TakeClient(OpenIdServer::ClientId);
    auto regions = *DataManager::StageInfo;
    regions.Find("test")->GoogleAddress = "http://127.0.0.1:9";
    DataManager::StageInfo.Replace(regions);
    EXPECT_EQ(Outcome(), "no answer");
}

class AccountOfThisDevice : public ScriptedAccount {};

// FindNicknameOfUnlinkedAccount returns the name of the player whose progress only this device can open.
TEST_F(AccountOfThisDevice, IsNamedIfItIsUnlinkedAndHasProgress) {
    const struct {
        int level;
        bool ranked;
        const char *email, *missed;
    } cases[] = {
        {1, false, "", ""},
        {2, false, "", "Kim"},
        {1, true, "", "Kim"},
        {9, true, "kim@example.org", ""},
    };
    std::atomic<int> signIns = 0;
    const auto* now = cases;
    backend.On(Calls::Identity::SignIn, [&](auto&, auto&, auto& answer) {
        ++signIns;
        answer.set_linkedemail(now->email);
        return grpc::Status::OK;
    });
    backend.On(Calls::Sync::Sync, [&](auto&, auto&, auto& answer) {
        *answer.mutable_userstate() = Kim(100);
        answer.mutable_userstate()->mutable_userdata()->set_accountlevel(now->level);
        answer.mutable_userstate()->mutable_userdata()->set_ranked(now->ranked);
        return grpc::Status::OK;
    });
    UseBackend(backend.Address(), backend.Certificate());
    EXPECT_EQ(ResultOf(FindNicknameOfUnlinkedAccount()), "");
    EXPECT_EQ(signIns, 0) << "that would have made a new account";
    AccountSecret(backend.Address());
    for (const auto& c : cases) {
        now = &c;
        EXPECT_EQ(ResultOf(FindNicknameOfUnlinkedAccount()), c.missed) << c.level << c.ranked << c.email;
    }
    now = cases;
    ReplaceFile(MapUtils::MapLocalPath("kim", "Castle") + ".draft", "");
    EXPECT_EQ(ResultOf(FindNicknameOfUnlinkedAccount()), "Kim") << "who has only built so far";
    EXPECT_FALSE(AuthManager::Instance().IsSignedIn());
}

}  // namespace
}  // namespace Orvanta
