#include "online/GroupSessionInfo.h"

#include <algorithm>

#include "account/AuthManager.h"
#include "foundations/Numbers.h"
#include "match/launch/GameLauncher.h"

namespace Orvanta {

bool GroupSessionInfo::IsHost() const {
    return !HostUid.empty() && HostUid == AuthManager::Instance().User();
}

bool GroupSessionInfo::IsFull() const {
    return _participants.size() >= size_t(GameLauncher::MostPlayers);
}

bool GroupSessionInfo::IsAllReady() const {
    return std::ranges::none_of(_participants, &GroupParticipantInfo::IsPlaying);
}

bool GroupSessionInfo::AreAllHere() const {
    return !_participants.empty() && std::ranges::all_of(_participants, &GroupParticipantInfo::IsHere);
}

bool GroupSessionInfo::Knows(const std::string& userId) const {
    return std::ranges::count(_participants, userId, &GroupParticipantInfo::UserId) > 0;
}

bool GroupSessionInfo::IsPlaying(const std::string& userId) const {
    const auto known = std::ranges::find(_participants, userId, &GroupParticipantInfo::UserId);
    return known != _participants.end() && known->IsPlaying;
}

void GroupSessionInfo::UpdateParticipant(const Frontend::GroupStreamObject& news) {
    const GroupParticipantInfo now{.UserId = news.uid(),
        .RunnerTag = news.runnertag(),
        .HeroId = ParseNumber<int32_t>(news.hero().heroid()).value_or(0),
        .SkinId = ParseNumber<int32_t>(news.hero().selectedskinid()).value_or(0),
        .IsPlaying = news.memberstatus() == Frontend::GROUP_MEMBER_STATUS_PLAYING,
        .IsHere = news.memberstatus() == Frontend::GROUP_MEMBER_STATUS_READY};
    const auto known = std::ranges::find(_participants, now.UserId, &GroupParticipantInfo::UserId);
    if (known == _participants.end())
        _participants.push_back(now);
    else
        *known = now;
}

void GroupSessionInfo::SetPlaying(const std::string& userId) {
    for (GroupParticipantInfo& each : _participants)
        if (each.UserId == userId) each.IsPlaying = true;
}

void GroupSessionInfo::RemoveParticipant(const std::string& userId) {
    std::erase_if(_participants, [&](const GroupParticipantInfo& each) { return each.UserId == userId; });
}

}  // namespace Orvanta
