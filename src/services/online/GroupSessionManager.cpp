#include "online/GroupSessionManager.h"

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "data/localization/LocalizationManager.h"
#include "events/EventBus.h"
#include "foundations/Utils.h"
#include "interfaces/Screens.h"
#include "scenes/GameSceneManager.h"

namespace Orvanta {

static const PermanentListener<SignOutEvent> forgetParty(
    [](const SignOutEvent&) { GroupSessionManager::Instance().Forget(); });

static const PermanentListener<UserDataSyncEvent> switchParty(
    [](const UserDataSyncEvent&) { GroupSessionManager::Instance().SwitchToPartyOfAccount(); });

// Called when the account has been fetched. It may name another party than before, or none: the player may
// have left or changed the party in another window of the game, or been removed from it.
void GroupSessionManager::SwitchToPartyOfAccount() {
    const std::string& accountPartyId = UserDataManager::Instance().UserData.CurrentGroupId;
    if (accountPartyId.empty()) return HandleAccountWithoutParty();
    const bool isConnectedToOldParty = _party && !IsOpen(accountPartyId);
    if (isConnectedToOldParty) DisconnectFromOldParty();
    if (ShouldBeConnected()) OpenGroup();
}

void GroupSessionManager::HandleAccountWithoutParty() {
    if (_party) return CheckMembership();
    // LeaveGroup clears _lastPartyId. If it is still set, the player was removed from the party, or has left
    // it in another window or on another device.
    const bool hasLostMembership = !_lastPartyId.empty();
    if (hasLostMembership && ShouldBeConnected()) AnnounceLostMembership();
}

// Returns whether this game should be connected to the player's party, if there is one.
bool GroupSessionManager::ShouldBeConnected() const {
    const bool isInLobby = GameSceneManager::CurrentSceneType() == SceneType::LOBBY;
    const bool isLeaving = !_leaving.Done();  // the account may still name the party that the player leaves
    return isInLobby && !isLeaving;
}

// Called when the player is in another party now. If the player has joined it in another window of the game
// or on another device, a message says "You are in another party now."
void GroupSessionManager::DisconnectFromOldParty() {
    Forget();
    const bool isJoiningHere = !_joining.Done();
    if (!isJoiningHere)
        Screens->Announce(LocalizationManager::Get(LocalizationKey::ERROR_MSG_INVALID_JOIN_GROUP));
}

// Called if the player's membership has ended while this game wasn't connected to the party, for example
// during a race. The message says "You are no longer in the party."
void GroupSessionManager::AnnounceLostMembership() {
    _lastPartyId.clear();
    Screens->Announce(LocalizationManager::Get(LocalizationKey::DIALOG_KICKED_OUT_FROM_GROUP));
}

// Called when the account names no party. The player may still be a member of the open party, because the
// account may be older than the membership. So this function asks the backend, which sends
// GROUP_NOTIFICATION_LEAVE if the player isn't a member.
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
        const Task<> creation = CreateNewGroup();
        co_await creation;
    }
    OpenGroup();
}

Task<> GroupSessionManager::CreateNewGroup() {
    constexpr int idLength = 5;  // short, because players enter the id to join the party
    const std::string partyId = Utils::GenerateUniqueHashKey(idLength);
    Frontend::CreateGroupRequest request;
    request.set_roomid(partyId);
    const auto call = FrontendServiceClient::Instance().Call(Calls::Group::CreateGroup, request);
    bool isCreated = true;
    try {
        co_await call;
    } catch (const RpcError& error) {
        if (error.Code != StatusCode::AlreadyExists) throw;
        isCreated = false;
    }
    if (isCreated) {
        UserDataManager::Instance().UserData.CurrentGroupId = partyId;
        FrontendServiceClient::Instance().TrySync();  // also updates the screens
        co_return;
    }
    // The backend has created no party, because the player is already in one that this device doesn't know
    // yet, or because another party has this id. To find out which of the two is the reason, the account is
    // fetched.
    const Task<> sync = FrontendServiceClient::Instance().Sync();
    co_await sync;
    const bool isAlreadyInParty = IsEnteredGroup();
    if (!isAlreadyInParty) throw RpcError(StatusCode::AlreadyExists, "another party has this id");
}

Task<> GroupSessionManager::JoinGroup(std::string roomCode) {
    _joining = CallJoinGroup(std::move(roomCode));
    return _joining;
}

