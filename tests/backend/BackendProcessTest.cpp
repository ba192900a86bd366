/*
 * Starts the backend as a separate program through BackendProcess and checks how its owner learns
 * that it is ready, has ended or can't start. Each test gets a fresh data folder, which has to be
 * set before the program starts or the account's secret is read. Waiting is done by polling
 * IsReady in RunUntil, which also lets errors of the start through as exceptions. Further tests
 * cover the file with the account's secret and the copy from which it is restored.
 */
#include "connection/BackendProcess.h"

#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <sys/stat.h>
#include <unistd.h>

#include <optional>

#include "TestPlayer.h"
#include "connection/AccountSecret.h"
#include "core/Clock.h"
#include "core/Files.h"
#include "core/GameInstance.h"
#include "storage/DataFolder.h"
#include "storage/FolderLock.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

class BackendProcesses : public testing::Test {
protected:
    GameInstance instance;
    GameInstance::Scope scope{instance};

    BackendProcesses() {
        Time().Drive({});
        SetDataFolder(FreshFolder());
    }
};

// Two starts in the same data folder must lead to the same account: the first one stores its id,
// the second one is compared with it.
TEST_F(BackendProcesses, EndWithTheirOwnerAndKeepTheAccount) {
    std::string id;
    for (const bool isFirstStart : {true, false}) {
        std::optional<BackendProcess> backend(std::in_place, BACKEND_PROGRAM);
        // The address and the certificate are read only after the backend has reported that it is
        // ready.
        RunUntil([&] { return backend->IsReady(); });
        const TestPlayer player(backend->Address(), backend->Certificate(), AccountSecret());
        if (isFirstStart) id = player.Id;
        EXPECT_EQ(player.State().userdata().userid(), id);
        backend.reset();
        if (isFirstStart) continue;
        // Resetting the owner must have ended the process, so the player, who still has a valid
        // token, reaches nobody.
        EXPECT_EQ(CodeOf(player.Call(Calls::Sync::Sync)), StatusCode::Unavailable);
    }
    // Other users of the machine must not be able to read the secret of this account.
    for (const char* name : {"/account", "/account.copy", "/backend/accounts.db", "/backend/key.pem"}) {
        // The word struct is needed because the function stat hides the type of the same name.
        struct stat file {};
        ASSERT_EQ(stat((DataFolder() + name).c_str(), &file), 0) << name;
        // The mask drops the bits for the file's type. What remains is 0600: the owner may read
        // and write, group and others have no access.
        EXPECT_EQ(file.st_mode & 0777, 0600u) << name;
    }
}

// Two backends that set up the folder at the same time could leave a key and a certificate that don't match.
TEST_F(BackendProcesses, WaitWhileAnotherOneSetsUpTheFolder) {
    // Taken before the process starts, so that the process is certain to find the folder locked.
    std::optional<FolderLock> lockOfOther(DataFolder() + "/backend");
    BackendProcess backend(BACKEND_PROGRAM);
    // Half a second of real time gives the process the chance to become ready too early.
    const auto halfASecondLater = std::chrono::steady_clock::now() + std::chrono::milliseconds(500);
    RunUntil([&] { return std::chrono::steady_clock::now() > halfASecondLater; });
    EXPECT_FALSE(backend.IsReady());
    lockOfOther.reset();
    RunUntil([&] { return backend.IsReady(); });
}

// Adds nothing to the fixture and just gives the tests of the secret a name of their own.
class AccountSecrets : public BackendProcesses {};

TEST_F(AccountSecrets, AreReplacedIfTheyAreEmpty) {
    ReplaceFile(DataFolder() + "/account", "");
    const std::string secret = AccountSecret();
    EXPECT_GE(secret.size(), 32u);
    // The second call must return what the first one has stored and not make yet another secret.
    EXPECT_EQ(AccountSecret(), secret);
}

TEST_F(AccountSecrets, AreRestoredFromTheirCopyIfTheyAreDamaged) {
    const std::string secret = AccountSecret();
    // An empty file, one of the right length with only zero bytes, and one that lacks its first
    // character. Each round starts from the file that the round before has restored.
    for (const std::string& damaged : {std::string(), std::string(secret.size(), '\0'), secret.substr(1)}) {
        ReplaceFile(DataFolder() + "/account", damaged);
        EXPECT_EQ(AccountSecret(), secret);
    }
    DeleteFile(DataFolder() + "/account");
    // The inner folder makes sure that the one in place of the file isn't empty.
    MakeFolder(DataFolder() + "/account/Letters");  // a folder in place of the file
    EXPECT_EQ(AccountSecret(), secret);
    // A missing file is treated differently from a damaged one: the copy must not bring the old
    // secret back.
    DeleteFile(DataFolder() + "/account");
    EXPECT_NE(AccountSecret(), secret) << "a deleted secret must be replaced by a new one";
}

TEST_F(BackendProcesses, ReportThatTheyCantStart) {
    EXPECT_THROW(BackendProcess("/no/such/program"), std::runtime_error);
    // This program exists but ends at once with an error, so the constructor succeeds and the
    // failure shows up later, while waiting.
    BackendProcess failing("/bin/false");
    EXPECT_THROW(RunUntil([&] { return failing.IsReady(); }), std::runtime_error);
    EXPECT_TRUE(failing.HasEnded());
}

TEST_F(BackendProcesses, ReportThatTheirPortIsInUse) {
    // SOCK_CLOEXEC keeps the backend, which is started below as a child process, from inheriting
    // this socket.
    const int otherProgram = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
    // Without this option, the port couldn't be used for a minute after another process has closed its
    // connections.
    constexpr int isEnabled = 1;
    setsockopt(otherProgram, SOL_SOCKET, SO_REUSEADDR, &isEnabled, sizeof isEnabled);
    // The address is left at zero, which stands for all addresses of the machine.
    const sockaddr_in anyAddress{.sin_family = AF_INET, .sin_port = htons(8100)};
    // Fails here if another program on the machine already uses the port, since the rest would
    // then prove nothing.
    ASSERT_EQ(bind(otherProgram, reinterpret_cast<const sockaddr*>(&anyAddress), sizeof anyAddress), 0);
    listen(otherProgram, 1);
    constexpr bool isOpenToOthers = true;
    BackendProcess backend(BACKEND_PROGRAM, isOpenToOthers);
    // PortTaken is expected and not just any error, so that callers can tell this case from other
    // failed starts.
    EXPECT_THROW(RunUntil([&] { return backend.IsReady(); }), BackendProcess::PortTaken);
    close(otherProgram);
}

}  // namespace
}  // namespace Orvanta
