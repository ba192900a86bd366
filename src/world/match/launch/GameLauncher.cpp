/*
 * Takes this peer into a session and out of it, and on the server spawns what belongs to the
 * session: managers, player objects and bots. OnEnterRoom clears the data of the last match,
 * starts a runner and waits until the session is usable or has ended. From then on, the runner's
 * callbacks take over: joins and departures change players, teams and bots, and a shutdown leads
 * to the result, the lobby or the next match. Bots have a player number, a team and a player
 * object like players do, and leave through OnPlayerLeft too.
 */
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
    // The runner's object is kept across scenes and can outlive the launcher, so it must stop
    // calling back.
    if (_runner) _runner->RemoveCallbacks(*this);
}

// ------------------------------------------------------------------------------------------ in and out

static StartGameArgs SessionArgs(
    const NetworkRoomInfo& room, SessionMode mode, std::unique_ptr<Transport> transport) {
    StartGameArgs args;
    args.Mode = mode;
    args.SessionName = room.RoomName;
    // Matched races and parties have a room name. Other networked sessions use the checksum of the game's
    // rules as their name, so that a client with different rules can't join.
    if (room.RoomName.Empty() && mode != SessionMode::Single) args.SessionName = RulesChecksum();
    args.PlayerCount = GameLauncher::MaxPlayers;
    args.Input = InputFormat::Of(&GameplayInput::Validate);
    args.Transport = std::move(transport);
    return args;
}

Task<bool> GameLauncher::OnEnterRoom(
    NetworkRoomInfo room, SessionMode mode, std::unique_ptr<Transport> transport) {
    // Otherwise, the message of an earlier attempt could be shown for a new failure.
    _joinError.clear();
    // The data of players, stats, skills and decks is shared by all sessions, so it is cleared
    // before the new session can add to it.
    PlayerManager::ResetPlayerManager();
    StatsManager::Initialize();
    SkillManager::Clear();
    DeckManager::Instance().Clear();
    GameObject& object = GameObject::Create("NetLauncher");
    KeepAcrossScenes(object);
    DebugPrint::Log("GameLauncher", "OnEnterRoom: {0} {1}", room.MatchType, room.Mode);
    NetworkRunner& runner = object.Add<NetworkRunner>();
    // The callbacks are added before StartGame, so that joins and failures during the start arrive
    // here. _room is also set before it, because SpawnManagers and OnConnectFailed read it.
    runner.AddCallbacks(*this);
    _runner = &runner;
    _room = room;

    StartGameArgs args = SessionArgs(room, mode, std::move(transport));
    const Task<StartGameResult> start = runner.StartGame(std::move(args));
    const StartGameResult result = co_await start;
    // The wait below watches this session, even if _runner refers to another one by then.
    const Ref<NetworkRunner> session = _runner;
    if (session && !result.Ok) session->Object().Destroy();
    // If OnPlayerJoined has already spawned the managers, this call does nothing.
    if (session && session->IsServer()) SpawnManagers(*session);

    // A peer that plays also waits for its own participant. A server without a player would wait
    // for that forever, so the room's map name is enough there.
    const auto hasEnteredOrFailed = [session] {
        if (HasEnded(session)) return true;
        const bool knowsRoom = !GameManager::Room().MapName.Empty();
        return knowsRoom && (!session->IsPlayer() || PlayerManager::Local());
    };
    co_await Until(hasEnteredOrFailed);
    if (!HasEnded(session)) co_return true;
    Screens->Announce(JoinError());
    co_return false;
}

std::string GameLauncher::JoinError() const {
    // Failures for which OnConnectFailed sets no text get the general message.
    return _joinError.empty() ? LocalizationManager::Get(LocalizationKey::ERROR_MSG_JOIN_MATCH) : _joinError;
}

void GameLauncher::OnConnectFailed(NetworkRunner&, ConnectFailure failure) {
    ConsoleLog(LogLevel::Error, Format("Connect failed: {0}", ToText(failure)));
    if (failure == ConnectFailure::ServerFull) _joinError = LocalizationManager::Get("error_server_full");
    // Only a session without a room name is named after the rules checksum. In a named room, an
    // incompatible client gets the general message from JoinError.
    if (failure == ConnectFailure::Incompatible && _room.RoomName.Empty())
        _joinError = LocalizationManager::Get("error_other_rules");
    if (failure == ConnectFailure::SessionClosed)
        _joinError = LocalizationManager::Get("error_already_started");
}

static std::string ShutdownMessage(ShutdownReason reason) {
    if (reason == GameManager::ShutdownReason_GameAlreadyRunning)
        return LocalizationManager::Get("error_already_started");
    const bool isHostedByPlayer = GameManager::Room().MatchmakeId.Empty();  // else by a game server
    if (reason == ShutdownReason::HostLeft && isHostedByPlayer)
        return LocalizationManager::Get("error_host_left");
    // If a game server hosted the match, HostLeft gets here and reads as a lost connection, since
    // no player was the host.
    if (reason == ShutdownReason::HostLeft || reason == ShutdownReason::ConnectionLost)
        return LocalizationManager::Get("error_connection_lost");
    return LocalizationManager::Get("error_network_unknown");
}