Task<> GroupSessionManager::CallJoinGroup(std::string roomCode) {
    Frontend::JoinGroupRequest request;
    request.set_roomcode(roomCode);
    const auto call = FrontendServiceClient::Instance().Call(Calls::Group::JoinGroup, request);
    co_await call;
    const Task<> entry = EnterGroup(roomCode);
    co_await entry;
}

Task<> GroupSessionManager::LeaveGroup() {
    Forget();
    _leaving = CallLeaveGroup();
    return _leaving;
}

Task<> GroupSessionManager::CallLeaveGroup() {
    const auto call = FrontendServiceClient::Instance().Call(Calls::Group::LeaveGroup);
    co_await call;
    UserDataManager::Instance().UserData.CurrentGroupId.clear();
    const Task<> account = FrontendServiceClient::Instance().TrySync();
    co_await account;
}

Task<> GroupSessionManager::InviteGroup(std::string runnerTag) {
    const Task<> creation = CreateGroup();
    co_await creation;
    Frontend::InviteRequest request;
    request.set_roomid(UserDataManager::Instance().UserData.CurrentGroupId);
    request.set_runnertag(runnerTag);
    const auto call = FrontendServiceClient::Instance().Call(Calls::Group::Invite, request);
    co_await call;
}

Task<> GroupSessionManager::RespondInviteGroup(std::string groupName, bool isAccept) {
    _joining = CallRespondInvite(std::move(groupName), isAccept);
    return _joining;
}

Task<> GroupSessionManager::CallRespondInvite(std::string partyId, bool isAccept) {
    Frontend::RespondInviteRequest request;
    request.set_roomid(partyId);
    request.set_accept(isAccept);
    const auto call = FrontendServiceClient::Instance().Call(Calls::Group::RespondInvite, request);
    co_await call;
    if (!isAccept) co_return;
    const Task<> entry = EnterGroup(partyId);
    co_await entry;
}

// Opens the party that the player has just joined. The backend has already removed the player from the
// previous party.
Task<> GroupSessionManager::EnterGroup(std::string partyId) {
    UserDataManager::Instance().UserData.CurrentGroupId = partyId;
    if (!IsOpen(partyId)) CloseGroup();
    OpenGroup();
    const Task<> account = FrontendServiceClient::Instance().TrySync();
    co_await account;
}

Task<Commons::MapEntry> GroupSessionManager::GetMapDataAsync() {
    const bool isMapChosen = _party && !_party->MapId.empty();
    if (!isMapChosen) co_return Commons::MapEntry();
    const std::string mapId = _party->MapId;  // "Orvanta-Harbour"
    const std::string cachedMapId = _mapData.creatorid() + "-" + _mapData.mapname();
    if (cachedMapId == mapId) co_return _mapData;
    const size_t separator = mapId.find('-');
    Frontend::GetMapRequest request;
    request.set_creatorid(mapId.substr(0, separator));
    request.set_mapname(mapId.substr(separator + 1));
    const auto call = FrontendServiceClient::Instance().Call(Calls::Map::GetMap, request);
    _mapData = (co_await call).map();
    co_return _mapData;
}

bool GroupSessionManager::IsOpen(const std::string& partyId) const {
    return _party && _party->GroupName == partyId;  // a party's name is its id
}

void GroupSessionManager::OpenGroup() {
    const std::string& partyId = UserDataManager::Instance().UserData.CurrentGroupId;
    if (partyId.empty() || IsOpen(partyId)) return;
    _party.emplace();
    _party->GroupName = partyId;
    _lastPartyId = partyId;
    _isRaceStarting = false;
    // This message is sent first whenever the stream has connected. If the player isn't in this party any
    // more, the backend responds with GROUP_NOTIFICATION_LEAVE.
    Frontend::GroupStreamObject greeting;
    greeting.set_type(Frontend::GROUP_NOTIFICATION_JOIN);
    greeting.set_groupid(partyId);
    GroupStream::Callbacks callbacks;
    callbacks.OnMessage = [this](const Frontend::GroupStreamObject& message) { HandleMessage(message); };
    // Whenever the stream has connected, the backend sends all members. So the previous list is cleared.
    callbacks.OnConnected = [this] { _party->ForgetParticipants(); };
    callbacks.OnBroken = [] { Post(GroupLobbyEvent{}); };
    _stream = std::make_unique<GroupStream>(greeting, std::move(callbacks));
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
    _lastPartyId.clear();
}

