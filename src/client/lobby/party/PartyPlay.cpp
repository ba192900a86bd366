#include "lobby/party/PartyPlay.h"

#include <nlohmann/json.hpp>

#include "core/Log.h"
#include "data/localization/LocalizationManager.h"
#include "foundations/Numbers.h"
#include "foundations/Utils.h"
#include "lobby/matchmaking/MatchMakingUI.h"
#include "match/launch/GameLauncher.h"
#include "network/transport/EnetTransport.h"
#include "online/GroupSessionManager.h"
#include "presentation/UIManager.h"
#include "race/PlayAlone.h"
#include "race/Races.h"

namespace Orvanta::PartyPlay {

namespace {

GroupSessionManager& Party() {
    return GroupSessionManager::Instance();
}

// Done when he is back in the lobby.
Task<> PlayHosted(MatchChoice choice) {
    const std::string name = Party().GroupInfo()->GroupName;
    const auto chosen = Party().GetMapDataAsync();
    choice.Room = RoomFor(MatchType::HostJoin, co_await chosen);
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
    Screens->Announce(GameLauncher::Instance().WhyNotIn(), {}, true);
}

// The host too begins when the backend has told him: whatever he asks for then, it knows of his party.
const StandingListener<GroupPlayEvent> play([](const GroupPlayEvent& call) {
    const GroupSessionInfo& party = *Party().GroupInfo();
    if (!party.IsHost()) Party().SendGroupRequest(Frontend::GROUP_NOTIFICATION_PLAYING);
    if (call.Address.empty()) {
        UIManager::Instance().OpenUI<MatchMakingUI>();
        return;
    }
    MatchChoice race;
    if (party.IsHost()) {
        race.HostPort = ParseNumber<int32_t>(call.Address.substr(call.Address.rfind(':') + 1)).value_or(0);
        race.People = int(party.GetParticipants().size());
    } else {
        race.Join = call.Address;
    }
    Attempt(PlayHosted(race));
});

}  // namespace

void Start() {
    const GroupSessionInfo* party = Party().GroupInfo();
    if (!party || !party->IsHost()) return;
    if (!party->IsAllReady())
        return Screens->Announce(LocalizationManager::Get(LocalizationKey::ERROR_MSG_NOT_ALL_READY));
    Frontend::GroupStreamObject news;
    if (!party->MapId.empty()) {
        if (party->GetParticipants().size() < 2)
            return Screens->Announce(LocalizationManager::Get("social_ui_error_player_count"));
        news.set_roomcode(std::to_string(EnetTransport::Listen(0)->Port()));
    }
    Utils::PopupOnErrorAsync(Party().SendGroupRequest(Frontend::GROUP_NOTIFICATION_PLAYING, news),
        LocalizationManager::Get(LocalizationKey::ERROR_MSG_FAILED_TO_START_GROUP_PLAY));
}

}  // namespace Orvanta::PartyPlay
