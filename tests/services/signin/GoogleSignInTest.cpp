/*
 * Tests the sign-in with Google against a local OpenID server and a test browser, and then the
 * search for an account that only this device can open. The first fixture points the region "test"
 * at the local server, and Outcome turns the result or exception of a sign-in into a text to
 * compare. The tests of the second fixture answer the sign-in and sync calls themselves, through
 * handlers on the test backend.
 */
#include "signin/GoogleSignIn.h"

#include <atomic>

#include "account/ClientWithTestBackend.h"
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

class GoogleAccount : public ClientWithTestBackend {
protected:
    OpenIdServer google;
    TestBrowser browser;
    GoogleSignIn signIn;

    GoogleAccount() {
        UseBackend("", "");
        SetClientId(OpenIdServer::ClientId);
    }
    void SetClientId(const char* id) const {
        // Changes a copy of the regions and then replaces the whole table. The region "test" has
        // to exist, because the result of Find is used without a check.
        auto regions = *DataManager::StageInfo;
        StageInfo& region = *regions.Find("test");
        region.GoogleClientId = id;
        region.GoogleClientSecret = OpenIdServer::ClientSecret;
        // Each call also sets the address again, so a test that needs another address has to
        // change it afterwards.
        region.GoogleAddress = google.Address();
        DataManager::StageInfo.Replace(regions);
        UserDataManager::Instance().GameOptionSaveData.SelectedRegion = "test";
    }
    // Returns the ID token for the backend, or the reason why there is none.
    static std::string Outcome(const Task<std::string>& signIn) {
        // Exceptions of other types aren't caught, so they fail the test instead of passing as one
        // of these outcomes.
        try {
            return ResultOf(signIn);
        } catch (const Cancelled&) {
            return "cancelled in the game";
        } catch (const SignInDeclined&) {
            return "cancelled in the browser";
        } catch (const WebError&) {
            return "no response";
        } catch (const NotAvailable&) {
            return "not available";
        }
    }
    // Begins a new sign-in with a fixed nonce, so the expected token can be computed with
    // google.IdToken("nonce").
    static std::string Outcome() { return Outcome(GoogleAccounts->SignIn("nonce")); }
};

TEST_F(GoogleAccount, ReturnsTheIdTokenOfTheUserInTheBrowser) {
    std::string log;
    const LogRedirection capture([&log](LogLevel, std::string_view text) { log += text; });
    EXPECT_EQ(Outcome(), google.IdToken("nonce"));
    EXPECT_NE(ResultOf(browser.Shown).Body.find("Back to the game!"), std::string::npos);
    // The access token is revoked at once, so that nothing is left to revoke at sign-out.
    RunUntil([this] { return !google.RevokedTokens().empty(); });
    EXPECT_EQ(google.RevokedTokens(), std::vector<std::string>{"access-of-kim-elsewhere"});
    // Checked after the revocation, so that the log covers it too.
    EXPECT_EQ(log, "");
}

TEST_F(GoogleAccount, IsNotUsedIfThePlayerCancels) {
    google.PlayerCancels = true;
    EXPECT_EQ(Outcome(), "cancelled in the browser");
    google.PlayerCancels = false;

    google.CurrentFault = OpenIdServer::Fault::OtherState;
    const Task<std::string> pending = GoogleAccounts->SignIn("nonce");
    // Waits until the page was opened and its redirect was refused. Checked earlier, the sign-in
    // would be pending in any case.
    RunUntil([this] { return !browser.Page.empty() && browser.Shown.Failed(); });
    EXPECT_FALSE(pending.Done()) << "a redirect with the state of another sign-in should be ignored";
    google.CurrentFault = OpenIdServer::Fault::None;
    // Opens the same page again, now without the fault. The sign-in that is still pending has to
    // accept this redirect, and no second one is begun.
    browser.Shown = WebGet(browser.Page);
    EXPECT_EQ(Outcome(pending), google.IdToken("nonce"))
        << "the player should be able to open the page again";

    // The fault keeps the redirect from completing the sign-in, so it can end only through the
    // browser's Back below.
    google.CurrentFault = OpenIdServer::Fault::OtherState;
    const Task<std::string> cancelled = GoogleAccounts->SignIn("nonce");
    RunUntil([this] { return !browser.Back.Done(); });
    browser.Back.Complete();
    EXPECT_EQ(Outcome(cancelled), "cancelled in the game");
}

