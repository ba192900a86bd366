/*
 * Checks which account a game opens at its next start when a device account and an external
 * account share one data folder. Several games run side by side in the test process: those with
 * the same folder act as windows on one machine, and those with a fresh folder as other machines.
 * They all talk to the fixture's backend, and google.Player decides who an external sign-in is
 * for. The outcome is read from the user ids after signing in, and in one test directly from the
 * stored secrets.
 */
#include <filesystem>

#include "account/GoogleSignInFixture.h"
#include "account/ScriptedAccount.h"
#include "calls/UserData.h"
#include "connection/AccountSecret.h"
#include "core/Files.h"
#include "core/Text.h"
#include "hosted/AccountProvider.h"
#include "storage/DataFolder.h"
#include "support/FileChanges.h"
#include "support/TestGames.h"

namespace Orvanta {
namespace {

// Lee has a device account on this machine. Kim signs in there with an external account.
class DeviceAccount : public GoogleSignInFixture {
protected:
    const std::string machine = FreshFolder();

    // A game that is also its own sign-in service. Code that uses the game's singletons has to run
    // through On, since several games exist at once and each has its own.
    struct Game final : TestGame, AccountProvider {
        Game(const DeviceAccount& test, const std::string& folder) : _google(test.google) {
            On([&] {
                Time().Drive(DateTime::FromUnixSeconds(1'800'000'000));
                SetDataFolder(folder);
                ScriptedAccount::UseBackend(test.backend->Address(), test.backend->Certificate());
                GoogleAccounts.Plug(*this);
            });
        }
        ~Game() override {
            // GoogleAccounts refers to this object, so it must be unplugged before the object is
            // gone.
            On([] { GoogleAccounts.Unplug(); });
        }
        std::string Name() override { return "google"; }
        bool IsAvailable() override { return IsThere; }
        // Finishes at once, as if the player had agreed immediately. The token must contain the
        // nonce of this very attempt.
        Task<std::string> SignIn(std::string nonce) override {
            const TaskSource<std::string> shown;
            shown.Set(_google.IdToken(nonce));
            return shown;
        }

        void Play() {
            Await([] { return AuthManager::Instance().AnonymousSignin(); });
        }
        void SignInWithGoogle() {
            Await([] { return AuthManager::Instance().SignInWith(GoogleAccounts); });
        }
        void Link() {
            Await([] { return AuthManager::Instance().LinkWith(GoogleAccounts); });
        }
        void SignOut() {
            // Unlike AuthManager's SignOut, which the tests use to end a session, this also gives
            // up the external account, so that the device account is next.
            On([] { AuthManager::Instance().SignOutOfDevice(); });
        }
        std::string User() {
            return On([] { return AuthManager::Instance().User(); });
        }
        bool IsThere = true;

        template <class Call>
        void Await(const Call& call) {
            On([&] { ResultOf(call()); });
        }

    private:
        const OpenIdServer& _google;
    };

    std::string NameOf(const std::string& user) const {
        const auto known = names.find(user);
        return known == names.end() ? "somebody new" : known->second;
    }
    // Returns who is signed in after the next start, and who after signing out again.
    std::string NextUsers(const std::string& folder) const {
        // Playing and signing out change the files, so this is tried on a copy and the folder in
        // question stays as it is.
        const std::string copy = FreshFolder();
        std::filesystem::copy(folder, copy, std::filesystem::copy_options::recursive);
        Game game(*this, copy);
        game.Play();
        const std::string first = NameOf(game.User());
        game.SignOut();
        game.Play();
        return Format("{0}, then {1}", first, NameOf(game.User()));
    }

    std::map<std::string, std::string> names;
};

// The test copies the data folder before each change to a file, as if the program had crashed there, and
// starts a game with each copy.
TEST_F(DeviceAccount, IsConsistentAfterACrashAtAnyTime) {
    Game game(*this, machine);
    game.Play();
    names[game.User()] = "Lee";
    // Ends the session but keeps the device account, so that the first step already finds Lee on
    // the machine.
    game.On([] { AuthManager::Instance().SignOut(); });

    // Leaves is what NextUsers must return after the step. "Kim, then Lee" means that Kim is still
    // signed in after a restart, and that Lee's device account opens once she has signed out.
    const struct {
        const char* Does;
        std::function<void()> Action;
        const char* Leaves;
    } steps[] = {
        {"Lee plays", [&] { game.Play(); }, "Lee, then Lee"},
        {"Lee leaves", [&] { game.SignOut(); }, "Lee, then Lee"},
        {"Kim signs in", [&] { game.SignInWithGoogle(); }, "Kim, then Lee"},
        {"Kim leaves", [&] { game.SignOut(); }, "Lee, then Lee"},
        {"Kim comes back", [&] { game.SignInWithGoogle(); }, "Kim, then Lee"},
        {"her region changes", [&] { game.On([] { AuthManager::Instance().SignOut(); }); }, "Kim, then Lee"},
        {"she signs in again", [&] { game.SignInWithGoogle(); }, "Kim, then Lee"},
        {"Kim leaves again", [&] { game.SignOut(); }, "Lee, then Lee"},
        {"Lee plays again", [&] { game.Play(); }, "Lee, then Lee"},
        {"Lee links the account", [&] { game.Link(); }, "Lee, then somebody new"},
        {"Lee leaves for good", [&] { game.SignOut(); }, "somebody new, then somebody new"},
        {"Mia plays", [&] { game.Play(); }, "Mia, then Mia"},
        {"Mia leaves", [&] { game.SignOut(); }, "Mia, then Mia"},
        {"Lee signs in", [&] { game.SignInWithGoogle(); }, "Lee, then Mia"},
    };
    std::string before = NextUsers(machine);
    int ends = 0;
    for (const auto& step : steps) {
        SCOPED_TRACE(step.Does);
        // The first three letters name the player. "her" and "she" aren't "Lee" and so select
        // Kim's external account.
        const std::string_view who = std::string_view(step.Does).substr(0, 3);
        google.Player.Id = who == "Lee" ? "lee-elsewhere" : "kim-elsewhere";
        std::vector<std::pair<std::string, std::string>> cuts;
        std::function<void(const std::string&)> setAside = [&](const std::string& file) {
            // Files elsewhere, such as those of the backend, don't belong to the machine that
            // crashes.
            if (!file.starts_with(machine)) return;
            cuts.emplace_back(file, FreshFolder());
            std::filesystem::copy(machine, cuts.back().second, std::filesystem::copy_options::recursive);
        };
        // Set just for the duration of the step, so that the games NextUsers starts don't add
        // copies.
        FileChanges = &setAside;
        step.Action();
        FileChanges = nullptr;
        // emplace keeps a name that is already known, so a step that begins with "her" or "she"
        // can't rename Kim.
        if (const std::string user = game.User(); !user.empty()) names.emplace(user, who);
        EXPECT_EQ(NextUsers(machine), step.Leaves);
        for (const auto& [file, folder] : cuts) {
            const std::string found = NextUsers(folder);
            // A crash may undo a step or complete it, but must not leave a mixture. While Kim
            // first signs in, "Lee, then Lee" and "Kim, then Lee" are allowed, but somebody new
            // would mean that Lee's account was lost.
            EXPECT_TRUE(found == before || found == step.Leaves)
                << "ended before " << file << " changes: " << found;
        }
        before = step.Leaves;
        ends += int(cuts.size());
    }
    // Makes sure that the changes to files were really noticed, because without copies the loop
    // above would check nothing.
    EXPECT_GT(ends, 15);
}

TEST_F(DeviceAccount, IsNeverReplacedUnnoticedByAnotherWindow) {
    // Both windows use the same folder, so the second one changes the stored account while the
    // first still runs as Lee.
    Game first(*this, machine), second(*this, machine);
    first.Play();
    const std::string lee = first.User();
    second.SignInWithGoogle();
    const std::string kim = second.User();
    ASSERT_NE(kim, lee);

    const auto renews = [](Game& game) {
        return game.On([] {
            // An outdated token forces a renewal, for which the window has to turn to the stored
            // account again.
            AuthManager::Instance().OutdateToken();
            return CodeOf(AuthManager::Instance().EnsureValidToken()) == StatusCode::OK;
        });
    };
    EXPECT_FALSE(renews(first)) << "Lee goes on as Kim";
    EXPECT_EQ(first.User(), lee);
    EXPECT_TRUE(renews(second));

    // Kim signs out in one of two windows, while the other one renews its token.
    Game third(*this, machine);
    third.Play();
    EXPECT_EQ(third.User(), kim);
    third.On([] { AuthManager::Instance().OutdateToken(); });
    // The renewal has begun but isn't awaited yet. The sign-out in the other window comes in
    // between, and when the renewal finishes it must not store Kim's account again.
    const Task<CallHeaders> asked = third.On([] { return AuthManager::Instance().EnsureValidToken(); });
    second.SignOut();
    third.On([&] { RunUntil([&] { return asked.Done(); }); });
    second.Play();
    EXPECT_EQ(second.User(), lee) << "the other window has let Kim in again";
}

// Meanwhile Kim signs in in another window, or has even deleted that account again.
TEST_F(DeviceAccount, IsLinkedDespiteASignInInAnotherWindow) {
    for (const bool isDeleted : {false, true}) {
        Game first(*this, FreshFolder());
        first.Play();
        const std::string lee = first.User();
        // Resets the player, so that the other window signs in with an external account that Lee
        // doesn't link in either round.
        google.Player = {};
        Game second(*this, first.On([] { return DataFolder(); }));
        second.SignInWithGoogle();
        if (isDeleted)
            second.Await([] { return FrontendServiceClient::Instance().Call(Calls::UserData::DeleteUser); });
        google.Player.Id = isDeleted ? "lee-elsewhere" : "another-lee";
        first.Link();
        EXPECT_EQ(first.User(), lee);
        // A fresh folder knows nothing of Lee, so getting his account here proves that the backend
        // has linked it.
        Game elsewhere(*this, FreshFolder());
        elsewhere.SignInWithGoogle();
        EXPECT_EQ(elsewhere.User(), lee);
    }
}

TEST_F(DeviceAccount, IsKeptIfNoExternalAccountOpensIt) {
    Game game(*this, machine);
    game.Play();
    const std::string lee = game.User();
    const auto stays = [&game] { return game.On([] { return AuthManager::Instance().StaysOnDevice(); }); };
    EXPECT_TRUE(stays());
    game.Link();
    EXPECT_FALSE(stays());
    // The link still exists, but without the service nobody could use it to get back in. The
    // device account must therefore survive the sign-out.
    game.IsThere = false;  // the region no longer offers this sign-in service
    EXPECT_TRUE(stays());
    game.SignOut();
    game.Play();
    EXPECT_EQ(game.User(), lee);
    game.IsThere = true;
    constexpr const char* otherRegion = "https://play.example.org:443";
    game.On([] { StoreLinkedAccount(otherRegion, CreateSecret()); });
    // The service is available again, so signing out may now drop Lee's device account. It must
    // also forget the account linked in the other region.
    game.SignOut();
    EXPECT_FALSE(game.On([] { return HasLinkedAccount(otherRegion); }));
    game.Play();
    EXPECT_NE(game.User(), lee);
}

// Two windows may learn at the same time which account the server has opened.
TEST_F(DeviceAccount, DoesntReplaceANewerLinkedAccount) {
    Game game(*this, machine);
    game.On([] {
        const std::string own = AccountSecret(), guest = CreateSecret();
        StoreLinkedAccount("", guest);
        // The secret passed along isn't the one in use, so this late message must leave the guest
        // in place.
        MarkAccountLinked("", own);  // the device account was linked, but another player has signed in since
        EXPECT_EQ(AccountSecret(), guest);
        MarkAccountUnlinked("", guest);
        EXPECT_EQ(AccountSecret(), guest);
        ForgetLinkedAccounts();
        // The device account's own secret is still there once the guest is forgotten.
        EXPECT_EQ(AccountSecret(), own);
    });
}

// The linked account is deleted on another machine, or its file on this one is damaged.
TEST_F(DeviceAccount, IsOpenedWhenTheLinkedAccountIsGone) {
    Game game(*this, machine);
    game.Play();
    const std::string lee = game.User();
    // Creates an account in order to read its tag, so each call uses up one number itself.
    const auto accounts = [&] {  // the tag of a new account is a consecutive number
        Game newcomer(*this, FreshFolder());
        newcomer.Play();
        newcomer.Await([] { return FrontendServiceClient::Instance().Sync(); });
        return newcomer.On([] { return UserDataManager::Instance().UserData.RunnerTag; });
    };
    for (const bool isDamaged : {false, true}) {
        game.SignOut();
        game.SignInWithGoogle();
        ASSERT_NE(game.User(), lee);
        // Ends the session without giving up the linked account, so the next Play tries that one
        // first and finds it deleted or damaged.
        game.On([] { AuthManager::Instance().SignOut(); });
        const std::string before = accounts();
        if (isDamaged) {
            for (const std::string& name : ListFiles(machine))
                if (name.find(".guest") != name.npos) ReplaceFile(PathIn(machine, name), "");
        } else {
            Game elsewhere(*this, FreshFolder());
            elsewhere.SignInWithGoogle();
            elsewhere.Await(
                [] { return FrontendServiceClient::Instance().Call(Calls::UserData::DeleteUser); });
        }
        game.Play();
        EXPECT_EQ(game.User(), lee);
        EXPECT_EQ(game.On(&PopDamagedAccountFile), "") << "Lee has lost nothing";
        // If the first newcomer got number 7, the second must get 8. A 9 would mean that the game
        // had created an account of its own before it returned to Lee's.
        EXPECT_EQ(std::stoi(accounts().substr(1)), std::stoi(before.substr(1)) + 1) << "one is left behind";
    }
}

}  // namespace
}  // namespace Orvanta
