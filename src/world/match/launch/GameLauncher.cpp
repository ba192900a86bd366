#include "match/launch/GameLauncher.h"

#include <algorithm>
#include <set>

#include "agents/bots/Bot.h"
#include "agents/bots/BotDataGenerator.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/RulesChecksum.h"
#include "data/localization/LocalizationManager.h"
#include "foundations/DebugPrint.h"
#include "interfaces/GameServer.h"
#include "interfaces/Metrics.h"
#include "interfaces/Screens.h"
#include "match/GameManager.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "match/results/InGameRaceResultSyncEvent.h"
#include "network/NetworkObject.h"
#include "network/NetworkRunner.h"
#include "objects/Scenes.h"
#include "scenes/GameSceneManager.h"
#include "simulation/OV.h"
#include "simulation/deck/DeckManager.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/input/GameplayInput.h"
#include "simulation/skills/SkillManager.h"
#include "simulation/stats/StatsManager.h"
#include "simulation/teams/TeamManager.h"
#include "tasks/Waits.h"

namespace Orvanta {

GameLauncher::~GameLauncher() {
    if (_runner) _runner->RemoveCallbacks(*this);
}

// ------------------------------------------------------------------------------------------ in and out

Task<bool> GameLauncher::OnEnterRoom(
    NetworkRoomInfo room, SessionMode mode, std::unique_ptr<Transport> link) {
    _whyNotIn.clear();
    PlayerManager::ResetPlayerManager();
    StatsManager::Initialize();
    SkillManager::Clear();
    DeckManager::Instance().Clear();
    GameObject& object = GameObject::Create("NetLauncher");
    KeepAcrossScenes(object);
    DebugPrint::Log("GameLauncher", "OnEnterRoom: {0} {1}", room.MatchType, room.Mode);
    NetworkRunner& runner = object.Add<NetworkRunner>();
    runner.AddCallbacks(*this);
    _runner = &runner;
    _room = room;

    StartGameArgs session;
    session.Mode = mode;
    session.SessionName = room.RoomName;
    // Matched races and parties have a room name. For other sessions the checksum of the rules is the name,
    // so that games with different rules can't join.
    if (room.RoomName.Empty() && mode != SessionMode::Single) session.SessionName = RulesChecksum();
    session.PlayerCount = MostPlayers;
    session.Input = InputFormat::Of(&GameplayInput::Sanitize);
    session.Transport = std::move(link);
    const Task<StartGameResult> start = runner.StartGame(std::move(session));
    const StartGameResult result = co_await start;
    const Ref<NetworkRunner> started = _runner;
    if (started && !result.Ok) started->Object().Destroy();
    if (started && started->IsServer()) SpawnWorld(*started);

    const auto isIn = [started] {
        if (HasEnded(started)) return true;
        return !GameManager::Room().MapName.Empty() && (!started->IsPlayer() || PlayerManager::Local());
    };
    co_await Until(isIn);
    if (!HasEnded(started)) co_return true;
    Screens->Announce(WhyNotIn());
    co_return false;
}

std::string GameLauncher::WhyNotIn() const {
    return _whyNotIn.empty() ? LocalizationManager::Get(LocalizationKey::ERROR_MSG_JOIN_MATCH) : _whyNotIn;
}

void GameLauncher::OnConnectFailed(NetworkRunner&, ConnectFailure failure) {
    ConsoleLog(LogLevel::Error, Format("Connect failed: {0}", ToText(failure)));
    if (failure == ConnectFailure::ServerFull) _whyNotIn = LocalizationManager::Get("error_server_full");
    if (failure == ConnectFailure::Incompatible && _room.RoomName.Empty())
        _whyNotIn = LocalizationManager::Get("error_other_rules");
    if (failure == ConnectFailure::SessionClosed)
        _whyNotIn = LocalizationManager::Get("error_already_started");
}

static std::string WhyItEnded(ShutdownReason reason) {
    if (reason == GameManager::ShutdownReason_GameAlreadyRunning)
        return LocalizationManager::Get("error_already_started");
    const bool hasHost = GameManager::Room().MatchmakeId.Empty();  // a player, not a game server
    if (reason == ShutdownReason::HostLeft && hasHost) return LocalizationManager::Get("error_host_left");
    if (reason == ShutdownReason::HostLeft || reason == ShutdownReason::ConnectionLost)
        return LocalizationManager::Get("error_connection_lost");
    return LocalizationManager::Get("error_network_unknown");
}

// Loads the lobby, unless the result is shown, whose screens do so, or the next match follows.
void GameLauncher::OnShutdown(NetworkRunner&, ShutdownReason reason) {
    GameServer->Update(DedicatedServerLifecycle::Pending);
    const bool wantsToLeave = reason == GameManager::ShutdownReason_ReturnToLobby;
    const bool isWanted =
        reason == ShutdownReason::Ok || wantsToLeave || reason == GameManager::ShutdownReason_ForSkip;
    if (!isWanted && IsDecided(OV::CurrentPhase())) {  // the result can be shown without the session
        OV::GamePhaseManager->Get()->ShowResult();
        return InGameRaceResultSyncEvent::Trigger(InGameRaceResultSyncEvent::E::GameResultEnd);
    }
    if (OV::CurrentPhase() == GamePhase::GameResult && !wantsToLeave) return;
    if (!isWanted) {
        const std::string text = WhyItEnded(reason);
        ConsoleLog(LogLevel::Warning, text);
        Screens->Announce(text);
    }
    if (reason != GameManager::ShutdownReason_ForSkip &&
        GameSceneManager::IsGameScene(GameSceneManager::NextSceneType()))
        GameSceneManager::SetGameScene(SceneType::LOBBY);
}

// ------------------------------------------------------------------------ objects that the authority spawns

// Spawns the managers of the session, which are kept when scenes change.
void GameLauncher::SpawnWorld(NetworkRunner& runner) {
    if (*GameManager::Instance) return;
    for (const char* manager :
        {"game_manager", "game_phase_manager", "team_manager", "item_object_spawner", "hero_spawner"})
        runner.Spawn(std::string("templates/") + manager, {}, {}, {}, [&](NetworkObject& object) {
            KeepAcrossScenes(object.Object());
            if (GameManager* match = object.Object().Get<GameManager>()) match->RoomInfo = _room;
        });
}

// Returns the player number of the bot that stands in for a missing player. It differs from the seat's, which
// stays free, but results in the same colour.
static PlayerRef StandInFor(PlayerRef seat) {
    return PlayerRef::FromId(GameLauncher::MostPlayers + seat.Id());
}

void GameLauncher::OnPlayerJoined(NetworkRunner& runner, PlayerRef player) {
    if (!runner.IsServer()) return;
    DebugPrint::Log("GameLauncher", "Player Joined {0}", player);
    SpawnWorld(runner);
    RemoveBot(StandInFor(player));
    if (PlayerManager::ActivePlayerCount() >= MostPlayers) return runner.Disconnect(player);
    (*OV::TeamManager)->NewTeam(player);
    runner.SetPlayerObject(player, runner.Spawn("templates/player", {}, {}, player,
                                       [](NetworkObject& object) { KeepAcrossScenes(object.Object()); }));
}

void GameLauncher::OnPlayerLeft(NetworkRunner& runner, PlayerRef player) {
    if (!runner.IsServer()) return;
    DebugPrint::Log("GameLauncher", "Player Left {0}", player);
    if (OVHeroController* agent = AgentManager::Get(player)) agent->DespawnObject();
    if (TeamManager* teams = OV::TeamManager->Get()) teams->LeaveTeam(player);
    if (Participant* leaver = PlayerManager::Get(player)) {
        if (!leaver->IsBot()) Metrics->AddTime(player, "player_left", leaver->SecondsHere());
        leaver->GiveUp();
    }
    runner.Despawn(runner.PlayerObject(player));
}

void GameLauncher::RemoveBot(PlayerRef bot) {
    if (_runner && PlayerManager::Get(bot)) OnPlayerLeft(*_runner, bot);
}

Bot& GameLauncher::SpawnBot(const BotData& data) {
    NetworkObject* object =
        _runner->Spawn("templates/bot", {}, {}, data.PlayerRef, [&data](NetworkObject& spawned) {
            KeepAcrossScenes(spawned.Object());
            spawned.Object().Get<Bot>()->SetData(data);
        });
    if (!object) throw std::runtime_error("without templates/bot there are no bots");
    _runner->SetPlayerObject(data.PlayerRef, object);
    (*OV::TeamManager)->NewTeam(data.PlayerRef);
    return *object->Object().Get<Bot>();
}

static std::vector<PlayerRef> FreeSeats() {
    std::vector<PlayerRef> seats;
    const int people = PlayerManager::ActivePlayerCount();
    for (int id = GameLauncher::MostPlayers - 1;
         id >= 0 && people + int(seats.size()) < GameLauncher::MostPlayers; --id)
        if (const PlayerRef seat = PlayerRef::FromId(id); !PlayerManager::Get(seat)) seats.push_back(seat);
    return seats;
}

void GameLauncher::FillUpWithBots(const BotTierConfig* tier, bool difficultyAsNickname) {
    SpawnBots(FreeSeats(), tier, difficultyAsNickname);
}

void GameLauncher::FillUpWithStandIns() {
    std::vector<PlayerRef> seats = FreeSeats();
    std::ranges::transform(seats, seats.begin(), StandInFor);
    SpawnBots(seats, nullptr, false);
}

void GameLauncher::SendStandInsAway() {
    for (int id = 0; id < MostPlayers; ++id) RemoveBot(StandInFor(PlayerRef::FromId(id)));
}

void GameLauncher::SpawnBots(
    const std::vector<PlayerRef>& seats, const BotTierConfig* tier, bool difficultyAsNickname) {
    PlayersOnAverage players;
    const std::vector<Participant*> people = PlayerManager::ActivePlayers();
    bool ranked = !people.empty();
    float mmr = 0, level = 0, mastery = 0;
    std::set<int> heroes;
    for (const Participant* one : people) {
        ranked = ranked && one->Ranked;
        heroes.insert(one->HeroID);
        mmr += one->Mmr, level += float(one->HeroLevel), mastery += float(one->MasteryLevel);
    }
    if (const float count = float(people.size()); count > 0 && !tier)
        players = {mmr / count, level / count, mastery / count};
    BotDataGenerator& generator = BotDataGenerator::Instance();
    generator.Reset(heroes);
    for (size_t first = 0; first < seats.size(); first += 3) {  // a BotTierConfig has values for 3 bots
        const auto some = std::span(seats).subspan(first, std::min<size_t>(3, seats.size() - first));
        const std::vector<BotData> bots = tier ? generator.Get(*tier, players, some, difficultyAsNickname)
                                               : generator.Get(ranked, players, some, difficultyAsNickname);
        for (const BotData& bot : bots) SpawnBot(bot);
    }
}

}  // namespace Orvanta
