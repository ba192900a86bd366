#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "loop/Frame.h"
#include "network/NetworkBehaviour.h"
#include "network/transport/EnetTransport.h"
#include "support/TestSession.h"

namespace Orvanta {
namespace {

// Each peer adds one mark. The session is over when there are three.
class Board final : public NetworkBehaviour {
public:
    Replicated<int> Marks{this, "Marks"};
    void Mark() { RPC_OnMarked(); }

private:
    void OnMarked() { Marks += 1; }
    RemoteCall<&Board::OnMarked> RPC_OnMarked{this, From::Anyone, To::Authority};
};

struct OneTemplate final : ObjectPool {
    GameObject* Acquire(std::string_view) override {
        GameObject& board = GameObject::Create("Board");
        board.Add<Board>();
        return &board;
    }
    void Release(GameObject& object) override { object.Destroy(); }
};

// Runs one peer in real time until all peers have marked the board. Returns false if that takes too long.
bool RunPeer(SessionMode mode, std::unique_ptr<Transport> transport) {
    OneTemplate pool;
    GameInstance instance;
    const GameInstance::Scope scope(instance);
    NetworkRunner& runner = GameObject::Create("Launcher").Add<NetworkRunner>();
    StartGameArgs args;
    args.Mode = mode;
    args.Pool = &pool;
    args.Transport = std::move(transport);
    runner.StartGame(std::move(args));
    if (mode == SessionMode::Host) runner.Spawn("Board");

    bool hasMarked = false, isFull = false;
    // The host stays until the clients have left, so that they receive the last mark.
    const auto isOver = [&] {
        return isFull && (mode == SessionMode::Client || runner.Players().size() == 1);
    };
    for (int frame = 0; frame < 60 * 60 && !isOver(); ++frame) {
        RunFrame(1.0 / 60);
        std::this_thread::sleep_for(std::chrono::milliseconds(16));
        if (runner.IsShutdown()) break;
        Board* board = TestSession::Get<Board>();
        if (board && !std::exchange(hasMarked, true)) board->Mark();
        isFull |= board && board->Marks == 3;
    }
    return isFull;
}

TEST(SeparateProcesses, CanShareASessionOverUdp) {
    auto host = EnetTransport::Listen(0);
    std::array<pid_t, 2> clients;
    for (pid_t& client : clients) {
        client = fork();
        if (client == 0)
            _exit(!RunPeer(SessionMode::Client, EnetTransport::Connect("localhost", host->Port())));
    }
    EXPECT_TRUE(RunPeer(SessionMode::Host, std::move(host)));
    for (const pid_t client : clients) {
        int status = -1;
        waitpid(client, &status, 0);
        EXPECT_EQ(status, 0);
    }
}

}  // namespace
}  // namespace Orvanta
