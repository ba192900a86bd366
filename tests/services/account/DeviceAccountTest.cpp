/*
 * Checks which account a device opens when a device account and an external account share its data
 * folder. Each Game is a separate client with its own state; two games with the same folder act as
 * two windows, and a fresh folder acts as another device. All of them use the fixture's backend
 * and its sign-in server, whose current player decides which external account a sign-in opens. The
 * tests cover crashes, parallel windows, linking, and accounts that are deleted or damaged.
 */
#include <filesystem>

#include "account/ClientWithTestBackend.h"
#include "account/GoogleSignInFixture.h"
#include "calls/UserData.h"
#include "connection/AccountSecret.h"
#include "core/Files.h"
#include "core/Text.h"
#include "hosted/AccountProvider.h"
#include "storage/DataFolder.h"
#include "support/BeforeFileChange.h"
#include "support/TestGames.h"

namespace Orvanta {
namespace {

// Lee has a device account. Kim signs in with an external account on the same device.
class DeviceAccount : public GoogleSignInFixture {
protected:
    const std::string deviceFolder = FreshFolder();

    // A client that is also its own provider of external accounts. Its work goes through On, so
    // that it uses this game's state and not that of another game in the test.
    struct Game final : TestGame, AccountProvider {
        Game(const DeviceAccount& test, const std::string& folder) : _google(test.google) {
            On([&] {
                Time().Drive(DateTime::FromUnixSeconds(1'800'000'000));
                SetDataFolder(folder);
                ClientWithTestBackend::UseBackend(test.backend->Address(), test.backend->Certificate());
                GoogleAccounts.Plug(*this);
            });
        }
        ~Game() override {
            // The provider is this object, so it must be unplugged before it is gone.
            On([] { GoogleAccounts.Unplug(); });
        }
        std::string Name() override { return "google"; }
        bool IsAvailable() override { return IsProviderAvailable; }
        // Completes at once with a token for the player who is set at that moment. A test
        // therefore changes google.Player before it signs in or links.
        Task<std::string> SignIn(std::string nonce) override {
            const TaskSource<std::string> idToken;
            idToken.Complete(_google.IdToken(nonce));
            return idToken;
        }

        void SignInToDevice() {
            Await([] { return AuthManager::Instance().AnonymousSignin(); });
        }
        void SignInWithGoogle() {
            Await([] { return AuthManager::Instance().SignInWith(GoogleAccounts); });
        }
        void Link() {
            Await([] { return AuthManager::Instance().LinkWith(GoogleAccounts); });
        }
        // This leaves the external account for good, so the next start opens the device account.
        // AuthManager's SignOut, which some tests call directly, only ends the session: the next
        // start opens the same account again.
        void SignOut() {
            On([] { AuthManager::Instance().SignOutOfDevice(); });
        }
        std::string User() {
            return On([] { return AuthManager::Instance().User(); });
        }
        bool IsProviderAvailable = true;

        template <class Call>
        void Await(const Call& call) {
            // The call is made inside On too, so the task starts in this game. ResultOf throws if
            // it fails.
            On([&] { ResultOf(call()); });
        }

    private:
        const OpenIdServer& _google;
    };

    std::string NameOf(const std::string& user) const {
        const auto name = names.find(user);
        return name == names.end() ? "somebody new" : name->second;
    }
    // Returns who is signed in after the next start of the game, and who after signing out again, such as
    // "Kim, then Lee".
    std::string NextUsers(const std::string& dataFolder) const {
        // Works on a copy, because signing in and out changes files, and the folder must stay as
        // the step left it.
        const std::string copy = FreshFolder();
        std::filesystem::copy(dataFolder, copy, std::filesystem::copy_options::recursive);
        Game game(*this, copy);
        game.SignInToDevice();
        // The id of an account that this start has just created isn't in the map, so it becomes
        // "somebody new".
        const std::string first = NameOf(game.User());
        game.SignOut();
        game.SignInToDevice();
        return Format("{0}, then {1}", first, NameOf(game.User()));
    }

    std::map<std::string, std::string> names;  // of the players, by their ids
};

// The test copies the data folder before each change to a file, as if the program had crashed there, and
// starts a game with each copy.
TEST_F(DeviceAccount, IsConsistentAfterACrashAtAnyTime) {
    Game game(*this, deviceFolder);
    game.SignInToDevice();
    names[game.User()] = "Lee";
    // Ends the session but keeps the account on the device, so the first step opens Lee's account
    // again.
    game.On([] { AuthManager::Instance().SignOut(); });

    // ExpectedUsers is what NextUsers finds after the step. For example, after Kim has signed in,
    // a restart opens Kim's account, and signing out leads back to Lee: "Kim, then Lee". Once Lee
    // has linked the device account, signing out frees the device, and the next start creates an
    // account: "Lee, then somebody new".
    const struct {
        const char* Name;
        std::function<void()> Action;
        const char* ExpectedUsers;
    } steps[] = {
        // a name begins with the player who acts
        {"Lee plays", [&] { game.SignInToDevice(); }, "Lee, then Lee"},
        {"Lee leaves", [&] { game.SignOut(); }, "Lee, then Lee"},
        {"Kim signs in", [&] { game.SignInWithGoogle(); }, "Kim, then Lee"},
        {"Kim leaves", [&] { game.SignOut(); }, "Lee, then Lee"},
        {"Kim signs in again", [&] { game.SignInWithGoogle(); }, "Kim, then Lee"},
        {"Kim's region changes", [&] { game.On([] { AuthManager::Instance().SignOut(); }); },
            "Kim, then Lee"},
        {"Kim signs in after that", [&] { game.SignInWithGoogle(); }, "Kim, then Lee"},
        {"Kim leaves again", [&] { game.SignOut(); }, "Lee, then Lee"},
        {"Lee plays again", [&] { game.SignInToDevice(); }, "Lee, then Lee"},
        {"Lee links the account", [&] { game.Link(); }, "Lee, then somebody new"},
        {"Lee leaves again", [&] { game.SignOut(); }, "somebody new, then somebody new"},
        {"Mia plays", [&] { game.SignInToDevice(); }, "Mia, then Mia"},
        {"Mia leaves", [&] { game.SignOut(); }, "Mia, then Mia"},
        {"Lee signs in", [&] { game.SignInWithGoogle(); }, "Lee, then Mia"},
    };
    // Needed for the first step, where a crash may also leave the state from before it.
    std::string previousUsers = NextUsers(deviceFolder);
    int copyCount = 0;
    for (const auto& step : steps) {
        SCOPED_TRACE(step.Name);
        // This works because the players' names have three letters each: "Kim's region changes"
        // gives "Kim".
        const std::string_view player = std::string_view(step.Name).substr(0, 3);
        google.Player.Id = player == "Lee" ? "lee-elsewhere" : "kim-elsewhere";
        // The file that changes next, and a copy of the folder before that.
        std::vector<std::pair<std::string, std::string>> diskCopies;
        // BeforeFileChange points to a std::function, so the lambda needs this type. Files outside
        // the device's folder are ignored.
        std::function<void(const std::string&)> copyDisk = [&](const std::string& file) {
            if (!file.starts_with(deviceFolder)) return;
            diskCopies.emplace_back(file, FreshFolder());
            std::filesystem::copy(
                deviceFolder, diskCopies.back().second, std::filesystem::copy_options::recursive);
        };
        BeforeFileChange = &copyDisk;
        step.Action();
        // Must be reset before copyDisk goes out of scope at the end of this round.
        BeforeFileChange = nullptr;
        // Names Kim and Mia when they first appear. An id that already has a name keeps it, and
        // after signing out there is no id to name.
        if (const std::string user = game.User(); !user.empty()) names.emplace(user, player);
        EXPECT_EQ(NextUsers(deviceFolder), step.ExpectedUsers);
        for (const auto& [file, copy] : diskCopies) {
            const std::string found = NextUsers(copy);
            // A crash in the middle of a step may look like the time before it or after it, but
            // not like a mixture, such as a lost account or a new one.
            EXPECT_TRUE(found == previousUsers || found == step.ExpectedUsers)
                << "ended before " << file << " changes: " << found;
        }
        previousUsers = step.ExpectedUsers;
        copyCount += int(diskCopies.size());
    }
    // If the hook were never called, the loop over the copies would check nothing and still pass.
    EXPECT_GT(copyCount, 15);
}

TEST_F(DeviceAccount, IsntReplacedInOneWindowByASignInInAnother) {
    Game first(*this, deviceFolder), second(*this, deviceFolder);
    first.SignInToDevice();
    const std::string lee = first.User();
    second.SignInWithGoogle();
    const std::string kim = second.User();
    ASSERT_NE(kim, lee);

    // Outdating the token forces a real renewal, which depends on the account that the shared
    // folder holds now.
    const auto canRenewToken = [](Game& game) {
        return game.On([] {
            AuthManager::Instance().OutdateToken();
            return CodeOf(AuthManager::Instance().EnsureValidToken()) == StatusCode::OK;
        });
    };
    EXPECT_FALSE(canRenewToken(first)) << "Lee's window shouldn't continue as Kim";
    EXPECT_EQ(first.User(), lee);
    EXPECT_TRUE(canRenewToken(second));

    // Kim signs out in one of two windows, while the other one renews its token.
    Game third(*this, deviceFolder);
    // Opens Kim's account, because the second window has stored it in the shared folder.
    third.SignInToDevice();
    EXPECT_EQ(third.User(), kim);
    third.On([] { AuthManager::Instance().OutdateToken(); });
    // The renewal is only started here. It must still be pending when the other window signs out.
    const Task<CallHeaders> renewal = third.On([] { return AuthManager::Instance().EnsureValidToken(); });
    second.SignOut();
    // Waits for the end but not for success, since either outcome is fine. What matters is that
    // the renewal doesn't write Kim's account back to the folder.
    third.On([&] { RunUntil([&] { return renewal.Done(); }); });
    second.SignInToDevice();
    EXPECT_EQ(second.User(), lee) << "the other window shouldn't have signed Kim in again";
}

// When Lee links the device account, Kim has signed in in another window. In the second case, Kim has already
// deleted the other account.
TEST_F(DeviceAccount, IsLinkedDespiteASignInInAnotherWindow) {
    for (const bool isDeleted : {false, true}) {
        Game first(*this, FreshFolder());
        first.SignInToDevice();
        const std::string lee = first.User();
        google.Player = {};
        // Shares the first game's folder, so Kim's account is the stored one when Lee links. Link
        // must still use the account that is open in Lee's window.
        Game second(*this, first.On([] { return DataFolder(); }));
        second.SignInWithGoogle();
        if (isDeleted)
            second.Await([] { return FrontendServiceClient::Instance().Call(Calls::UserData::DeleteUser); });
        // The rounds need different ids for Lee, because the backend already connects the first
        // one with the account of the first round.
        google.Player.Id = isDeleted ? "lee-elsewhere" : "another-lee";
        first.Link();
        EXPECT_EQ(first.User(), lee);
        // A device with an empty folder can only learn of the link from the backend, so this
        // proves that it was stored there.
        Game otherDevice(*this, FreshFolder());
        otherDevice.SignInWithGoogle();
        EXPECT_EQ(otherDevice.User(), lee);
    }
}

TEST_F(DeviceAccount, IsKeptIfNoExternalAccountOpensIt) {
    Game game(*this, deviceFolder);
    game.SignInToDevice();
    const std::string lee = game.User();
    // The account may leave the device only if an external account can open it again. That needs
    // both a link and a provider that is available.
    const auto staysOnDevice = [&game] {
        return game.On([] { return AuthManager::Instance().AccountStaysOnDevice(); });
    };
    EXPECT_TRUE(staysOnDevice());
    game.Link();
    EXPECT_FALSE(staysOnDevice());
    game.IsProviderAvailable = false;  // the region no longer offers this sign-in service
    EXPECT_TRUE(staysOnDevice());
    // The provider is unavailable at this moment, so signing out must keep Lee's account although
    // it is linked.
    game.SignOut();
    game.SignInToDevice();
    EXPECT_EQ(game.User(), lee);
    game.IsProviderAvailable = true;
    constexpr const char* otherRegion = "https://play.example.org:443";
    // Signing out of the device must also forget linked accounts of regions other than the current
    // one.
    game.On([] { StoreLinkedAccount(otherRegion, CreateSecret()); });
    game.SignOut();
    EXPECT_FALSE(game.On([] { return HasLinkedAccount(otherRegion); }));
    game.SignInToDevice();
    // With the provider back, the linked account could leave the device, so this start creates a
    // new one.
    EXPECT_NE(game.User(), lee);
}

// Two windows may receive at the same time which account the server has opened.
TEST_F(DeviceAccount, DoesntReplaceANewerLinkedAccount) {
    Game game(*this, deviceFolder);
    game.On([] {
        // The device's secret must be read first: once a linked account is stored, AccountSecret
        // returns that one instead.
        const std::string deviceSecret = AccountSecret(), linkedSecret = CreateSecret();
        StoreLinkedAccount("", linkedSecret);
        // The device account was linked, but another player has signed in since.
        MarkAccountLinked("", deviceSecret);
        EXPECT_EQ(AccountSecret(), linkedSecret);
        MarkAccountUnlinked("", linkedSecret);
        EXPECT_EQ(AccountSecret(), linkedSecret);
        ForgetLinkedAccounts();
        // The device account was only hidden by the linked one and reappears unchanged.
        EXPECT_EQ(AccountSecret(), deviceSecret);
    });
}

// The linked account is deleted on another device, or its file on this device is damaged.
TEST_F(DeviceAccount, IsOpenedWhenTheLinkedAccountIsGone) {
    Game game(*this, deviceFolder);
    game.SignInToDevice();
    const std::string lee = game.User();
    // Creates an account and returns its tag, which is a consecutive number.
    const auto createAccount = [&] {
        Game newcomer(*this, FreshFolder());
        newcomer.SignInToDevice();
        newcomer.Await([] { return FrontendServiceClient::Instance().Sync(); });
        return newcomer.On([] { return UserDataManager::Instance().UserData.RunnerTag; });
    };
    for (const bool isDamaged : {false, true}) {
        game.SignOut();
        game.SignInWithGoogle();
        ASSERT_NE(game.User(), lee);
        // Keeps the linked account on the device, so that the next sign-in tries it first and
        // finds it gone or damaged.
        game.On([] { AuthManager::Instance().SignOut(); });
        const std::string previousTag = createAccount();
        if (isDamaged) {
            for (const std::string& name : ListFiles(deviceFolder))
                if (name.find(".guest") != name.npos) ReplaceFile(PathIn(deviceFolder, name), "");
        } else {
            // Signs in as the same external player, so it opens and deletes the very account that
            // the first device has linked.
            Game otherDevice(*this, FreshFolder());
            otherDevice.SignInWithGoogle();
            otherDevice.Await(
                [] { return FrontendServiceClient::Instance().Call(Calls::UserData::DeleteUser); });
        }
        game.SignInToDevice();
        EXPECT_EQ(game.User(), lee);
        EXPECT_EQ(game.On(&PopDamagedAccountFile), "")
            << "no damage should be reported, because Lee has lost nothing";
        // The tag's first character is skipped. If the previous tag was number 41, this one must
        // be 42; an account created by the sign-in above would make it 43.
        EXPECT_EQ(std::stoi(createAccount().substr(1)), std::stoi(previousTag.substr(1)) + 1)
            << "no account should have been created in between";
    }
}

}  // namespace
}  // namespace Orvanta
