#include "match/launch/PlayMatch.h"

#include <algorithm>
#include <charconv>

#include "agents/bots/BotController.h"
#include "agents/bots/BotDataGenerator.h"
#include "core/Clock.h"
#include "core/Log.h"
#include "core/Random.h"
#include "core/Text.h"
#include "data/heroes/CharacterSkinData.h"
#include "interfaces/GameServer.h"
#include "match/GameManager.h"
#include "match/GameModeManager.h"
#include "match/launch/GameLauncher.h"
#include "match/launch/Gathering.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "match/players/Player.h"
#include "match/players/PlayerManager.h"
#include "match/results/InGameRaceResultSyncEvent.h"
#include "network/NetworkRunner.h"
#include "network/transport/EnetTransport.h"
#include "network/transport/OwnAddress.h"
#include "scenes/SceneLoadingEvents.h"
#include "tasks/Waits.h"

namespace Orvanta {

namespace {

constexpr double MaxWaitForInvited = 10;  // seconds
constexpr int MaxBotMatchMinutes = 15;    // a match of bots that takes longer is ended

// Returns a transport to the host at `address`. This is an IP address or a host name with a port, such as
// "localhost:7000".
std::unique_ptr<Transport> ConnectTo(const std::string& address) {
    const size_t colon = address.find(':');
    const std::string portText = colon == address.npos ? "" : address.substr(colon + 1);
    const bool hasNumber = !portText.empty() && portText.find_first_not_of("0123456789") == portText.npos;
    if (!hasNumber)
        throw std::runtime_error(Format("'{0}' has no port; use something like localhost:7000", address));
    uint16_t port = 0;  // stays 0 if the number is too high
    std::from_chars(portText.data(), portText.data() + portText.size(), port);
    if (port == 0)
        throw std::runtime_error(Format("'{0}' is no port; use a number from 1 to 65535", portText));
    return EnetTransport::Connect(address.substr(0, colon), port);
}

// Stores the ranking when the match is over, because the session may end before the ranking is read.
struct ResultRecorder final : Listeners<GamePhaseChangedEvent, InGameRaceResultSyncEvent, SceneFailedEvent> {
    std::vector<InactivePlayer> Ranking;
    bool HasSceneFailed = false, IsResultShown = false;

