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

constexpr double PatienceOfServer = 10;   // seconds that a game server waits for the invited players
constexpr double LongestMatch = 15 * 60;  // seconds; a match of bots that takes longer has hung

std::unique_ptr<Transport> ConnectTo(const std::string& address) {
    const size_t colon = address.find(':');
    const char* end = address.data() + address.size();
    uint16_t port = 0;
    if (colon == address.npos || std::from_chars(address.data() + colon + 1, end, port).ptr != end ||
        port == 0)
        throw std::runtime_error(Format("'{0}' has no port; use something like localhost:7000", address));
    return EnetTransport::Connect(address.substr(0, colon), port);
}

// Stores the ranking when the match is over, because the session may end before the ranking is read.
struct Places final : Listeners<GamePhaseChangedEvent, InGameRaceResultSyncEvent, SceneFailedEvent> {
    std::vector<InactivePlayer> All;
    bool HaveNoLevel = false, AreShown = false;

    Places() { StartListening(); }
    void OnEvent(const GamePhaseChangedEvent& event) override {
        if (event.Phase == GamePhase::GameResult)
            All = PlayerManager::RankOrderedPlayers(GameModeManager::Instance().ModeType());
    }
    void OnEvent(const InGameRaceResultSyncEvent& event) override {
        AreShown = AreShown || event.EventType == InGameRaceResultSyncEvent::E::GameResultEnd;
    }
    void OnEvent(const SceneFailedEvent&) override { HaveNoLevel = true; }
};

// Returns the bots that the matchmaker has chosen for this match.
std::vector<AccountProfile> BotsOf(const std::vector<AccountProfile>& invited) {
    std::vector<AccountProfile> bots;
    for (const AccountProfile& one : invited)
        if (one.Uid.starts_with("bot-")) bots.push_back(one);
    return bots;
}

// Called on a game server. Waits for the invited players, for some seconds at most.
Task<> WaitForInvited(Ref<NetworkRunner> session, const std::vector<AccountProfile>& invited) {
    const double latest = Time().UnscaledNow() + PatienceOfServer;
    const size_t wanted = invited.size() - BotsOf(invited).size();
    const auto areHere = [session, latest, wanted] {
        const auto here = std::ranges::count_if(PlayerManager::ActivePlayers(), &Participant::IsKnown);
        return size_t(here) >= wanted || Time().UnscaledNow() > latest || HasEnded(session);
    };
    co_await Until(areHere);
    bool isAnybody = false;
    for (const Participant* one : PlayerManager::ActivePlayers()) {
        isAnybody = isAnybody || one->IsKnown();
        if (!one->IsKnown() && session) session->Disconnect(one->GetPlayerRef());  // it hasn't sent a profile
    }
    if (!isAnybody) throw std::runtime_error("Nobody has come to the match");
}

void SpawnInvitedBots(const std::vector<AccountProfile>& invited) {
    int seat = GameLauncher::MostPlayers;
    for (const AccountProfile& one : BotsOf(invited)) {
        do --seat;
        while (seat >= 0 && PlayerManager::Get(PlayerRef::FromId(seat)));
        if (seat < 0) return;
        BotData bot{.UserId = one.Uid,
            .PlayerRef = PlayerRef::FromId(seat),
            .PlayerName = one.Runner.PlayerName,
            .Mmr = one.Runner.Mmr,
            .Ranked = one.Runner.Ranked,
            .HeroId = one.Runner.HeroID,
            .SkinId = one.Runner.SkinID,
            .HeroLevel = one.Runner.HeroLevel,
            .MasteryLevel = one.Runner.MasteryLevel};
        bot.EquippedDeckItems = DeckOf(one);
        bot.EquippedDeckItems.resize(std::min(bot.EquippedDeckItems.size(), size_t(Participant::DeckSize)));
        GameLauncher::Instance().SpawnBot(bot);
    }
}

