#include "rules/people/Presence.h"

#include "calls/Session.h"
#include "rules/people/Parties.h"
#include "rules/people/PartyEvents.h"
#include "server/StreamHandler.h"

namespace Orvanta::Backend {
namespace {

// Handles a ping, with which each client regularly reports what its player is doing. The backend also sends
// its notifications to the client on this stream.
void SessionStream(
    Account& account, const Frontend::SessionRequest& ping, std::vector<Frontend::SessionResponse>&) {
    constexpr size_t maxDeviceId = 64;
    if (!Frontend::ClientNotificationType_IsValid(ping.type()) || ping.deviceid().size() > maxDeviceId)
        throw Refusal(
            grpc::StatusCode::INVALID_ARGUMENT, "unknown presence type, or a device id longer than 64 bytes");
    const bool wasDeviceUnknown = ActiveDeviceOf(account.Id()).empty();
    SetPresence(account, ping.type(), ping.deviceid());
    const std::string& partyId = account.State.currentgroupid();
    // A party member is ready for a race only if the backend knows the member's device. If this ping has made
    // the device known, the party gets the member's new status. Members who are playing keep their status.
    if (wasDeviceUnknown && !partyId.empty() && !IsPlaying(account.Id()))
        SendToParty(account, MemberEvent(account, partyId, account.Id()));
    CheckAbsentMembers(account);
}
void EndSession(Account& account) {
    EndPresence(account);
}
constexpr std::nullptr_t noPoll = nullptr;
const StreamHandler sessionStream(Calls::Session::SessionStream, SessionStream, noPoll, EndSession);

}  // namespace
}  // namespace Orvanta::Backend
