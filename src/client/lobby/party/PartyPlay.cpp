#include "lobby/party/PartyPlay.h"

#include <nlohmann/json.hpp>

#include "core/GameInstance.h"
#include "core/Log.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/PopupOnError.h"
#include "lobby/matchmaking/MatchMakingUI.h"
#include "match/launch/GameLauncher.h"
#include "network/transport/EnetTransport.h"
#include "online/GroupSessionManager.h"
#include "presentation/UIManager.h"
#include "presentation/popups/AnnouncementUI.h"
#include "presentation/popups/CommonLoadingUI.h"
#include "race/PlayAlone.h"
#include "race/PlayRace.h"

namespace Orvanta::PartyPlay {

namespace {

GroupSessionManager& Party() {
    return GroupSessionManager::Instance();
}

// While they all still stand in the lobby, the host's game already listens for the others. So nobody else can take its port, and
// nobody finds it closed who is faster than the host.
const PerGame<std::unique_ptr<EnetTransport>> line;

const StandingListener<GroupLobbyEvent> listen([](const GroupLobbyEvent&) {
    const GroupSessionInfo* party = Party().GroupInfo();
    if (!party || !party->IsHost() || party->MapId.empty())
        line->reset();
    else if (!*line && !party->IsPlaying(party->HostUid))
        *line = EnetTransport::Listen(0);
});

// Done when the player is back in the lobby.
Task<> PlayHosted(MatchChoice choice) {
    const std::string name = Party().GroupInfo()->GroupName;
    const auto chosen = Party().GetMapDataAsync();
    const Commons::MapEntry& map = co_await chosen;
    KeepAsLatest(map);  // the result shows its records
    choice.Room = RoomInfoFor(MatchType::HostJoin, map);
    choice.Room->RoomName = name;  // only members know it
    Screens->Open("LoadingUI", {{"scene", "Level"}});
    const Task<> race = PlayRace(choice);
    co_await race;
}

Task<> Attempt(Task<> race) {
    try {
        co_await race;
        co_return;
    } catch (const std::exception&) {
        LogCurrentException("The party races without this player");
    }
    Party().StopPlaying();
    Screens->Announce(GameLauncher::Instance().JoinError(), {}, true);
}

const PerGame<Task<>> latest;

// Whoever presses twice doesn't begin again.
bool IsOnTheWay() {
    return !latest->Done() || UIManager::Instance().IsOpenedUI<MatchMakingUI>();
}

// The host too begins when the backend says so: whatever the host asks for then, it knows of the party.
const StandingListener<GroupPlayEvent> play([](const GroupPlayEvent& call) {
    if (IsOnTheWay()) return;
    const GroupSessionInfo& party = *Party().GroupInfo();
    if (!party.IsHost() && IsRaceOn()) return;  // the player has just chosen another one; they begin alone
    // Or notices and questions would lie over the race, mostly that the last one is over. The host may have read that this one
    // can't begin, as the call took long.
    AnnouncementUI::ClearQueue();
    UIManager::Instance().CloseAllUI();
    if (!party.IsHost()) Party().SendGroupRequest(Frontend::GROUP_NOTIFICATION_PLAYING);
    if (call.Address.empty()) {
        UIManager::Instance().OpenUI<MatchMakingUI>();
        return;
    }
    MatchChoice race;
    if (party.IsHost()) {
        race.ListeningTransport = [] { return std::move(*line); };
        race.ExpectedPlayers = int(party.GetParticipants().size());
    } else {
        race.Join = call.Address;
    }
    *latest = Attempt(PlayHosted(race));
});

}  // namespace

// On a map that the host has chosen, nobody races alone but against the clock.
static Task<> TellAll() {
    const CommonLoadingUI::Shown waiting;
    const Task<> members = Party().WaitForMembers();
    co_await members;
    if (!Party().GroupInfo()) co_return;  // left meanwhile
    Frontend::GroupStreamObject news;
    if (!Party().GroupInfo()->MapId.empty()) {
        const auto map = Party().GetMapDataAsync();
        const bool isAgainstClock = GetModeType((co_await map).mapmode()) == ModeType::TimeAttack;
        const GroupSessionInfo* party = Party().GroupInfo();
        if (!party || !*line) co_return;  // left meanwhile
        if (party->GetParticipants().size() < 2 && !isAgainstClock)
            co_return Screens->Announce(LocalizationManager::Get("social_ui_error_player_count"));
        news.set_roomcode(std::to_string((*line)->Port()));
    }
    const Task<> told = Party().CallToPlay(news);
    co_await told;
}

void Start() {
    const GroupSessionInfo* party = Party().GroupInfo();
    static const PerGame<Task<bool>> call;
    if (!party || !party->IsHost() || !call->Done() || IsOnTheWay()) return;
    if (!party->IsAllReady())
        return Screens->Announce(LocalizationManager::Get(LocalizationKey::ERROR_MSG_NOT_ALL_READY));
    *call = Utils::PopupOnErrorAsync(
        TellAll(), LocalizationManager::Get(LocalizationKey::ERROR_MSG_FAILED_TO_START_GROUP_PLAY));
}

}  // namespace Orvanta::PartyPlay