// Called on the authority. Fills the free seats with bots and loads the level on all peers.
void StartMatch(const MatchChoice& choice, MatchType type) {
    GameLauncher& launcher = GameLauncher::Instance();
    launcher.SendStandInsAway();
    if (const std::vector<AccountProfile>* invited = GameServer->Players()) SpawnInvitedBots(*invited);
    if (choice.FillsUp.value_or(type == MatchType::HostJoin))
        launcher.FillUpWithBots(choice.Bots ? &*choice.Bots : nullptr, choice.DifficultyAsNickname);
    (*GameManager::Instance)->StartGame();
}

// Waits until the match and its session have ended, and returns the ranking.
Task<std::vector<InactivePlayer>> UntilOver(Ref<NetworkRunner> session, SessionMode mode, bool isOfBots) {
    Places places;
    const double latest = Time().UnscaledNow() + LongestMatch;
    // A networked session ends by itself when all peers have the result.
    const auto isOver = [&] { return HasEnded(session) || (places.AreShown && mode == SessionMode::Single); };
    const auto isOverOrHangs = [&] { return isOver() || (isOfBots && Time().UnscaledNow() > latest); };
    co_await Until(isOverOrHangs);
    const bool hangs = !isOver();
    if (session && !session->IsShutdown()) {
        const Task<> end = session->Shutdown();
        co_await end;
    }
    if (hangs) throw std::runtime_error("The match hangs");
    if (mode == SessionMode::Single && places.HaveNoLevel) throw std::runtime_error("The match can't begin");
    if (places.All.empty()) throw SessionEnded("The session has ended before the match was over");
    co_return places.All;
}

}  // namespace

Task<std::vector<InactivePlayer>> PlayMatch(MatchChoice choice) {
    if (!choice.Join.empty()) return PlayMatch(choice, SessionMode::Client, ConnectTo(choice.Join));
    if (choice.Line) return PlayMatch(choice, SessionMode::Host, choice.Line());
    if (choice.HostPort == 0) return PlayMatch(choice, SessionMode::Single, nullptr);
    auto link = EnetTransport::Listen(uint16_t(choice.HostPort));
    const std::string address = AddressOnNetwork();
    ConsoleLog(Format(
        "Others join with: ./play --join {0}:{1}", address.empty() ? "localhost" : address, choice.HostPort));
    return PlayMatch(choice, choice.IsServer ? SessionMode::Server : SessionMode::Host, std::move(link));
}

Task<std::vector<InactivePlayer>> PlayMatch(
    MatchChoice choice, SessionMode mode, std::unique_ptr<Transport> link) {
    const CharacterSkinData* runner = choice.Hero.empty() ? nullptr : &RunnerNamed(choice.Hero);
    const NetworkRoomInfo room = choice.Room ? *choice.Room : AllowedMove(choice.Map);
    if (choice.Seed) RulesRandom() = Random(*choice.Seed);
    *BotController::Autoplay = choice.Autoplay;

    const Task<> account = Account->Ready();
    co_await account;
    const bool canOthersJoin = link && mode != SessionMode::Client;
    const Task<bool> entry = GameLauncher::Instance().OnEnterRoom(room, mode, std::move(link));
    const bool isIn = co_await entry;
    if (!isIn) throw std::runtime_error(GameLauncher::Instance().WhyNotIn());

    const Ref<NetworkRunner> session = NetworkRunner::Current();
    if (auto* player = dynamic_cast<Player*>(PlayerManager::Local()); player && runner)
        player->RPC_LobbyHeroUpdate(runner->HeroId, runner->ID);
    if (Participant* player = PlayerManager::Local(); player && choice.HeroLevel)
        player->HeroLevel = choice.HeroLevel;  // works only on the authority
    const std::vector<AccountProfile>* invited = GameServer->Players();
    if (mode != SessionMode::Single && GameManager::Room().MatchmakeId.Empty()) Gathering::RunAbout();
    if (canOthersJoin) {
        GameServer->Update(DedicatedServerLifecycle::Active);
        const Task<> people = invited ? WaitForInvited(session, *invited)
                                      : (*Gathering::Instance)->WaitForPeople(choice.People);
        co_await people;
    }
    co_await choice.Start;
    if (!HasEnded(session) && session->IsServer()) StartMatch(choice, room.MatchType);
    const auto match = UntilOver(session, mode, choice.Autoplay);
    co_return co_await match;
}

}  // namespace Orvanta
