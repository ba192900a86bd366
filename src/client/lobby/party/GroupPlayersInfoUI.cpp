#include "lobby/party/GroupPlayersInfoUI.h"

#include <algorithm>
#include <cmath>

#include "account/AuthManager.h"
#include "lobby/friends/GroupRunnerPartyUI.h"
#include "lobby/gallery/GalleryController.h"
#include "lobby/party/SocialPlatformsHolder.h"
#include "presentation/UIManager.h"
#include "view/CameraRig.h"

namespace Orvanta {

REGISTER_COMPONENT(GroupPlayersInfoUI)

void GroupPlayersInfoUI::OnCreated() {
    InviteButton().Clicked().Add([] { UIManager::Instance().OpenUI<GroupRunnerPartyUI>(); });
}

void GroupPlayersInfoUI::OnEnabled() {
    StartListening();
    Refresh();
}

// Hides the other members' runners, because other screens show only the player's own.
void GroupPlayersInfoUI::OnDisabled() {
    StopListening();
    if (SocialPlatformsHolder* platforms = SocialPlatformsHolder::Instance()) platforms->Show({});
}

// Returns the party's members. The first entry is always the player's own. This entry is empty without a
// party, and until the backend lists the player as a member.
static std::vector<GroupParticipantInfo> MembersWithPlayerFirst(const GroupSessionInfo* party) {
    std::vector<GroupParticipantInfo> members(1);
    if (!party) return members;
    for (const GroupParticipantInfo& participant : party->GetParticipants()) {
        if (participant.UserId == AuthManager::Instance().User())
            members.front() = participant;
        else
            members.push_back(participant);
    }
    return members;
}

void GroupPlayersInfoUI::Refresh() {
    const GroupSessionInfo* party = GroupSessionManager::Instance().GroupInfo();
    const std::vector<GroupParticipantInfo> members = MembersWithPlayerFirst(party);
    for (size_t i = 0; i < _socialPlayersInfoList.size(); ++i) {
        // The player's own entry can be empty, for example if there is no party.
        const bool isMember = i < members.size() && !members[i].UserId.empty();
        _socialPlayersInfoList[i]->Self().SetActive(isMember);
        if (isMember) _socialPlayersInfoList[i]->SetPlayerInfo(members[i], *party);
    }
    const auto otherMembers = std::span(members).subspan(1);
    _otherMemberCount = otherMembers.size();
    // The other members' runners stand on platforms beside the player's runner.
    SocialPlatformsHolder* platforms = SocialPlatformsHolder::Instance();
    if (platforms) platforms->Show(otherMembers);
    const bool hasFreePlatform = platforms && _otherMemberCount < platforms->Count();
    InviteButton().SetActive(party && hasFreePlatform);
}

// Returns the point on the screen above a member's runner. Member 0 is the player, who doesn't stand on a
// platform of the SocialPlatformsHolder.
static Vector2 ScreenPointAbove(
    size_t memberIndex, const GalleryController& gallery, const SocialPlatformsHolder& platforms) {
    constexpr Vector3 fromFeetToName{0, 2};
    const Vector3 feet =
        memberIndex == 0 ? gallery.RunnerPosition() : platforms.GetSocialPlatform(memberIndex - 1);
    return MainCamera().ToScreen(feet + fromFeetToName).xy();
}

// Places the names above the runners, and the button for invitations above the next free platform. This
// happens at the end of the frame, when the cameras have moved.
void GroupPlayersInfoUI::OnEvent(const FrameEndedEvent&) {
    const SocialPlatformsHolder* platforms = SocialPlatformsHolder::Instance();
    const GalleryController* gallery = GalleryController::Instance();
    if (!platforms || !gallery) return;
    const auto pointAboveMember = [&](size_t memberIndex) {
        return ScreenPointAbove(memberIndex, *gallery, *platforms);
    };
    // The runners stand at about equal distances. So no name may be wider than the distance between the first
    // two runners.
    constexpr float gapBetweenNames = 16;
    const float runnerDistance = std::abs(pointAboveMember(0).x - pointAboveMember(1).x);
    const float maximumWidth = runnerDistance - gapBetweenNames;
    const size_t maxMembers = platforms->Count() + 1;  // the player's own runner needs no platform
    for (size_t i = 0; i < std::min(_socialPlayersInfoList.size(), maxMembers); ++i) {
        const Widget info = _socialPlayersInfoList[i]->Self();
        info.SetSetting("maximumWidth", maximumWidth);
        info.SetScreenPoint(pointAboveMember(i));
    }
    const size_t nextMemberIndex = _otherMemberCount + 1;  // member 0 is the player
    if (nextMemberIndex < maxMembers) InviteButton().SetScreenPoint(pointAboveMember(nextMemberIndex));
}

}  // namespace Orvanta
