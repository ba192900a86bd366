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

// The players who are racing. Kept in memory only, so that nobody counts as racing after a restart of the
// backend.
static const PerGame<std::map<std::string, std::string>> playing;  // the device, by player

Frontend::GroupStreamObject MakePartyEvent(
    const std::string& party, Frontend::GroupNotificationType type, const std::string& about) {
    Frontend::GroupStreamObject event;
    event.set_groupid(party);
    event.set_type(type);
    event.set_uid(about);
    return event;
}

Frontend::GroupStreamObject HostEvent(const Account& account, const std::string& party) {
    const std::string host = MembersOf(account, party).front();
    auto event = MakePartyEvent(party, Frontend::GROUP_NOTIFICATION_HOST_CHANGE, host);
    event.set_hostuid(host);
    return event;
}

Frontend::GroupStreamObject MapEvent(const Account& account, const std::string& party) {
    auto event = MakePartyEvent(party, Frontend::GROUP_NOTIFICATION_MAP_CHANGE, account.Id());
    event.set_mapid(account.Store.Run("SELECT map FROM party WHERE id = ?", party).Text(0));
    return event;
}

// Returns whether the host can start without waiting for the player, who is connected or in another race.
// A connected player's device must be known too: after a restart of the backend, clients reopen the party's
// stream and the session stream one by one.
static bool IsReady(const Account& account, const std::string& player) {
    const bool isConnected = OpenStreams::OfBackend->Has(player, Calls::Group::GroupStream);
    const bool racesElsewhere = StatusOf(account, player).status() == Frontend::PING_IN_GAME;
    return (isConnected && !ActiveDeviceOf(player).empty()) || racesElsewhere;
}

Frontend::GroupStreamObject MemberEvent(
    const Account& account, const std::string& party, const std::string& player) {
    Commons::UserState state = StateOf(account, player);
    auto member = MakePartyEvent(party, Frontend::GROUP_NOTIFICATION_JOIN, player);
    member.set_runnertag(state.userdata().runnertag());
    if (const auto* runner = FindRunner(state, state.selectedheroid())) *member.mutable_hero() = *runner;
    if (IsPlaying(player))
        member.set_memberstatus(Frontend::GROUP_MEMBER_STATUS_PLAYING);
    else if (IsReady(account, player))
        member.set_memberstatus(Frontend::GROUP_MEMBER_STATUS_READY);
    return member;
}

void SendPartyEvent(const std::string& player, const Frontend::GroupStreamObject& event) {
    OpenStreams::OfBackend->Send(player, Calls::Group::GroupStream, event);
}

void SendToParty(const Account& account, const Frontend::GroupStreamObject& event) {
    for (const std::string& member : MembersOf(account, event.groupid())) SendPartyEvent(member, event);
}

void SendRaceStart(const Account& account, const Frontend::GroupStreamObject& event) {
    const auto host = MemberEvent(account, event.groupid(), account.Id());
    for (const std::string& member : MembersOf(account, event.groupid())) {
        const std::string device = member == account.Id() ? account.Device : ActiveDeviceOf(member);
        const auto isUsed = [&](const std::string& each) { return device.empty() || each == device; };
        const auto isOther = [&](const std::string& each) { return !isUsed(each); };
        OpenStreams::OfBackend->SendToDevices(isUsed, member, Calls::Group::GroupStream, event);
        OpenStreams::OfBackend->SendToDevices(isOther, member, Calls::Group::GroupStream, host);
    }
}

bool IsPlaying(const std::string& player) {
    return playing->contains(player);
}

void BeginPlaying(const Account& account) {
    (*playing)[account.Id()] = account.Device;
}

void EndPlaying(const std::string& player) {
    playing->erase(player);
}

bool HasDroppedOut(const Account& account, const std::string& player) {
    const auto race = playing->find(player);
    return race != playing->end() && HasLeftDevice(account, player, race->second);
}

bool IsPlayingOnOtherDevice(const Account& account) {
    const auto race = playing->find(account.Id());
    return race != playing->end() && race->second != account.Device && !HasDroppedOut(account, account.Id());
}

}  // namespace Orvanta::Backend
