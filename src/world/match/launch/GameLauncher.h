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

// The way into a session, and out of it. Where this peer decides, it also makes what all matches need and lets people and
// bots in.
class GameLauncher final : public Singleton<GameLauncher>, RunnerCallbacks {
public:
    static constexpr int MostPlayers = 4;

    ~GameLauncher() override;

    // True when the match is there and this peer's player in it. If not, the player is told why.
    Task<bool> OnEnterRoom(NetworkRoomInfo room, SessionMode mode, std::unique_ptr<Transport> link = {});
    std::string WhyNotIn() const;  // the last time, in the player's words

    // --- on the authority, before the match starts
    Bot& SpawnBot(const BotData& data);
    void RemoveBot(PlayerRef bot);
    // Without a tier, as good as the people who are here.
    void FillUpWithBots(const BotTierConfig* tier = nullptr, bool difficultyAsNickname = false);
    // The same while people still come: each of these bots goes as soon as somebody takes its place.
    void FillUpWithStandIns();
    void SendStandInsAway();

private:
    void OnPlayerJoined(NetworkRunner& runner, PlayerRef player) override;
    void OnPlayerLeft(NetworkRunner& runner, PlayerRef player) override;
    void OnConnectFailed(NetworkRunner& runner, ConnectFailure failure) override;
    void OnShutdown(NetworkRunner& runner, ShutdownReason reason) override;
    void SpawnWorld(NetworkRunner& runner);
    void SpawnBots(const std::vector<PlayerRef>& seats, const BotTierConfig* tier, bool difficultyAsNickname);

    Ref<NetworkRunner> _runner;
    NetworkRoomInfo _room;
    std::string _whyNotIn;
};

}  // namespace Orvanta
