/*
 * Makes the messages that party members get on their group lines, sends them, and remembers who
 * races on which device. The messages start from NewsOf and go out through Tell, TellParty or
 * CallToRace. BeginPlaying and EndPlaying change the memory of races, and the other methods only
 * read it, so a race that is lost stays there until EndPlaying is called.
 */
#include "rules/people/PartyNews.h"

#include <map>

#include "core/Peer.h"
#include "rules/Collection.h"
#include "rules/Players.h"
#include "rules/people/Parties.h"
#include "rules/people/Presence.h"
#include "store/Database.h"
#include "store/OpenLines.h"

namespace Orvanta::Backend {

// Kept in memory: after a restart nobody can wait for a race that is long over.
static const PerPeer<std::map<std::string, std::string>> playing;  // players, and on which device

Frontend::GroupStreamObject NewsOf(
    const std::string& party, Frontend::GroupNotificationType type, const std::string& about) {
    Frontend::GroupStreamObject news;
    news.set_groupid(party);
    news.set_type(type);
    news.set_uid(about);
    return news;
}

Frontend::GroupStreamObject HostOf(const Account& account, const std::string& party) {
    // The party must have a member, since front() of an empty list is undefined. The first is the
    // one who has been in it longest.
    const std::string host = MembersOf(account, party).front();
    auto news = NewsOf(party, Frontend::GROUP_NOTIFICATION_HOST_CHANGE, host);
    news.set_hostuid(host);
    return news;
}

Frontend::GroupStreamObject MapOf(const Account& account, const std::string& party) {
    // The map is read from the table, so a new choice must be stored before this is called. The
    // news is about the account's player, not about the host as such.
    auto news = NewsOf(party, Frontend::GROUP_NOTIFICATION_MAP_CHANGE, account.Id());
    news.set_mapid(account.Store.Run("SELECT map FROM party WHERE id = ?", party).Text(0));
    return news;
}

// To race with the others, or they have something else to do. After a restart all lines come back one by one.
static bool CanBeCalled(const Account& account, const std::string& player) {
    // An open group line alone isn't enough: some device must also be known by its presence, or
    // there is none to choose for the race.
    const bool hears = OpenLines::OfBackend->Has(player, Calls::Group::GroupStream);
    const bool racesElsewhere = StatusOf(account, player).status() == Frontend::PING_IN_GAME;
    return (hears && !DeviceOf(player).empty()) || racesElsewhere;
}

Frontend::GroupStreamObject MemberOf(
    const Account& account, const std::string& party, const std::string& player) {
    Commons::UserState state = StateOf(account, player);
    auto member = NewsOf(party, Frontend::GROUP_NOTIFICATION_JOIN, player);
    member.set_runnertag(state.userdata().runnertag());
    if (const auto* runner = FindRunner(state, state.selectedheroid())) *member.mutable_hero() = *runner;
    // Asked first, because a player in this race may also have the status of being in a game,
    // which would make them ready below. If neither holds, the status keeps its default.
    if (IsPlaying(player))
        member.set_memberstatus(Frontend::GROUP_MEMBER_STATUS_PLAYING);
    else if (CanBeCalled(account, player))
        member.set_memberstatus(Frontend::GROUP_MEMBER_STATUS_READY);
    return member;
}

void Tell(const std::string& player, const Frontend::GroupStreamObject& news) {
    OpenLines::OfBackend->Tell(player, Calls::Group::GroupStream, news);
}

void TellParty(const Account& account, const Frontend::GroupStreamObject& news) {
    for (const std::string& member : MembersOf(account, news.groupid())) Tell(member, news);
}

void CallToRace(const Account& account, const Frontend::GroupStreamObject& news) {
    // Shows the host as playing only if BeginPlaying was called for them before.
    const auto host = MemberOf(account, news.groupid(), account.Id());
    for (const std::string& member : MembersOf(account, news.groupid())) {
        // The host races on the device that makes this call, the others on the one that DeviceOf
        // ranks first. If that is a member's PC, the PC gets the call and their phone gets the
        // host's news.
        const std::string device = member == account.Id() ? account.Device : DeviceOf(member);
        // With no known device each one counts as used, so all lines get the call and none gets
        // the host's news.
        const auto isUsed = [&](const std::string& each) { return device.empty() || each == device; };
        const auto isOther = [&](const std::string& each) { return !isUsed(each); };
        OpenLines::OfBackend->TellWhere(isUsed, member, Calls::Group::GroupStream, news);
        OpenLines::OfBackend->TellWhere(isOther, member, Calls::Group::GroupStream, host);
    }
}

bool IsPlaying(const std::string& player) {
    return playing->contains(player);
}

// A second start replaces the device of the first, so a player has one race at a time.
void BeginPlaying(const Account& account) {
    (*playing)[account.Id()] = account.Device;
}

void EndPlaying(const std::string& player) {
    playing->erase(player);
}

bool HasLostRace(const Account& account, const std::string& player) {
    const auto race = playing->find(player);
    // Who has no race can't lose one. A line that was just cut doesn't count as lost yet, as
    // HasLeftDevice waits for it to come back.
    return race != playing->end() && HasLeftDevice(account, player, race->second);
}

bool IsPlayingElsewhere(const Account& account) {
    const auto race = playing->find(account.Id());
    // A race on this very device doesn't count, nor one whose device is gone, so that a lost race
    // doesn't block the player.
    return race != playing->end() && race->second != account.Device && !HasLostRace(account, account.Id());
}

}  // namespace Orvanta::Backend
