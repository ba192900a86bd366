#include <sys/wait.h>

#include <csignal>
#include <thread>

#include "account/ClientWithTestBackend.h"
#include "calls/Puzzle.h"
#include "core/Files.h"
#include "storage/DataFolder.h"

namespace Orvanta {
namespace {

// The game runs its own backend process, which the tests kill or stop.
class OwnBackend : public ClientWithTestBackend {
protected:
    OwnBackend() {
        const std::string script = DataFolder() + "/backend-program";
        ReplaceFile(script,
            Format("#!/bin/sh\necho $$ >'{0}.new'\nmv '{0}.new' '{0}'\nexec '{1}' \"$@\"\n", _processIdFile,
                BACKEND_PROGRAM),
            0700);
        BackendLink::Instance().OwnBackendProgram = script;
        PlayUntilDone(AuthManager::Instance().AnonymousSignin());
        PlayUntilDone(Client().Sync());
    }
    pid_t ProcessId() const { return std::stoi(ReadFile(_processIdFile)); }
    void Kill() const { kill(ProcessId(), SIGKILL); }
    static Task<Frontend::PuzzleRespawnResponse> Respawn() {
        Frontend::PuzzleRespawnRequest request;
        request.set_matchtype("ChallengeEasy");
        return Client().Call(Calls::Puzzle::PuzzleRespawn, request);
    }

private:
    const std::string _processIdFile = DataFolder() + "/backend-process";
};

// The backend is killed before or after it has handled the call, or while it starts again.
TEST_F(OwnBackend, IsRestartedAndChargesOnce) {
    for (const int milliseconds : {0, 1, 3, 50}) {
        const int lives = KnownAccount().ChallengeEasy.LifeCount;
        const auto respawn = Respawn();
        RunFrame(1. / 60);
        std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
        Kill();
        PlayUntilDone(respawn);
        EXPECT_EQ(CodeOf(respawn), StatusCode::OK) << milliseconds;
        EXPECT_EQ(KnownAccount().ChallengeEasy.LifeCount, lives - 1) << milliseconds;
    }
}

// The frozen process must be killed, because the old and the new one would write to the same folder.
TEST_F(OwnBackend, IsReplacedWhenItHangs) {
    const int lives = KnownAccount().ChallengeEasy.LifeCount;
    const pid_t frozen = ProcessId();
    kill(frozen, SIGSTOP);
    waitpid(frozen, nullptr, WUNTRACED);  // until it has really stopped, because it could still respond
    const auto respawn = Respawn();
    PlayUntilDone(respawn);
    EXPECT_EQ(CodeOf(respawn), StatusCode::OK);
    EXPECT_EQ(KnownAccount().ChallengeEasy.LifeCount, lives - 1);
    EXPECT_NE(ProcessId(), frozen);
    EXPECT_NE(kill(frozen, 0), 0) << "the frozen process should have been killed";
}

}  // namespace
}  // namespace Orvanta
