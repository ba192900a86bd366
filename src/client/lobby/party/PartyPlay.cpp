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

// The network port to which the party's members connect if the host's game runs the race. The host's game
// opens it while the party is still in the lobby, when the host has chosen a map. So members whose games
// start faster than the host's can connect at once, and no other program can take the port.
PerGameInstance<std::unique_ptr<EnetTransport>> listeningTransport;

void OpenOrClosePort() {
    const GroupSessionInfo* party = Party().GroupInfo();
    const bool willRunRace = party && party->IsHost() && !party->MapId.empty();
    if (!willRunRace) return listeningTransport->reset();
    const bool isStillRacing = party->IsPlaying(party->HostUid);
    constexpr uint16_t anyFreePort = 0;
    if (!*listeningTransport && !isStillRacing) *listeningTransport = EnetTransport::Listen(anyFreePort);
}
const PermanentListener<GroupLobbyEvent> updatePort([](const GroupLobbyEvent&) { OpenOrClosePort(); });

// Returns how this player's game takes part in the race: the host's game runs it, and the others join.
MatchChoice ChoiceForHostedRace(const GroupSessionInfo& party, const std::string& hostAddress) {
    MatchChoice choice;
    if (party.IsHost()) {
        choice.ListeningTransport = [] { return std::move(*listeningTransport); };
        choice.ExpectedPlayers = int(party.GetParticipants().size());
    } else {
        choice.Join = hostAddress;
    }
    return choice;
}

// Plays the race that the host's game runs. The task is done when the player is back in the lobby.
Task<> PlayRaceOnHost(MatchChoice choice) {
    const std::string partyName = Party().GroupInfo()->GroupName;  // the party may close during the call
    const auto mapCall = Party().GetMapDataAsync();
    const Commons::MapEntry& map = co_await mapCall;
    SetMapOfLatestRun(map);  // the result screen shows the map's records
    choice.Room = RoomInfoFor(MatchType::HostJoin, map);
    // The room's name works like a password: the host's game rejects players with another room name.
    choice.Room->RoomName = partyName;
    Screens->Open("LoadingUI", {{"scene", "Level"}});
    const Task<> race = PlayRace(choice);
    co_await race;
}

// Waits until the race is over. If the player can't join the race, a message says why.
Task<> AwaitRaceOrAnnounceJoinError(Task<> race) {
    try {
        co_await race;
        co_return;
    } catch (const std::exception&) {
        LogCurrentException("Can't join the party's race");
    }
    Party().NotifyPartyOfReturn();
    Screens->Announce(GameLauncher::Instance().JoinError(), {}, /*replacesOthers=*/true);
}

PerGameInstance<Task<>> currentRace;

// Returns true while the player takes part in a race that the host's game runs, or while MatchMakingUI
// searches for a race on a game server. Another press of Play then does nothing.
bool IsInHostedRaceOrSearching() {
    return !currentRace->Done() || UIManager::Instance().IsOpenedUI<MatchMakingUI>();
}

// Closes all messages and screens, because they would cover the race. For example, if the backend confirms
// the start of the race very late, the host's game has already announced that the race couldn't start.
void CloseMessagesAndScreens() {
    AnnouncementUI::ClearQueue();
    UIManager::Instance().CloseAllUI();
}

// Enters the race that the host has started. The host's own game also waits for this event before it enters
// the race, because the event confirms that the backend knows about the race.
void EnterPartyRace(const GroupPlayEvent& event) {
    // A race that a host's game runs, or a search for a race, always continues.
    if (IsInHostedRaceOrSearching()) return;
    const GroupSessionInfo& party = *Party().GroupInfo();  // not null, because an open party posts the event
    // A member who has just started another race, such as a solo run, stays there, and the party races
    // without this member. But the party can't race without its host, so the host's other race ends when the
    // party's race begins.
    const bool staysInOtherRace = IsRaceOn() && !party.IsHost();
    if (staysInOtherRace) return;
    CloseMessagesAndScreens();
    // The backend already knows that the host is playing, because the host has started the race.
    if (!party.IsHost()) Party().SendGroupRequest(Frontend::GROUP_NOTIFICATION_PLAYING);
    // The event only has an address if the host's game runs the race.
    const bool isOnGameServer = event.Address.empty();
    if (isOnGameServer) {
        UIManager::Instance().OpenUI<MatchMakingUI>();  // this screen finds the server and enters the race
        return;
    }
    const MatchChoice choice = ChoiceForHostedRace(party, event.Address);
    *currentRace = AwaitRaceOrAnnounceJoinError(PlayRaceOnHost(choice));
}
const PermanentListener<GroupPlayEvent> enterRace(&EnterPartyRace);

}  // namespace

// Returns whether the host can start a race on the chosen map. A host without other members can only start a
// race against the clock. If the map is for another kind of race, a message says that there aren't enough
// players.
static Task<bool> CanStartOnChosenMap() {
    const auto mapCall = Party().GetMapDataAsync();
    const Commons::MapEntry& map = co_await mapCall;
    // During the call, the player may have left the party or deselected the map, which closes the host's
    // port.
    const GroupSessionInfo* party = Party().GroupInfo();
    const bool isPortOpen = *listeningTransport != nullptr;
    if (!party || !isPortOpen) co_return false;
    const bool isAgainstClock = GetModeType(map.mapmode()) == ModeType::TimeAttack;
    const bool isAlone = party->GetParticipants().size() < 2;
    const bool canStart = isAgainstClock || !isAlone;
    if (!canStart) Screens->Announce(LocalizationManager::Get("social_ui_error_player_count"));
    co_return canStart;
}

// Starts the race for all members. If the host has chosen a map, the host's game runs the race. Otherwise,
// the backend finds a game server.
static Task<> StartForAll() {
    const CommonLoadingUI::Shown waiting;
    const Task<> reconnection = Party().WaitForDisconnectedMembers();
    co_await reconnection;
    if (!Party().GroupInfo()) co_return;  // the player has left the party meanwhile
    Frontend::GroupStreamObject startMessage;
    const bool isMapChosen = !Party().GroupInfo()->MapId.empty();
    if (isMapChosen) {
        const Task<bool> check = CanStartOnChosenMap();
        const bool canStart = co_await check;
        if (!canStart) co_return;
        // In this message, the room code is the port of the host's game. The backend adds the IP address, and
        // sends the members the whole address.
        const uint16_t port = (*listeningTransport)->Port();  // open, as CanStartOnChosenMap has checked
        startMessage.set_roomcode(std::to_string(port));
    }
    const Task<> start = Party().StartRace(startMessage);
    co_await start;
}

void Start() {
    static PerGameInstance<Task<bool>> call;
    if (!call->Done() || IsInHostedRaceOrSearching()) return;
    const GroupSessionInfo* party = Party().GroupInfo();
    if (!party || !party->IsHost()) return;
    if (!party->IsAllReady())
        return Screens->Announce(LocalizationManager::Get(LocalizationKey::ERROR_MSG_NOT_ALL_READY));
    *call = Utils::PopupOnErrorAsync(
        StartForAll(), LocalizationManager::Get(LocalizationKey::ERROR_MSG_FAILED_TO_START_GROUP_PLAY));
}

}  // namespace Orvanta::PartyPlay
