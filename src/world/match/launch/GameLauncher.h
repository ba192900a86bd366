#pragma once

#include <memory>

#include "foundations/Singleton.h"
#include "match/NetworkRoomInfo.h"
#include "network/RunnerCallbacks.h"
#include "network/StartGame.h"
#include "tasks/Task.h"

namespace Orvanta {

class Bot;
class GameObject;
struct BotData;
struct BotTierConfig;

// Enters sessions and handles their end. On the authority, it also spawns the managers, the players and the
// bots.
class GameLauncher final : public Singleton<GameLauncher>, RunnerCallbacks {
public:
    static constexpr int MaxPlayers = 4;

    ~GameLauncher() override;

    // Starts or joins a session. Returns true once this peer knows the room and has spawned the local player.
    // If that fails, shows the player a message and returns false.
    Task<bool> OnEnterRoom(NetworkRoomInfo room, SessionMode mode, std::unique_ptr<Transport> transport = {});
    std::string JoinError() const;  // why the last OnEnterRoom failed, in the player's language

    // --- on the authority, before the match starts
    Bot& SpawnBot(const BotData& data);
    void RemoveBot(PlayerRef bot);
    // Adds a bot for each missing player. `tier` sets the strength of the bots. If it is null, the bots are
    // as strong as the present players. If `difficultyAsNickname` is true, the bots are named after their
    // difficulty.
    void FillUpWithBots(const BotTierConfig* tier = nullptr, bool difficultyAsNickname = false);
    // Adds bots to the waiting room, which stand in for the missing players. When a player joins, the bot
    // that has stood in for this player is removed.
    void FillUpWithStandIns();
    void RemoveStandIns();

private:
    void OnPlayerJoined(NetworkRunner& runner, PlayerRef player) override;
    void OnPlayerLeft(NetworkRunner& runner, PlayerRef player) override;
    void OnConnectFailed(NetworkRunner& runner, ConnectFailure failure) override;
    void OnShutdown(NetworkRunner& runner, ShutdownReason reason) override;
    void SpawnManagers(NetworkRunner& runner);
    void SpawnBots(const std::vector<PlayerRef>& seats, const BotTierConfig* tier, bool difficultyAsNickname);

    Ref<NetworkRunner> _runner;
    NetworkRoomInfo _room;
    std::string _joinError;
};

}  // namespace Orvanta
