/*
 * Signs in with external accounts on simulated devices and checks which player each device ends up
 * with. `ExternalAccount` goes through a test browser and a local OpenID server, with a backend
 * that keeps real accounts. `SignInAtTheTitle` uses a provider that succeeds at once and lets the
 * backend handlers decide who the player is. Throughout, the device account, the linked account
 * and the signed-in user have to be kept apart, above all when a sign-in is refused, undone or
 * interrupted.
 */
#include <filesystem>
#include <optional>
#include <set>

#include "account/GoogleSignInFixture.h"
#include "connection/AccountSecret.h"
#include "data/regions/StageInfo.h"
#include "hosted/AnalyticsEvent.h"
#include "signin/TestBrowser.h"
#include "support/BeforeFileChange.h"
#include "title/TestClient.h"

namespace Orvanta {
namespace {

class ExternalAccount : public GoogleSignInFixture {
protected:
    // A device without any data of the game.
    struct Device final : TestClient {
        explicit Device(const BackendServer& backend)
            : TestClient(backend.Address(), backend.Certificate(), FreshFolder(), SceneType::LOBBY) {}
        // The browser is created inside `On`, so it is also destroyed there, before the client
        // that it belongs to is gone.
        ~Device() override {
            On([this] { WebBrowser.reset(); });
        }
        std::optional<TestBrowser> WebBrowser;
    };
    // Starts the game on a new device, creates a player with this name, and opens the settings.
    std::unique_ptr<Device> StartOnNewDevice(const std::string& name) {
        auto player = std::make_unique<Device>(*backend);
        player->On([&] {
            player->WebBrowser.emplace();
            Preferences().Set(PlayerAccount::AutoSignInDisabled, 1);
            // The copy of the region gets the address and the credentials of the local server. It
            // then becomes the only region, so the game can't choose one without them.
            StageInfo region = *(*DataManager::StageInfo).Find("test");
            region.Region = "world";
            region.GoogleClientId = OpenIdServer::ClientId;
            region.GoogleClientSecret = OpenIdServer::ClientSecret;
            region.GoogleAddress = google.Address();
            auto regions = std::remove_cvref_t<decltype(*DataManager::StageInfo)>();
            regions.Add(region);
            DataManager::StageInfo.Replace(regions);
        });
        EXPECT_TRUE(player->WaitsFor("_playerName"));
        // The line break confirms the name.
        player->Type(name + "\n");
        EXPECT_TRUE(player->GoesToTheLobby());
        player->Touch("_settingBtn");
        EXPECT_TRUE(player->WaitsFor("_btnConnectGoogle"));
        // Gives the settings time to open before a test touches them. The tests below wait in the
        // same way before they touch a button that has just appeared.
        player->RunFrames(30);
        return player;
    }
};

// Kim links an account on the desk. On the laptop, Lee can't link the same account, but can sign
// out and open Kim's player with it. Afterwards each device is signed out once more, to see which
// player comes next.
TEST_F(ExternalAccount, OpensTheSamePlayerOnAnotherDevice) {
    const auto desk = StartOnNewDevice("Kim");
    desk->Touch("_btnConnectGoogle");
    EXPECT_TRUE(desk->RunUntil([] { return AuthManager::Instance().LinkedEmail() == "kim@example.org"; }));

    const auto laptop = StartOnNewDevice("Lee");
    const auto name = [] { return UserDataManager::Instance().UserData.Nickname; };
    laptop->Touch("_btnConnectGoogle");
    // Linking is refused, because the account already belongs to Kim. The laptop has to stay with
    // Lee.
    ASSERT_TRUE(laptop->WaitsFor("_closeBtn"));
    EXPECT_NE(laptop->Reads("_messageTxt").find("sign out and sign in with Google"), std::string::npos);
    EXPECT_EQ(laptop->On(name), "Lee");
    // Kept for later, when the laptop has to return to exactly this player.
    const std::string lee = laptop->On([] { return AuthManager::Instance().User(); });
    laptop->RunFrames(70);
    laptop->Touch("_closeBtn");
    laptop->RunFrames(30);

    laptop->Touch("_btnSignOut");
    ASSERT_TRUE(laptop->WaitsFor("_btnConfirm"));
    // Lee's account isn't linked, so the message says that this device continues with it. The desk
    // shows a plain question further below, because its account is linked.
    EXPECT_NE(laptop->Reads("_messageTxt").find("continues as Lee"), std::string::npos);
    laptop->RunFrames(30);
    laptop->Touch("_btnConfirm");
    ASSERT_TRUE(laptop->WaitsFor("_btnGoogleSignin"));
    laptop->RunFrames(30);
    laptop->Touch("_btnGoogleSignin");
    EXPECT_TRUE(laptop->RunUntil([name] { return name() == "Kim"; }));

    // After signing out, the next player on this device gets the device account, neither Kim's nor a new one.
    laptop->On([] {
        AuthManager::Instance().SignOutOfDevice();
        AuthManager::Instance().AnonymousSignin();
    });
    EXPECT_TRUE(laptop->RunUntil([&lee] { return AuthManager::Instance().User() == lee; }));
    // Read before signing out, since afterwards no user is signed in.
    const std::string kim = desk->On([] { return AuthManager::Instance().User(); });
    desk->Touch("_btnSignOut");
    ASSERT_TRUE(desk->WaitsFor("_btnConfirm"));
    EXPECT_EQ(desk->Reads("_messageTxt"), "Sign out now?");
    desk->RunFrames(30);
    desk->Touch("_btnConfirm");
    ASSERT_TRUE(desk->WaitsFor("_btnGoToLobby"));
    desk->RunFrames(30);
    desk->Touch("_btnGoToLobby");
    EXPECT_TRUE(desk->RunUntil([] { return AuthManager::Instance().IsSignedIn(); }));
    // The desk's own account is the one that was linked to Kim's external account. The next player
    // must not get it, and starts as somebody else.
    EXPECT_NE(desk->On([] { return AuthManager::Instance().User(); }), kim);
}

TEST_F(ExternalAccount, IsSignedOutIfAnOlderVersionKeptItOpen) {
    const auto desk = StartOnNewDevice("Kim");
    desk->Touch("_btnConnectGoogle");
    ASSERT_TRUE(desk->RunUntil([] { return AuthManager::Instance().LinkedEmail() == "kim@example.org"; }));
    const std::string kim = desk->On([] { return AuthManager::Instance().User(); });
    desk->On([this] {
        // As older versions stored it.
        MarkAccountUnlinked(backend->Address(), AccountSecret(backend->Address()));
        // Signing out and returning to the title stands for the next start of the game, with the
        // data on this device in the older state.
        AuthManager::Instance().SignOut();
        GameSceneManager::SetGameScene(SceneType::TITLE);
    });
    ASSERT_TRUE(desk->WaitsFor("_btnGoToLobby"));
    desk->RunFrames(30);
    desk->Touch("_btnGoToLobby");
    ASSERT_TRUE(desk->WaitsFor("_btnSkip")) << "the film for new players should start";
    // The film alone would show that a player is new. The comparison also makes sure that it isn't
    // Kim's account under another guise.
    EXPECT_NE(desk->On([] { return AuthManager::Instance().User(); }), kim);
}

// An external sign-in that always succeeds. The handlers of the test decide which player it belongs to.
struct : AccountProvider {
    bool IsAvailable() override { return true; }
    std::string Name() override { return "google"; }
    Task<std::string> SignIn(std::string /*nonce*/) override {
        const TaskSource<std::string> idToken;
        // Completed before it is returned, so signing in needs neither a browser nor further
        // frames for this step.
        idToken.Complete("proof");
        return idToken;
    }
} google;

class SignInAtTheTitle : public ClientWithTestBackend {
protected:
    // The external account and the linked account are Lee's, the device account is Kim's.
    void HandleSignIns() {
        backend.On(Calls::Identity::SignIn, [](auto&, auto& request, auto& response) {
            // A request counts as Lee's if it names a provider or is marked as guest, and as Kim's
            // otherwise. Only Lee's answer has a linked email.
            const bool isLee = !request.provider().empty() || request.isguest();
            response.set_userid(isLee ? "lee" : "kim");
            response.set_token("token");
            if (isLee) response.set_linkedemail("lee@example.org");
            return grpc::Status::OK;
        });
    }
};

// The player who signs in at the title may or may not be the owner of this device's account, so the game
// asks.
TEST_F(SignInAtTheTitle, LinksTheDeviceAccountOnlyIfThePlayerAgrees) {
    backend.On(Calls::Map::GetStages, [](auto&, auto&, auto&) { return grpc::Status::OK; });
    // Kim's state has to come from the backend, because the question at the title mentions the
    // name of the device account's player.
    backend.On(Calls::Sync::Sync, [](auto&, auto&, auto& response) {
        *response.mutable_userstate() = KimWithGold(100);
        response.mutable_userstate()->mutable_userdata()->set_accountlevel(2);
        return grpc::Status::OK;
    });
    TestClient player(backend.Address(), backend.Certificate(), FreshFolder());
    player.On([this] {
        Preferences().Set(PlayerAccount::AutoSignInDisabled, 1);
        AccountSecret(backend.Address());  // creates the secret of Kim's device account, which is signed out
        GoogleAccounts.Plug(google);
    });
    // Answers by provider only, and refuses each request to link, as if the external account
    // already belonged to Lee. Agreeing to the question therefore has to end with an error.
    backend.On(Calls::Identity::SignIn, [](auto&, auto& request, auto& response) {
        response.set_userid(request.provider().empty() ? "kim" : "lee");
        response.set_token("token");
        if (!request.provider().empty()) response.set_linkedemail("lee@example.org");
        return request.link() ? grpc::Status(grpc::StatusCode::ALREADY_EXISTS, "Lee's") : grpc::Status::OK;
    });
    const auto user = [&player] { return player.On([] { return AuthManager::Instance().User(); }); };
    // A failed `ASSERT` inside this lambda leaves only the lambda, and the test goes on after the
    // call.
    const auto signInAndPress = [&player](const char* button) {
        ASSERT_TRUE(player.WaitsFor("_btnGoogleSignin"));
        player.RunFrames(30);
        player.Touch("_btnGoogleSignin");
        ASSERT_TRUE(player.WaitsFor(button));
        EXPECT_TRUE(player.Reads("_messageTxt").starts_with("Are you Kim?"));
        player.RunFrames(30);
        player.Touch(button);
    };
    // Answers that the player is Kim. The game then tries to link the accounts, is refused, and
    // must not stay signed in as either player.
    signInAndPress("_btnConfirm");
    ASSERT_TRUE(player.WaitsFor("_closeBtn"));
    EXPECT_NE(player.Reads("_messageTxt").find("sign in again and choose No"), std::string::npos);
    EXPECT_EQ(user(), "");
    player.RunFrames(70);
    player.Touch("_closeBtn");
    player.RunFrames(30);
    // Answers that the player isn't Kim, so the game opens Lee's player without linking anything.
    signInAndPress("_btnCancel");
    EXPECT_TRUE(player.WaitsFor(SceneType::LOBBY));
    EXPECT_EQ(user(), "lee");
    // Kim's device account has to be untouched by all this, and opens again once Lee has signed
    // out.
    player.On([] {
        AuthManager::Instance().SignOutOfDevice();
        AuthManager::Instance().AnonymousSignin();
    });
    EXPECT_TRUE(player.RunUntil([] { return AuthManager::Instance().User() == "kim"; }));
}

// After Lee has signed in, the connection fails, or Lee doesn't agree to the terms. Then Kim plays on this
// device.
TEST_F(SignInAtTheTitle, IsUndoneIfThePlayerDoesntReachTheLobby) {
    HandleSignIns();
    // Changes a copy of the table and puts it in place of the old one, so it has to be called
    // through `On` for the client concerned.
    const auto setTerms = [](const char* store) {
        auto regions = *DataManager::StageInfo;
        regions.Find("test")->StorageBucketPath = store;
        DataManager::StageInfo.Replace(regions);
    };
    // Atomic, because the test changes it while the backend may be reading it for a request on
    // another thread.
    std::atomic<bool> isAway = false;
    backend.On(Calls::Map::GetStages, [&isAway](auto&, auto&, auto&) {
        return isAway ? grpc::Status(grpc::StatusCode::ABORTED, "not now") : grpc::Status::OK;
    });
    // In the first pass the stages can't be loaded after the sign-in, and a message appears. In
    // the second pass the connection works, but the terms have to be accepted and the player
    // leaves them with Escape.
    for (const bool hasTerms : {false, true}) {
        SCOPED_TRACE(hasTerms);
        isAway = !hasTerms;
        TestClient player(backend.Address(), backend.Certificate(), FreshFolder());
        player.On([&] {
            Preferences().Set(PlayerAccount::AutoSignInDisabled, 1);
            GoogleAccounts.Plug(google);
            if (hasTerms) setTerms("bucket");
        });
        ASSERT_TRUE(player.WaitsFor("_btnGoogleSignin"));
        player.RunFrames(30);
        player.Touch("_btnGoogleSignin");
        ASSERT_TRUE(player.WaitsFor(hasTerms ? "_btnAgree" : "_closeBtn"));
        // The connection works again before the player goes on, so that Kim can reach the lobby
        // afterwards.
        isAway = false;
        player.RunFrames(70);
        if (hasTerms)
            player.Press("<Keyboard>/escape");
        else
            player.Touch("_closeBtn");
        player.RunFrames(30);
        ASSERT_TRUE(player.WaitsFor("_btnGoToLobby"));
        // Kim shouldn't be asked for the terms, because only the way back from Lee's sign-in
        // matters here.
        player.On([&] { setTerms(""); });
        player.Touch("_btnGoToLobby");
        EXPECT_TRUE(player.WaitsFor(SceneType::LOBBY));
        EXPECT_EQ(player.On([] { return AuthManager::Instance().User(); }), "kim");
    }
}

// Collects the names of the events from its construction on. A set is enough, since the test asks
// whether an event was reported and not how often.
struct LoggedEvents final : Listener<Analytics::Event> {
    LoggedEvents() { StartListening(); }
    void OnEvent(const Analytics::Event& event) override { Names.emplace(event.Name); }
    std::set<std::string> Names;
};

TEST_F(SignInAtTheTitle, IsOnlyReportedAsAnonymousWithoutAnExternalAccount) {
    HandleSignIns();
    backend.On(Calls::Map::GetStages, [](auto&, auto&, auto&) { return grpc::Status::OK; });
    const struct {
        const char *button, *reportedAs, *notAs;
    } cases[] = {
        {"_btnGoToLobby", "ov_anonymous_signin", "ov_google_signin"},
        {"_btnGoogleSignin", "ov_google_signin", "ov_anonymous_signin"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.button);
        TestClient player(backend.Address(), backend.Certificate(), FreshFolder());
        std::optional<LoggedEvents> events;
        player.On([&events] {
            Preferences().Set(PlayerAccount::AutoSignInDisabled, 1);
            GoogleAccounts.Plug(google);
            // Created before the button is touched, so that no event of the sign-in is missed. It
            // is declared after the player and is therefore destroyed before it.
            events.emplace();
        });
        ASSERT_TRUE(player.WaitsFor(c.button));
        player.RunFrames(30);
        player.Touch(c.button);
        EXPECT_TRUE(player.WaitsFor(SceneType::LOBBY));
        EXPECT_TRUE(events->Names.contains(c.reportedAs));
        // The sign-in must not be reported as the other kind in addition to its own.
        EXPECT_FALSE(events->Names.contains(c.notAs));
    }
}

// The game is killed just before each change on disk while Lee signs in. The next start continues as Lee
// only if it does so by itself: where the title waits, the next player can't open Lee's account.
TEST_F(SignInAtTheTitle, LeavesNoOpenAccountIfTheGameIsKilled) {
    backend.On(Calls::Map::GetStages, [](auto&, auto&, auto&) { return grpc::Status::OK; });
    HandleSignIns();
    const std::string device = FreshFolder();
    // The file that changes next, and a copy of the data folder before that.
    std::vector<std::pair<std::string, std::string>> diskCopies;
    // Copies the device's folder before each change, which gives the state that a game killed at
    // this moment would leave behind.
    std::function<void(const std::string&)> copyDisk = [&](const std::string& file) {
        // Skips changes outside of the device's folder, such as those in the folders of the
        // copies.
        if (!file.starts_with(device)) return;
        diskCopies.emplace_back(file, FreshFolder());
        std::filesystem::copy(device, diskCopies.back().second, std::filesystem::copy_options::recursive);
    };
    {
        TestClient player(backend.Address(), backend.Certificate(), device);
        player.On([] {
            Preferences().Set(PlayerAccount::AutoSignInDisabled, 1);
            // Written to disk before the copying starts, so that every copy has automatic sign-in
            // disabled.
            Preferences().Save();
            GoogleAccounts.Plug(google);
        });
        ASSERT_TRUE(player.WaitsFor("_btnGoogleSignin"));
        player.RunFrames(30);
        // Set only for the time of the sign-in. It points to `copyDisk`, which is declared outside
        // of this block and outlives the player.
        BeforeFileChange = &copyDisk;
        player.Touch("_btnGoogleSignin");
        EXPECT_TRUE(player.WaitsFor(SceneType::LOBBY));
        // Reset before the player is destroyed, so that changes on shutdown don't add copies.
        BeforeFileChange = nullptr;
    }
    int signedOutCopies = 0;  // those with the secret of a linked account that the game doesn't open
    // Starts a new game from each copy. It either waits at the title or goes on to the lobby by
    // itself, and both are allowed.
    for (const auto& [file, disk] : diskCopies) {
        SCOPED_TRACE(Format("ended before {0} changes", file));
        TestClient next(backend.Address(), backend.Certificate(), disk);
        next.On([] { GoogleAccounts.Plug(google); });
        // Read before anybody signs in here, because that could change the stored secret.
        const bool hasSecret = next.On([&] { return HasLinkedAccount(backend.Address()); });
        ASSERT_TRUE(next.RunUntil([&] {
            return next.Sees("_btnGoToLobby") || GameSceneManager::CurrentSceneType() == SceneType::LOBBY;
        }));
        const bool waits = next.Sees("_btnGoToLobby");
        // Adds 1 only if the title waits although the secret of a linked account is on disk.
        signedOutCopies += waits && hasSecret;
        next.RunFrames(30);
        if (waits) next.Touch("_btnGoToLobby");
        EXPECT_TRUE(next.WaitsFor(SceneType::LOBBY));
        // Where the title waited, the button opens the device account, which is Kim's. Where the
        // game went on by itself, it has to be Lee's.
        EXPECT_EQ(next.On([] { return AuthManager::Instance().User(); }), waits ? "kim" : "lee");
    }
    // Without such a copy, the test would never have met the case in which a linked account could
    // be opened by the next player.
    EXPECT_GT(signedOutCopies, 0);
}

}  // namespace
}  // namespace Orvanta