// Without a session, no authority can lead this peer to the result any more, so it enters the
// phase and shows the result by itself.
static void ShowResultWithoutSession() {
    OV::GamePhaseManager->Get()->EnterResultPhase();
    InGameRaceResultSyncEvent::ShowResult();
}

// Called when the session has ended. Returns from the level to the lobby, unless the result is shown or the
// next match follows.
void GameLauncher::OnShutdown(NetworkRunner&, ShutdownReason reason) {
    GameServer->Update(DedicatedServerLifecycle::Pending);  // only has an effect on a game server
    // Checked before the other cases, because a skip to the next match must neither announce an
    // error nor load the lobby.
    const bool nextMatchFollows = reason == GameManager::ShutdownReason_ForSkip;
    if (nextMatchFollows) return;
    const GamePhase phase = OV::CurrentPhase();
    // Only a normal end counts here. If the connection is lost while the result is shown, the
    // checks below decide.
    const bool isResultShown = reason == ShutdownReason::Ok && phase == GamePhase::GameResult;
    if (isResultShown) return;  // the screens of the result load the lobby later
    const bool isExpected =
        reason == ShutdownReason::Ok || reason == GameManager::ShutdownReason_ReturnToLobby;
    if (!isExpected) {
        // A session that breaks off after the decision costs the player nothing, so the result
        // appears instead of an error.
        const bool isMatchDecided = IsDecided(phase);
        if (isMatchDecided) return ShowResultWithoutSession();
        const std::string message = ShutdownMessage(reason);
        ConsoleLog(LogLevel::Warning, message);
        Screens->Announce(message);
    }
    // The next scene counts as well, so a level that is still loading also gives way to the lobby.
    // If no level is open or loading, the scene stays.
    const bool isLevelOpenOrLoading =
        GameSceneManager::IsGameScene(GameSceneManager::NextOrCurrentSceneType());
    if (isLevelOpenOrLoading) GameSceneManager::SetGameScene(SceneType::LOBBY);
}

// ------------------------------------------------------------------------ objects that the authority spawns

// Spawns an object that belongs to the session instead of a scene, so it is kept when scenes change. Its
// position doesn't matter. `initialize` can write the initial state.
static NetworkObject* SpawnForSession(NetworkRunner& runner, const std::string& templateName,
    PlayerRef inputAuthority, const std::function<void(GameObject&)>& initialize = {}) {
    const Vector3 position;
    const Quaternion rotation;
    return runner.Spawn(templateName, position, rotation, inputAuthority, [&](NetworkObject& object) {
        KeepAcrossScenes(object.Object());
        if (initialize) initialize(object.Object());
    });
}

// Spawns the managers of the session, unless they exist already.
void GameLauncher::SpawnManagers(NetworkRunner& runner) {
    // OnEnterRoom and OnPlayerJoined both call this, and either can be first. The existence of the
    // GameManager stands for the whole set.
    if (*GameManager::Instance) return;
    const PlayerRef noPlayer;
    for (const char* manager :
        {"game_manager", "game_phase_manager", "team_manager", "item_object_spawner", "hero_spawner"})
        SpawnForSession(runner, std::string("templates/") + manager, noPlayer, [this](GameObject& object) {
            // This runs for each of the templates, but only the object with a GameManager takes
            // the room.
            if (GameManager* match = object.Get<GameManager>()) match->RoomInfo = _room;
        });
}

// Returns the player number of the bot that stands in on a free seat. It differs from the number of the seat,
// which must stay free for a player who joins. Both numbers result in the same colour.
static PlayerRef StandInFor(PlayerRef seat) {
    return PlayerRef::FromId(GameLauncher::MaxPlayers + seat.Id());
}

void GameLauncher::OnPlayerJoined(NetworkRunner& runner, PlayerRef player) {
    if (!runner.IsServer()) return;
    DebugPrint::Log("GameLauncher", "Player Joined {0}", player);
    SpawnManagers(runner);
    RemoveBot(StandInFor(player));
    // A player who is refused here gets neither a team nor a player object.
    if (PlayerManager::ActivePlayerCount() >= MaxPlayers) return runner.Disconnect(player);
    (*OV::TeamManager)->NewTeam(player);
    runner.SetPlayerObject(player, SpawnForSession(runner, "templates/player", player));
}

void GameLauncher::OnPlayerLeft(NetworkRunner& runner, PlayerRef player) {
    if (!runner.IsServer()) return;
    DebugPrint::Log("GameLauncher", "Player Left {0}", player);
    // Each part is looked up on its own, because a leaver may lack some of them: the runner may
    // have been removed, or the player may have been refused on joining.
    if (OVHeroController* agent = AgentManager::Get(player)) agent->DespawnObject();
    if (TeamManager* teams = OV::TeamManager->Get()) teams->LeaveTeam(player);
    if (Participant* leaver = PlayerManager::Get(player)) {
        // The time in the session is measured for people only; bots are left out.
        if (!leaver->IsBot()) Metrics->AddTime(player, "player_left", leaver->SecondsInSession());
        leaver->Eliminate();
    }
    runner.Despawn(runner.PlayerObject(player));
}

