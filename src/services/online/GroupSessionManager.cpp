#include "online/GroupSessionManager.h"

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "events/EventBus.h"
#include "foundations/Utils.h"

namespace Orvanta {

static const StandingListener<SignOutNotice> leave(
    [](const SignOutNotice&) { GroupSessionManager::Instance().CloseGroup(); });

bool GroupSessionManager::IsEnteredGroup() {
    return !UserDataManager::Instance().UserData.CurrentGroupId.empty();
}

Task<> GroupSessionManager::CreateGroup() {
    if (!IsEnteredGroup()) {
        const Task<> founded = Found();
        co_await founded;
    }
    OpenGroup();
}

// Its id is also what others type in to join.
Task<> GroupSessionManager::Found() {
    Frontend::CreateGroupRequest request;
    request.set_roomid(Utils::GenerateUniqueHashKey(5));
    const auto asked = FrontendServiceClient::Instance().Call(Calls::Group::CreateGroup, request);
    try {
        co_await asked;
        UserDataManager::Instance().UserData.CurrentGroupId = request.roomid();
        FrontendServiceClient::Instance().TrySync();  // for the screens
        co_return;
    } catch (const RpcError& error) {
        if (error.Code != StatusCode::AlreadyExists) throw;
    }
    // He has been in one all along, and only this device didn't know.
    const Task<> sync = FrontendServiceClient::Instance().Sync();
    co_await sync;
    if (!IsEnteredGroup()) throw RpcError(StatusCode::AlreadyExists, "another party has this id");
}

Task<> GroupSessionManager::LeaveGroup() {
    CloseGroup();
    const auto asked = FrontendServiceClient::Instance().Call(Calls::Group::LeaveGroup);
    co_await asked;
    const Task<> account = FrontendServiceClient::Instance().TrySync();
    co_await account;
}

Task<> GroupSessionManager::InviteGroup(std::string runnerTag) {
    const Task<> founded = CreateGroup();
    co_await founded;
    Frontend::InviteRequest request;
    request.set_roomid(UserDataManager::Instance().UserData.CurrentGroupId);
    request.set_runnertag(runnerTag);
    const auto asked = FrontendServiceClient::Instance().Call(Calls::Group::Invite, request);
    co_await asked;
}

// The backend lets him leave the party that he was in.
Task<> GroupSessionManager::RespondInviteGroup(std::string groupName, bool isAccept) {
    Frontend::RespondInviteRequest request;
    request.set_roomid(groupName);
    request.set_accept(isAccept);
    const auto asked = FrontendServiceClient::Instance().Call(Calls::Group::RespondInvite, request);
    co_await asked;
    if (!isAccept) co_return;
    CloseGroup();
    UserDataManager::Instance().UserData.CurrentGroupId = groupName;
    OpenGroup();
    const Task<> account = FrontendServiceClient::Instance().TrySync();
    co_await account;
}

void GroupSessionManager::OpenGroup() {
    if (!_stream)
        _stream = std::make_unique<GroupStream>([](const auto&) {}, Frontend::GROUP_NOTIFICATION_JOIN);
}

Task<> GroupSessionManager::SendGroupRequest(
    Frontend::GroupNotificationType type, Frontend::GroupStreamObject request) {
    const auto isOpen = [this] { return _stream && _stream->IsOpen(); };
    const Task<> soon = Within(10, Until(isOpen));
    co_await soon;
    const Task<> sent = _stream->SendGroupRequest(type, std::move(request));
    co_await sent;
}

}  // namespace Orvanta
