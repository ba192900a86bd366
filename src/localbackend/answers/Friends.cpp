#include "calls/Friend.h"
#include "server/Alone.h"

// Who plays on this machine has no friends here: there is nobody else to find, to invite or to hear from.

namespace Orvanta::Backend {
namespace {

const Answer friendInvite(Calls::Friend::FriendInvite, NobodyIsThere);
const Answer respondFriendInvite(Calls::Friend::RespondFriendInvite, NobodyIsThere);
const Answer removeFriend(Calls::Friend::RemoveFriend, NobodyIsThere);
const Answer listFriendInvites(Calls::Friend::ListFriendInvites, NothingIsThere);
const Answer searchRunner(Calls::Friend::SearchRunner, NothingIsThere);

// The client finds the runners by their places.
void ListOnlineStatuses(Account&, const Frontend::ListOnlineStatusesRequest& request,
    Frontend::ListOnlineStatusesResponse& response) {
    for (const std::string& tag : request.runnertags()) response.add_statuses()->set_runnertag(tag);
}
const Answer listOnlineStatuses(Calls::Friend::ListOnlineStatuses, ListOnlineStatuses);

}  // namespace
}  // namespace Orvanta::Backend
