#include "rules/people/PartyEvents.h"

#include <map>

#include "core/GameInstance.h"
#include "rules/Collection.h"
#include "rules/Players.h"
#include "rules/people/Parties.h"
#include "rules/people/Presence.h"
#include "store/Database.h"
#include "store/OpenStreams.h"

namespace Orvanta::Backend {

// The device on which each player races, by player id. Kept in memory only, so after a restart of the
// backend, no player counts as racing.
static PerGameInstance<std::map<std::string, std::string>> racingDevices;

Frontend::GroupStreamObject MakePartyEvent(
    const std::string& partyId, Frontend::GroupNotificationType type, const std::string& memberId) {
    Frontend::GroupStreamObject event;
    event.set_groupid(partyId);
    event.set_type(type);
    event.set_uid(memberId);
    return event;
}

Frontend::GroupStreamObject HostEvent(const Account& account, const std::string& partyId) {
    const std::string hostId = MembersOf(account, partyId).front();
    auto event = MakePartyEvent(partyId, Frontend::GROUP_NOTIFICATION_HOST_CHANGE, hostId);
    event.set_hostuid(hostId);
    return event;
}

Frontend::GroupStreamObject MapEvent(const Account& account, const std::string& partyId) {
    auto event = MakePartyEvent(partyId, Frontend::GROUP_NOTIFICATION_MAP_CHANGE, account.Id());
    event.set_mapid(account.Store.Run("SELECT map FROM party WHERE id = ?", partyId).Text(0));
    return event;
}

// Returns whether the host can start a race without waiting for this member. That is so if the member can
// join at once, and also if the member is in another race and won't join at all.
static bool IsReady(const Account& account, const std::string& memberId) {
    const bool isInOtherRace = StatusOf(account, memberId).status() == Frontend::PING_IN_GAME;
    const bool isConnected = OpenStreams::OfBackend->Has(memberId, Calls::Group::GroupStream);
    // The race starts on the member's active device, which the backend knows only after a ping on the session
    // stream. After a restart of the backend, a client may open the party's stream before it sends that ping.
    const bool isDeviceKnown = !ActiveDeviceOf(memberId).empty();
    return isInOtherRace || (isConnected && isDeviceKnown);
}

Frontend::GroupStreamObject MemberEvent(
    const Account& account, const std::string& partyId, const std::string& memberId) {
    Commons::UserState state = StateOf(account, memberId);
    auto event = MakePartyEvent(partyId, Frontend::GROUP_NOTIFICATION_JOIN, memberId);
    event.set_runnertag(state.userdata().runnertag());
    if (const auto* runner = FindRunner(state, state.selectedheroid())) *event.mutable_hero() = *runner;
    if (IsPlaying(memberId))
        event.set_memberstatus(Frontend::GROUP_MEMBER_STATUS_PLAYING);
    else if (IsReady(account, memberId))
        event.set_memberstatus(Frontend::GROUP_MEMBER_STATUS_READY);
    return event;
}

void SendPartyEvent(const std::string& playerId, const Frontend::GroupStreamObject& event) {
    OpenStreams::OfBackend->Send(playerId, Calls::Group::GroupStream, event);
}

void SendToParty(const Account& account, const Frontend::GroupStreamObject& event) {
    for (const std::string& memberId : MembersOf(account, event.groupid())) SendPartyEvent(memberId, event);
}

void SendRaceStart(const Account& host, const Frontend::GroupStreamObject& raceStart) {
    // Each member races on one device. The member's other devices stay in the lobby. They only get the host's
    // new status, "playing". The status of the other members changes later, when they enter the race.
    const auto hostStatus = MemberEvent(host, raceStart.groupid(), host.Id());
    OpenStreams& streams = *OpenStreams::OfBackend;
    for (const std::string& memberId : MembersOf(host, raceStart.groupid())) {
        const std::string racingDevice = memberId == host.Id() ? host.Device : ActiveDeviceOf(memberId);
        if (racingDevice.empty()) {  // not known, so the race starts on all devices of the member
            SendPartyEvent(memberId, raceStart);
            continue;
        }
        const auto isRacing = [&](const std::string& device) { return device == racingDevice; };
        const auto staysInLobby = [&](const std::string& device) { return !isRacing(device); };
        streams.SendToDevices(isRacing, memberId, Calls::Group::GroupStream, raceStart);
        streams.SendToDevices(staysInLobby, memberId, Calls::Group::GroupStream, hostStatus);
    }
}

bool IsPlaying(const std::string& playerId) {
    return racingDevices->contains(playerId);
}

void MarkAsPlaying(const Account& account) {
    (*racingDevices)[account.Id()] = account.Device;
}

void MarkAsNotPlaying(const std::string& playerId) {
    racingDevices->erase(playerId);
}

bool HasDroppedOutOfRace(const Account& account, const std::string& playerId) {
    const auto device = racingDevices->find(playerId);
    return device != racingDevices->end() && HasLeftDevice(account, playerId, device->second);
}

bool IsPlayingOnOtherDevice(const Account& account) {
    const auto device = racingDevices->find(account.Id());
    return device != racingDevices->end() && device->second != account.Device &&
           !HasDroppedOutOfRace(account, account.Id());
}

}  // namespace Orvanta::Backend
