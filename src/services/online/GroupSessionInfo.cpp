/*
 * Keeps one entry per user id and answers questions about the party from these entries. Status
 * messages add or overwrite whole entries, while the start of a race only sets a flag in an
 * existing one. The list is emptied whenever the stream connects, so the answers must also hold
 * before the members arrive.
 */
#include "online/GroupSessionInfo.h"

#include <algorithm>

#include "account/AuthManager.h"
#include "foundations/Numbers.h"
#include "match/launch/GameLauncher.h"

namespace Orvanta {

bool GroupSessionInfo::IsHost() const {
    // HostUid is empty until the backend names a host, and must not match an empty user id.
    return !HostUid.empty() && HostUid == AuthManager::Instance().User();
}

bool GroupSessionInfo::IsFull() const {
    return _participants.size() >= size_t(GameLauncher::MaxPlayers);
}

bool GroupSessionInfo::IsAllReady() const {
    return std::ranges::none_of(_participants, &GroupParticipantInfo::IsPlaying);
}

bool GroupSessionInfo::IsWaitingForMembers() const {
    // Without this check, WaitForDisconnectedMembers would stop waiting before the first member
    // has arrived.
    return _participants.empty() ||
           std::ranges::any_of(_participants, &GroupParticipantInfo::IsAwaitedByHost);
}

bool GroupSessionInfo::Knows(const std::string& userId) const {
    return std::ranges::count(_participants, userId, &GroupParticipantInfo::UserId) > 0;
}

bool GroupSessionInfo::IsPlaying(const std::string& userId) const {
    const auto member = std::ranges::find(_participants, userId, &GroupParticipantInfo::UserId);
    return member != _participants.end() && member->IsPlaying;
}

void GroupSessionInfo::UpdateParticipant(const Frontend::GroupStreamObject& message) {
    const bool isPlaying = message.memberstatus() == Frontend::GROUP_MEMBER_STATUS_PLAYING;
    const bool isReady = message.memberstatus() == Frontend::GROUP_MEMBER_STATUS_READY;
    // PLAYING sets both flags, READY clears both, and another status only sets IsAwaitedByHost.
    const GroupParticipantInfo member{.UserId = message.uid(),
        .RunnerTag = message.runnertag(),
        .HeroId = ParseNumber<int32_t>(message.hero().heroid()).value_or(0),
        .SkinId = ParseNumber<int32_t>(message.hero().selectedskinid()).value_or(0),
        .IsPlaying = isPlaying,
        .IsAwaitedByHost = !isReady};  // also true while the member is playing
    const auto previousEntry = std::ranges::find(_participants, member.UserId, &GroupParticipantInfo::UserId);
    // Overwriting in place keeps the members in joining order.
    if (previousEntry == _participants.end())
        _participants.push_back(member);
    else
        *previousEntry = member;
}

// Leaves IsAwaitedByHost unchanged, so a member who was ready isn't awaited until a later status
// message.
void GroupSessionInfo::SetPlaying(const std::string& userId) {
    for (GroupParticipantInfo& member : _participants)
        if (member.UserId == userId) member.IsPlaying = true;
}

void GroupSessionInfo::RemoveParticipant(const std::string& userId) {
    std::erase_if(_participants, [&](const GroupParticipantInfo& member) { return member.UserId == userId; });
}

}  // namespace Orvanta
