#include "online/GroupSessionManager.h"

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "data/localization/LocalizationManager.h"
#include "events/EventBus.h"
#include "foundations/Utils.h"
#include "interfaces/Screens.h"
#include "scenes/GameSceneManager.h"

namespace Orvanta {

static const StandingListener<SignOutEvent> leave(
    [](const SignOutEvent&) { GroupSessionManager::Instance().Forget(); });

// The player may have left or changed the party in another window of the game, or been removed during a race.
static const StandingListener<UserDataSyncEvent> follow(
    [](const UserDataSyncEvent&) { GroupSessionManager::Instance().FollowAccount(); });

void GroupSessionManager::FollowAccount() {
    const std::string& party = UserDataManager::Instance().UserData.CurrentGroupId;
    if (_party && party.empty()) return CheckMembership();
    if (_party && _party->GroupName != party) {
        Forget();
        if (_joining.Done())
            Screens->Announce(LocalizationManager::Get(LocalizationKey::ERROR_MSG_INVALID_JOIN_GROUP));
    }
    const bool isThere = GameSceneManager::CurrentSceneType() == SceneType::LOBBY;
    if (!isThere || !_leaving.Done()) return;
    if (party.empty() && !std::exchange(_lastParty, "").empty())
        Screens->Announce(LocalizationManager::Get(LocalizationKey::DIALOG_KICKED_OUT_FROM_GROUP));
    OpenGroup();
}

// Asks the backend whether the player is still in the party, because the account data may be from before the
// player joined. If not, the backend sends GROUP_NOTIFICATION_LEAVE.
void GroupSessionManager::CheckMembership() {
    Frontend::GroupStreamObject request;
    request.set_groupid(_party->GroupName);
    if (_stream->IsOpen()) _stream->SendGroupRequest(Frontend::GROUP_NOTIFICATION_SYNC, request);
}

bool GroupSessionManager::IsEnteredGroup() {
    return !UserDataManager::Instance().UserData.CurrentGroupId.empty();
}

Task<> GroupSessionManager::CreateGroup() {
    if (!IsEnteredGroup()) {
        const Task<> created = CreateNew();
        co_await created;
    }
    OpenGroup();
}

// The id is also the code with which others join.
Task<> GroupSessionManager::CreateNew() {
    Frontend::CreateGroupRequest request;
    request.set_roomid(Utils::GenerateUniqueHashKey(5));
    const auto call = FrontendServiceClient::Instance().Call(Calls::Group::CreateGroup, request);
    try {
        co_await call;
        UserDataManager::Instance().UserData.CurrentGroupId = request.roomid();
        FrontendServiceClient::Instance().TrySync();  // updates the screens
        co_return;
    } catch (const RpcError& error) {
        if (error.Code != StatusCode::AlreadyExists) throw;
    }
    // The player is in a party already, and this device's account data was outdated.
    const Task<> sync = FrontendServiceClient::Instance().Sync();
    co_await sync;
    if (!IsEnteredGroup()) throw RpcError(StatusCode::AlreadyExists, "another party has this id");
}

Task<> GroupSessionManager::JoinGroup(std::string roomCode) {
    return _joining = Join(std::move(roomCode));
}

Task<> GroupSessionManager::Join(std::string roomCode) {
    Frontend::JoinGroupRequest request;
    request.set_roomcode(roomCode);
    const auto call = FrontendServiceClient::Instance().Call(Calls::Group::JoinGroup, request);
    co_await call;
    const Task<> entry = Enter(roomCode);
    co_await entry;
}

Task<> GroupSessionManager::LeaveGroup() {
    Forget();
    return _leaving = Leave();
}

Task<> GroupSessionManager::Leave() {
    const auto call = FrontendServiceClient::Instance().Call(Calls::Group::LeaveGroup);
    co_await call;
    UserDataManager::Instance().UserData.CurrentGroupId.clear();
    const Task<> account = FrontendServiceClient::Instance().TrySync();
    co_await account;
}

Task<> GroupSessionManager::InviteGroup(std::string runnerTag) {
    const Task<> created = CreateGroup();
    co_await created;
    Frontend::InviteRequest request;
    request.set_roomid(UserDataManager::Instance().UserData.CurrentGroupId);
    request.set_runnertag(runnerTag);
    const auto call = FrontendServiceClient::Instance().Call(Calls::Group::Invite, request);
    co_await call;
}

Task<> GroupSessionManager::RespondInviteGroup(std::string groupName, bool isAccept) {
    return _joining = Accept(std::move(groupName), isAccept);
}

Task<> GroupSessionManager::Accept(std::string groupName, bool isAccept) {
    Frontend::RespondInviteRequest request;
    request.set_roomid(groupName);
    request.set_accept(isAccept);
    const auto call = FrontendServiceClient::Instance().Call(Calls::Group::RespondInvite, request);
    co_await call;
    if (!isAccept) co_return;
    const Task<> entry = Enter(groupName);
    co_await entry;
}

// The backend has already removed the player from the previous party.
Task<> GroupSessionManager::Enter(std::string groupName) {
    UserDataManager::Instance().UserData.CurrentGroupId = groupName;
    if (_party && _party->GroupName != groupName) CloseGroup();
    OpenGroup();
    const Task<> account = FrontendServiceClient::Instance().TrySync();
    co_await account;
}

Task<Commons::MapEntry> GroupSessionManager::GetMapDataAsync() {
    const std::string map = _party ? _party->MapId : "";
    if (_mapData.creatorid() + "-" + _mapData.mapname() == map) co_return _mapData;
    Frontend::GetMapRequest request;
    request.set_creatorid(map.substr(0, map.find('-')));
    request.set_mapname(map.substr(map.find('-') + 1));
    const auto call = FrontendServiceClient::Instance().Call(Calls::Map::GetMap, request);
    _mapData = (co_await call).map();
    co_return _mapData;
}

void GroupSessionManager::OpenGroup() {
    const std::string& name = UserDataManager::Instance().UserData.CurrentGroupId;
    if (name.empty() || (_party && _party->GroupName == name)) return;
    _party.emplace().GroupName = _lastParty = name;
    _isCalled = false;
    Frontend::GroupStreamObject arrival;
    arrival.set_type(Frontend::GROUP_NOTIFICATION_JOIN);
    arrival.set_groupid(name);  // lets the backend notice that the player isn't in it any more
    // The list of members is cleared before each connection, because the backend then sends all members
    // again.
    _stream = std::make_unique<GroupStream>([this](const auto& message) { HandleMessage(message); }, arrival,
        [this] { _party->ForgetParticipants(); }, [] { Post(GroupLobbyEvent{}); });
    Post(GroupLobbyEvent{});
}

void GroupSessionManager::CloseGroup() {
    if (!_party) return;
    _stream.reset();
    _party.reset();
    Post(GroupLobbyEvent{});
}

void GroupSessionManager::Forget() {
    CloseGroup();
    _lastParty.clear();
}

// ----------------------------------------------------------------------------------------- received messages

void GroupSessionManager::HandleMessage(const Frontend::GroupStreamObject& message) {
    if (!_party || message.groupid() != _party->GroupName) return;
    switch (message.type()) {
        case Frontend::GROUP_NOTIFICATION_JOIN:
        case Frontend::GROUP_NOTIFICATION_HERO:
            _party->UpdateParticipant(message);
            // The player is in the lobby, so the last race is over, unless the stream was interrupted on the
            // way to the next.
            if (message.uid() == AuthManager::Instance().User() && _party->IsPlaying(message.uid()) &&
                !_isCalled)
                StopPlaying();
            break;
        case Frontend::GROUP_NOTIFICATION_LEAVE:
            return HandleLeaving(message.uid());
        case Frontend::GROUP_NOTIFICATION_PLAYING:
            return HandlePlaying(message);
        case Frontend::GROUP_NOTIFICATION_HOST_CHANGE:
            _party->HostUid = message.hostuid();
            break;
        case Frontend::GROUP_NOTIFICATION_MAP_CHANGE:
            _party->MapId = message.mapid();
            _mapData.Clear();  // the map may have been edited since it was cached
            break;
        default:
            return;
    }
    Post(GroupLobbyEvent{});
}

void GroupSessionManager::HandlePlaying(const Frontend::GroupStreamObject& message) {
    _party->SetPlaying(message.uid());
    Post(GroupLobbyEvent{});
    if (message.uid() != _party->HostUid) return;
    _isCalled = true;
    Post(GroupPlayEvent{message.roomcode()});
}

void GroupSessionManager::HandleLeaving(const std::string& userId) {
    if (userId != AuthManager::Instance().User()) {
        _party->RemoveParticipant(userId);
        return Post(GroupLobbyEvent{});
    }
    Forget();
    UserDataManager::Instance().UserData.CurrentGroupId.clear();
    AnnounceRemoval();
}

// Announces that the player was removed, or has joined another party in another window of the game.
Task<> GroupSessionManager::AnnounceRemoval() {
    const Task<> account = FrontendServiceClient::Instance().TrySync();
    co_await account;
    Screens->Announce(
        LocalizationManager::Get(IsEnteredGroup() ? LocalizationKey::ERROR_MSG_INVALID_JOIN_GROUP
                                                  : LocalizationKey::DIALOG_KICKED_OUT_FROM_GROUP));
}

// --------------------------------------------------------------------------------------------- sent messages

void GroupSessionManager::StopPlaying() {
    _isCalled = false;
    if (_party) SendGroupRequest(Frontend::GROUP_NOTIFICATION_FINISHED_PLAYING);
}

Task<> GroupSessionManager::WaitForMembers() {
    constexpr double timeout = 6;  // seconds
    const auto areHere = [this] { return !_party || (_stream->IsOpen() && _party->AreAllHere()); };
    const Task<> all = Until(areHere);
    const Task<> limit = UnscaledDelay(timeout);
    co_await FirstOf(all, limit);
}

// Retries once: a write to a broken connection succeeds until the loss is detected.
Task<> GroupSessionManager::CallToPlay(Frontend::GroupStreamObject race) {
    constexpr double timeout = 4;  // seconds, twice
    const auto isConfirmed = [this] { return !_party || _party->IsPlaying(_party->HostUid); };
    for (int attempt = 0; attempt < 2; ++attempt) {
        const Task<> sent = SendGroupRequest(Frontend::GROUP_NOTIFICATION_PLAYING, race);
        co_await sent;
        const Task<> confirmed = Until(isConfirmed), limit = UnscaledDelay(timeout);
        if (co_await FirstOf(confirmed, limit) == 0) co_return;
    }
    throw RpcError(StatusCode::Unavailable, "the backend hasn't confirmed the start of the race");
}

Task<> GroupSessionManager::SendGroupRequest(
    Frontend::GroupNotificationType type, Frontend::GroupStreamObject request) {
    const auto isOpen = [this] { return _stream && _stream->IsOpen(); };
    const Task<> soon = Within(10, Until(isOpen));
    co_await soon;
    request.set_groupid(UserDataManager::Instance().UserData.CurrentGroupId);
    const Task<> sent = _stream->SendGroupRequest(type, std::move(request));
    co_await sent;
}

}  // namespace Orvanta
