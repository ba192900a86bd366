/*
 * Checks that a change in the friend list isn't lost when the sync that should fetch it fails.
 */
#include <atomic>

#include "account/ClientWithTestBackend.h"
#include "calls/Friend.h"
#include "online/GroupRunnerManager.h"

namespace Orvanta {
namespace {

class FriendList : public ClientWithTestBackend {};

// The backend has notified the client about a new friend.
TEST_F(FriendList, IsFetchedByTheNextRefreshIfASyncFails) {
    std::atomic<bool> hasFriend = false, isSyncFailing = false;
    backend.On(Calls::Sync::Sync, [&](auto&, auto&, auto& response) {
        if (isSyncFailing) return grpc::Status(grpc::StatusCode::FAILED_PRECONDITION, "no");
        *response.mutable_userstate() = KimWithGold(100);
        if (hasFriend) response.mutable_userstate()->mutable_userdata()->add_friendrunnertags("Lee#1");
        return grpc::Status(grpc::Status::OK);
    });
    backend.On(Calls::Friend::ListOnlineStatuses,
        [](auto&, auto&, auto&) { return grpc::Status(grpc::Status::OK); });
    SignIn();
    GroupRunnerManager& friends = GroupRunnerManager::Instance();
    // The friend appears and the sync breaks together, so the failed call can't have delivered the
    // new tag.
    hasFriend = isSyncFailing = true;
    EXPECT_EQ(CodeOf(friends.AsyncRunnerData()), StatusCode::FailedPrecondition);
    isSyncFailing = false;
    // Only the statuses are requested here, and their response is empty. The friend can therefore
    // only come from a sync that this call repeats because the last one failed.
    ResultOf(friends.AsyncStatuses());
    EXPECT_EQ(friends.GetRunnerData().size(), 1u);
}

}  // namespace
}  // namespace Orvanta
