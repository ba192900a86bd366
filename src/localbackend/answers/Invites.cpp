/*
 * Answers both lists of invitations with success and no entries: the functions leave the response
 * as it is, and the Answer constants tie them to their calls.
 */
#include "calls/Friend.h"
#include "calls/Group.h"
#include "server/Answer.h"

namespace Orvanta::Backend {
namespace {

// Nobody can invite yet.
void ListInvites(Account&, const Frontend::ListInvitesRequest&, Frontend::ListInvitesResponse&) {}
const Answer listInvites(Calls::Group::ListInvites, ListInvites);

void ListFriendInvites(
    Account&, const Frontend::ListFriendInvitesRequest&, Frontend::ListFriendInvitesResponse&) {}
const Answer listFriendInvites(Calls::Friend::ListFriendInvites, ListFriendInvites);

}  // namespace
}  // namespace Orvanta::Backend