// ----------------------------------------------------------------------------------------- received messages

void GroupSessionManager::HandleMessage(const Frontend::GroupStreamObject& message) {
    if (!IsOpen(message.groupid())) return;
    switch (message.type()) {
        case Frontend::GROUP_NOTIFICATION_JOIN:
        case Frontend::GROUP_NOTIFICATION_HERO:
            HandleMember(message);
            break;
        case Frontend::GROUP_NOTIFICATION_LEAVE:
            return HandleLeaving(message.uid());  // posts the GroupLobbyEvent itself
        case Frontend::GROUP_NOTIFICATION_PLAYING:
            return HandlePlaying(message);  // posts the GroupLobbyEvent itself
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

void GroupSessionManager::HandleMember(const Frontend::GroupStreamObject& message) {
    _party->UpdateParticipant(message);
    // The game is only connected to the party while the player is in the lobby. So if the message says that
    // this player is still in a race, the game reports the return. The backend ignores the report if the
    // player is in a race on another device.
    const bool isOwnStatus = message.uid() == AuthManager::Instance().User();
    if (isOwnStatus && _party->IsPlaying(message.uid()) && !_isRaceStarting) NotifyPartyOfReturn();
}

void GroupSessionManager::HandlePlaying(const Frontend::GroupStreamObject& message) {
    _party->SetPlaying(message.uid());
    Post(GroupLobbyEvent{});
    const bool isHost = message.uid() == _party->HostUid;
    if (!isHost) return;
    _isRaceStarting = true;
    Post(GroupPlayEvent{.Address = message.roomcode()});
}

void GroupSessionManager::HandleLeaving(const std::string& userId) {
    const bool isOtherMember = userId != AuthManager::Instance().User();
    if (isOtherMember) {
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

void GroupSessionManager::NotifyPartyOfReturn() {
    _isRaceStarting = false;
    if (_party) SendGroupRequest(Frontend::GROUP_NOTIFICATION_FINISHED_PLAYING);
}

Task<> GroupSessionManager::WaitForDisconnectedMembers() {
    constexpr double timeout = 6;  // seconds
    const auto areMembersReady = [this] {
        return !_party || (_stream->IsOpen() && !_party->IsWaitingForMembers());
    };
    const Task<> membersReady = Until(areMembersReady);
    const Task<> timeLimit = UnscaledDelay(timeout);
    co_await FirstOf(membersReady, timeLimit);
}

// Sends the start of the race to the backend, and waits for the confirmation. If there is none, sends the
// message a second time. The first one may have been lost, because a write to a broken connection succeeds
// until the loss is detected.
Task<> GroupSessionManager::StartRace(Frontend::GroupStreamObject startMessage) {
    constexpr double timeout = 4;  // seconds per attempt
    constexpr int maxAttempts = 2;
    // The backend confirms the start by sending the message back, which marks the host as playing. If the
    // party has been closed meanwhile, there is nothing more to wait for.
    const auto isConfirmed = [this] { return !_party || _party->IsPlaying(_party->HostUid); };
    for (int attempt = 0; attempt < maxAttempts; ++attempt) {
        const Task<> sent = SendGroupRequest(Frontend::GROUP_NOTIFICATION_PLAYING, startMessage);
        co_await sent;
        const Task<> confirmation = Until(isConfirmed);
        const Task<> timeLimit = UnscaledDelay(timeout);
        constexpr size_t confirmationIndex = 0;
        const size_t firstDone = co_await FirstOf(confirmation, timeLimit);
        if (firstDone == confirmationIndex) co_return;
    }
    throw RpcError(StatusCode::Unavailable, "the backend hasn't confirmed the start of the race");
}

Task<> GroupSessionManager::SendGroupRequest(
    Frontend::GroupNotificationType type, Frontend::GroupStreamObject request) {
    constexpr double timeout = 10;  // seconds
    const auto isOpen = [this] { return _stream && _stream->IsOpen(); };
    const Task<> connection = Within(timeout, Until(isOpen));
    co_await connection;
    request.set_groupid(UserDataManager::Instance().UserData.CurrentGroupId);
    const Task<> sent = _stream->SendGroupRequest(type, std::move(request));
    co_await sent;
}

}  // namespace Orvanta
