#include "rules/people/Presence.h"

#include "calls/Session.h"
#include "rules/people/Parties.h"
#include "rules/people/PartyEvents.h"
#include "server/StreamHandler.h"

namespace Orvanta::Backend {
namespace {

// Clients regularly report what their player does, and get notifications on the same stream.
void SessionStream(
    Account& account, const Frontend::SessionRequest& ping, std::vector<Frontend::SessionResponse>&) {
    constexpr size_t maxDeviceId = 64;
    if (!Frontend::ClientNotificationType_IsValid(ping.type()) || ping.deviceid().size() > maxDeviceId)
        throw Refusal(
            grpc::StatusCode::INVALID_ARGUMENT, "unknown presence type, or a device id longer than 64 bytes");
    const bool isNew = ActiveDeviceOf(account.Id()).empty();
    SetPresence(account, ping.type(), ping.deviceid());
    const std::string& party = account.State.currentgroupid();
    if (isNew && !party.empty() && !IsPlaying(account.Id()))
        SendToParty(account, MemberEvent(account, party, account.Id()));
    RemoveAbsentMembers(account);
}
void EndSession(Account& account) {
    EndPresence(account);
}
const StreamHandler sessionStream(Calls::Session::SessionStream, SessionStream, nullptr, EndSession);

}  // namespace
}  // namespace Orvanta::Backend