void GameLauncher::RemoveBot(PlayerRef bot) {
    // A number without a participant is ignored, so callers needn't know whether that bot exists.
    if (_runner && PlayerManager::Get(bot)) OnPlayerLeft(*_runner, bot);
}

Bot& GameLauncher::SpawnBot(const BotData& data) {
    // The data is set during the spawn, so the bot has it as part of its initial state.
    NetworkObject* object = SpawnForSession(*_runner, "templates/bot", data.PlayerRef,
        [&data](GameObject& spawned) { spawned.Get<Bot>()->SetData(data); });
    // The lines below and the returned reference need an object, so a missing template ends here
    // with a clear message.
    if (!object) throw std::runtime_error("Can't spawn a bot: the template templates/bot is missing");
    _runner->SetPlayerObject(data.PlayerRef, object);
    (*OV::TeamManager)->NewTeam(data.PlayerRef);
    return *object->Object().Get<Bot>();
}

// Returns a free seat for each missing player, the last seats first. Seats are the player numbers below
// MaxPlayers.
static std::vector<PlayerRef> FreeSeats() {
    std::vector<PlayerRef> seats;
    const int missingPlayers = GameLauncher::MaxPlayers - PlayerManager::ActivePlayerCount();
    for (int id = GameLauncher::MaxPlayers - 1; id >= 0 && int(seats.size()) < missingPlayers; --id) {
        const PlayerRef seat = PlayerRef::FromId(id);
        if (!PlayerManager::Get(seat)) seats.push_back(seat);
    }
    return seats;
}

void GameLauncher::FillUpWithBots(const BotTierConfig* tier, bool difficultyAsNickname) {
    SpawnBots(FreeSeats(), tier, difficultyAsNickname);
}

void GameLauncher::FillUpWithStandIns() {
    std::vector<PlayerRef> seats = FreeSeats();
    // With these numbers, OnPlayerJoined can remove the one bot whose seat is taken, and
    // RemoveStandIns can remove them all.
    std::ranges::transform(seats, seats.begin(), StandInFor);
    SpawnBots(seats, /*tier=*/nullptr, /*difficultyAsNickname=*/false);
}

void GameLauncher::RemoveStandIns() {
    for (int id = 0; id < MaxPlayers; ++id) RemoveBot(StandInFor(PlayerRef::FromId(id)));
}

// Two players with hero levels 3 and 4 give 3.5. Without players, the averages keep their
// defaults, which avoids a division by zero.
static PlayerAverages AveragesOf(const std::vector<Participant*>& players) {
    if (players.empty()) return {};
    float mmrSum = 0, heroLevelSum = 0, masteryLevelSum = 0;
    for (const Participant* player : players) {
        mmrSum += player->Mmr;
        heroLevelSum += float(player->HeroLevel);
        masteryLevelSum += float(player->MasteryLevel);
    }
    const float count = float(players.size());
    return {
        .Mmr = mmrSum / count, .HeroLevel = heroLevelSum / count, .MasteryLevel = masteryLevelSum / count};
}

void GameLauncher::SpawnBots(
    const std::vector<PlayerRef>& seats, const BotTierConfig* tier, bool difficultyAsNickname) {
    // Read once before the loop, so the bots spawned below affect neither the averages nor the set
    // of used heroes.
    const std::vector<Participant*> players = PlayerManager::ActivePlayers();
    // For an empty list, all_of returns true, so without the first check a match without players
    // would count as ranked.
    const bool areRanked = !players.empty() && std::ranges::all_of(players, [](const Participant* player) {
        return bool(player->Ranked);
    });
    // With a tier, the bots are based on its values, and the averages passed along are just
    // defaults.
    const PlayerAverages averages = tier ? PlayerAverages() : AveragesOf(players);
    std::set<int> usedHeroIds;
    for (const Participant* player : players) usedHeroIds.insert(player->HeroID);
    BotDataGenerator& generator = BotDataGenerator::Instance();
    // Reset once and not for each group, so the generator keeps its state from one group to the
    // next.
    generator.Reset(usedHeroIds);
    constexpr size_t botsPerTier = 3;  // a BotTierConfig has values for that many
    // Seven seats result in groups of 3, 3 and 1; the minimum keeps the last group within the
    // list.
    for (size_t first = 0; first < seats.size(); first += botsPerTier) {
        const size_t count = std::min(botsPerTier, seats.size() - first);
        const std::span<const PlayerRef> group = std::span(seats).subspan(first, count);
        const std::vector<BotData> bots =
            tier ? generator.Get(*tier, averages, group, difficultyAsNickname)
                 : generator.Get(areRanked, averages, group, difficultyAsNickname);
        for (const BotData& bot : bots) SpawnBot(bot);
    }
}

}  // namespace Orvanta