    ResultRecorder() { StartListening(); }
    void OnEvent(const GamePhaseChangedEvent& event) override {
        if (event.Phase == GamePhase::GameResult)
            Ranking = PlayerManager::RankOrderedPlayers(GameModeManager::Instance().ModeType());
    }
    void OnEvent(const InGameRaceResultSyncEvent& event) override {
        if (event.EventType == InGameRaceResultSyncEvent::E::GameResultEnd) IsResultShown = true;
    }
    void OnEvent(const SceneFailedEvent&) override { HasSceneFailed = true; }
};

// Returns the bots that the matchmaker has chosen for this match.
std::vector<AccountProfile> BotsOf(const std::vector<AccountProfile>& invited) {
    std::vector<AccountProfile> bots;
    for (const AccountProfile& profile : invited)
        if (IsBotUid(profile.Uid)) bots.push_back(profile);
    return bots;
}

// Called on a game server, before the bots are spawned. Waits for the invited people, for some seconds at
// most. Disconnects clients that haven't sent a profile by then.
Task<> WaitForInvited(Ref<NetworkRunner> session, const std::vector<AccountProfile>& invited) {
    const double deadline = Time().UnscaledNow() + MaxWaitForInvited;
    const auto isPerson = [](const AccountProfile& profile) { return !IsBotUid(profile.Uid); };
    const auto invitedPeople = std::ranges::count_if(invited, isPerson);
    const auto isOver = [session, deadline, invitedPeople] {
        const auto joinedPeople =
            std::ranges::count_if(PlayerManager::ActivePlayers(), &Participant::HasProfile);
        return joinedPeople >= invitedPeople || Time().UnscaledNow() > deadline || HasEnded(session);
    };
    co_await Until(isOver);
    bool hasPlayers = false;
    for (const Participant* player : PlayerManager::ActivePlayers()) {
        if (player->HasProfile())
            hasPlayers = true;
        else if (session)
            session->Disconnect(player->GetPlayerRef());
    }
    if (!hasPlayers) throw std::runtime_error("None of the invited players has joined the match");
}

BotData ToBotData(const AccountProfile& profile, PlayerRef seat) {
    return {.UserId = profile.Uid,
        .PlayerRef = seat,
        .PlayerName = profile.SpawnArgs.PlayerName,
        .Mmr = profile.SpawnArgs.Mmr,
        .Ranked = profile.SpawnArgs.Ranked,
        .HeroId = profile.SpawnArgs.HeroID,
        .SkinId = profile.SpawnArgs.SkinID,
        .HeroLevel = profile.SpawnArgs.HeroLevel,
        .MasteryLevel = profile.SpawnArgs.MasteryLevel,
        .EquippedDeckItems = ReplicatedDeckOf(profile)};
}

// Spawns the bots on the free seats. The first bot gets the last free seat, the second bot the one before it,
// and so on. Leaves out bots for which no seat is free.
void SpawnInvitedBots(const std::vector<AccountProfile>& invited) {
    const std::vector<AccountProfile> bots = BotsOf(invited);
    auto nextBot = bots.begin();
    for (int id = GameLauncher::MaxPlayers - 1; id >= 0 && nextBot != bots.end(); --id) {
        const PlayerRef seat = PlayerRef::FromId(id);
        if (PlayerManager::Get(seat)) continue;
        GameLauncher::Instance().SpawnBot(ToBotData(*nextBot, seat));
        ++nextBot;
    }
}

// Called on the authority. Fills the free seats with bots and loads the level on all peers.
void StartMatch(const MatchChoice& choice, MatchType type) {
    GameLauncher& launcher = GameLauncher::Instance();
    launcher.RemoveStandIns();  // the bots of the waiting room
    if (const std::vector<AccountProfile>* invited = GameServer->Players()) SpawnInvitedBots(*invited);
    if (choice.FillWithBots.value_or(type == MatchType::HostJoin))
        launcher.FillUpWithBots(choice.Bots ? &*choice.Bots : nullptr, choice.DifficultyAsNickname);
    (*GameManager::Instance)->StartGame();
}

// Waits until the match and its session have ended, and returns the ranking.
Task<std::vector<InactivePlayer>> WaitForResult(
    Ref<NetworkRunner> session, SessionMode mode, bool isBotMatch) {
    ResultRecorder result;
    const bool isSinglePlayer = mode == SessionMode::Single;
    const double deadline = Time().UnscaledNow() + MaxBotMatchMinutes * 60;
    // A networked session ends by itself when all peers have the result. In single player, the session is
    // shut down below, once the result is shown.
    const auto isOver = [&] { return HasEnded(session) || (isSinglePlayer && result.IsResultShown); };
    const auto isOverOrHangs = [&] { return isOver() || (isBotMatch && Time().UnscaledNow() > deadline); };
    co_await Until(isOverOrHangs);
    const bool hangs = !isOver();
    if (session && !session->IsShutdown()) {
        const Task<> shutdown = session->Shutdown();
        co_await shutdown;
    }
    if (hangs)
        throw std::runtime_error(Format(
            "The match hasn't ended after {0} minutes. Perhaps the bots can't reach the goal of this map",
            MaxBotMatchMinutes));
    if (isSinglePlayer && result.HasSceneFailed)
        throw std::runtime_error("The match can't begin: its level can't be loaded");
    if (result.Ranking.empty()) throw SessionEnded("The session has ended before the match was over");
    co_return result.Ranking;
}

// Gives the local player this skin, the hero that belongs to it, and this hero level. If `skin` is null, the
// player keeps the hero and the skin of the account. If `heroLevel` is 0, the player keeps the level of the
// account.
void SetLocalHero(const CharacterSkinData* skin, int heroLevel) {
    Participant* local = PlayerManager::Local();
    if (auto* player = dynamic_cast<Player*>(local); player && skin)
        player->RPC_LobbyHeroUpdate(skin->HeroId, skin->ID);
    if (local && heroLevel != 0) local->HeroLevel = heroLevel;  // works only on the authority
}

}  // namespace

Task<std::vector<InactivePlayer>> PlayMatch(MatchChoice choice) {
    if (!choice.Join.empty()) return PlayMatch(choice, SessionMode::Client, ConnectTo(choice.Join));
    if (choice.ListeningTransport) return PlayMatch(choice, SessionMode::Host, choice.ListeningTransport());
    if (choice.HostPort == 0) return PlayMatch(choice, SessionMode::Single, /*transport=*/nullptr);
    auto transport = EnetTransport::Listen(uint16_t(choice.HostPort));
    const std::string address = AddressOnNetwork();
    ConsoleLog(Format(
        "Others join with: ./play --join {0}:{1}", address.empty() ? "localhost" : address, choice.HostPort));
    return PlayMatch(choice, choice.IsServer ? SessionMode::Server : SessionMode::Host, std::move(transport));
}

Task<std::vector<InactivePlayer>> PlayMatch(
    MatchChoice choice, SessionMode mode, std::unique_ptr<Transport> transport) {
    const CharacterSkinData* skin = choice.Hero.empty() ? nullptr : &FindSkin(choice.Hero);
    const NetworkRoomInfo room = choice.Room ? *choice.Room : RoomForMap(choice.Map);
    if (choice.Seed) RulesRandom() = Random(*choice.Seed);
    *BotController::Autoplay = choice.Autoplay;

    const Task<> signIn = Account->TrySignIn();
    co_await signIn;
    const bool canOthersJoin = transport && mode != SessionMode::Client;
    const Task<bool> entry = GameLauncher::Instance().OnEnterRoom(room, mode, std::move(transport));
    const bool hasEntered = co_await entry;
    if (!hasEntered) throw std::runtime_error(GameLauncher::Instance().JoinError());

    const Ref<NetworkRunner> session = NetworkRunner::Current();
    SetLocalHero(skin, choice.HeroLevel);
    const std::vector<AccountProfile>* invited = GameServer->Players();  // null unless on a game server
    const bool isMatchedRace = !GameManager::Room().MatchmakeId.Empty();
    if (mode != SessionMode::Single && !isMatchedRace) Gathering::OpenWaitingRoom();
    if (canOthersJoin) {
        GameServer->Update(DedicatedServerLifecycle::Active);
        const Task<> arrival = invited ? WaitForInvited(session, *invited)
                                       : (*Gathering::Instance)->WaitForPlayers(choice.ExpectedPlayers);
        co_await arrival;
    }
    co_await choice.Start;
    if (!HasEnded(session) && session->IsServer()) StartMatch(choice, room.MatchType);
    const auto result = WaitForResult(session, mode, choice.Autoplay);
    co_return co_await result;
}

}  // namespace Orvanta