TEST_F(GoogleAccount, IsOnlyAvailableIfTheRegionHasAClientId) {
    EXPECT_TRUE(GoogleAccounts->IsAvailable());
    SetClientId("");
    EXPECT_FALSE(GoogleAccounts->IsAvailable());
    EXPECT_EQ(Outcome(), "not available");
    SetClientId(OpenIdServer::ClientId);
    auto regions = *DataManager::StageInfo;
    // Has to follow SetClientId, which would restore the address of the local server. The sign-in
    // is available again at this point, so the outcome is a failed request instead of "not
    // available".
    regions.Find("test")->GoogleAddress = "http://127.0.0.1:9";
    DataManager::StageInfo.Replace(regions);
    EXPECT_EQ(Outcome(), "no response");
}

class AccountOfThisDevice : public ClientWithTestBackend {};

// FindNicknameOfUnlinkedAccount returns the name of the player whose progress only this device can open.
TEST_F(AccountOfThisDevice, IsNamedIfItIsUnlinkedAndHasProgress) {
    // Level 2 or a ranked player counts as progress, and either is enough. The last case has both,
    // but a linked email means that the account can be opened elsewhere, so no name is returned.
    const struct {
        int level;
        bool ranked;
        const char *email, *nickname;
    } cases[] = {
        {1, false, "", ""},
        {2, false, "", "Kim"},
        {1, true, "", "Kim"},
        {9, true, "kim@example.org", ""},
    };
    std::atomic<int> signIns = 0;
    // The handlers hold a reference to this pointer and so answer for the case it points to. It
    // isn't atomic, and is changed only between searches, when no call is running.
    const auto* currentCase = cases;
    backend.On(Calls::Identity::SignIn, [&](auto&, auto&, auto& response) {
        ++signIns;
        response.set_userid("kim");
        response.set_linkedemail(currentCase->email);
        return grpc::Status::OK;
    });
    backend.On(Calls::Sync::Sync, [&](auto&, auto&, auto& response) {
        *response.mutable_userstate() = KimWithGold(100);
        response.mutable_userstate()->mutable_userdata()->set_accountlevel(currentCase->level);
        response.mutable_userstate()->mutable_userdata()->set_ranked(currentCase->ranked);
        return grpc::Status::OK;
    });
    UseBackend(backend.Address(), backend.Certificate());
    EXPECT_EQ(ResultOf(FindNicknameOfUnlinkedAccount()), "");
    EXPECT_EQ(signIns, 0) << "the game shouldn't sign in, which would create a new account";
    // Gives the device a secret for this backend. The search above had none and must not sign in,
    // while the searches below do.
    AccountSecret(backend.Address());
    for (const auto& c : cases) {
        currentCase = &c;
        EXPECT_EQ(ResultOf(FindNicknameOfUnlinkedAccount()), c.nickname) << c.level << c.ranked << c.email;
    }
    // Back to level 1 and unranked, which gave no name before, so the draft alone must make the
    // difference.
    currentCase = cases;
    // The draft has to belong to "kim", the user ID that the sign-in handler returns.
    ReplaceFile(MapUtils::MapLocalPath("kim", "Castle") + ".draft", "");
    EXPECT_EQ(ResultOf(FindNicknameOfUnlinkedAccount()), "Kim")
        << "a map that is only on this device should count as progress";
    // The search signs in for its own calls, but must leave the game itself signed out.
    EXPECT_FALSE(AuthManager::Instance().IsSignedIn());
}

TEST_F(AccountOfThisDevice, IsntTakenForAMissingOneIfTheBackendIsBusy) {
    std::atomic<bool> isBusy = true;
    std::atomic<int> newAccounts = 0;
    backend.On(Calls::Identity::SignIn, [&](auto&, auto& request, auto&) {
        if (isBusy) return grpc::Status(grpc::StatusCode::RESOURCE_EXHAUSTED, "too many calls");
        // Counts each sign-in that isn't marked as one of a guest. The search must not send any,
        // even when it finds no account.
        if (!request.isguest()) ++newAccounts;
        return grpc::Status::OK;  // the response is empty, because no account belongs to the secret
    });
    UseBackend(backend.Address(), backend.Certificate());
    AccountSecret(backend.Address());
    // The error has to reach the caller. An empty name would mean that there is no progress to
    // lose, which isn't known while the backend is busy.
    EXPECT_EQ(CodeOf(FindNicknameOfUnlinkedAccount()), StatusCode::ResourceExhausted);
    isBusy = false;
    EXPECT_EQ(ResultOf(FindNicknameOfUnlinkedAccount()), "");
    EXPECT_EQ(newAccounts, 0);
}

}  // namespace
}  // namespace Orvanta
