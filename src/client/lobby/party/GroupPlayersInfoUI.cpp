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
    _modalLayer.Clicked().Add([] { UIManager::Instance().OpenUI<GroupRunnerPartyUI>(); });
}

void GroupPlayersInfoUI::OnEnabled() {
    StartListening();
    Refresh();
}

// Hides the other members' runners, because other screens show only the player's own.
void GroupPlayersInfoUI::OnDisabled() {
    StopListening();
    if (SocialPlatformsHolder* places = SocialPlatformsHolder::Instance()) places->Show({});
}

// The first entry of `members` is always the player's own, which is empty until the backend lists the player
// as a member.
void GroupPlayersInfoUI::Refresh() {
    const GroupSessionInfo* party = GroupSessionManager::Instance().GroupInfo();
    SocialPlatformsHolder* places = SocialPlatformsHolder::Instance();
    std::vector<GroupParticipantInfo> participants, members(1);
    if (party) participants = party->GetParticipants();
    for (const GroupParticipantInfo& participant : participants) {
        if (participant.UserId == AuthManager::Instance().User())
            members.front() = participant;
        else
            members.push_back(participant);
    }
    for (size_t i = 0; i < _socialPlayersInfoList.size(); ++i) {
        const bool isMember = i < members.size() && !members[i].UserId.empty();
        _socialPlayersInfoList[i]->Self().SetActive(isMember);
        if (isMember) _socialPlayersInfoList[i]->SetPlayerInfo(members[i], *party);
    }
    _otherMemberCount = members.size() - 1;
    if (places) places->Show(std::span(members).last(_otherMemberCount));
    _modalLayer.SetActive(party && places && _otherMemberCount < places->Count());
}

// Places the names above the runners. This happens at the end of the frame, when the cameras have moved.
void GroupPlayersInfoUI::OnEvent(const FrameEndedEvent&) {
    constexpr Vector3 overHead{0, 2};
    const SocialPlatformsHolder* places = SocialPlatformsHolder::Instance();
    const GalleryController* gallery = GalleryController::Instance();
    if (!places || !gallery) return;
    const auto screenPointAbove = [&](size_t member) {
        const Vector3 feet = member == 0 ? gallery->RunnerPosition() : places->GetSocialPlatform(member - 1);
        return MainCamera().ToScreen(feet + overHead).xy();
    };
    // A name can be as wide as the distance between two neighbours, which is about the same for all.
    constexpr float gap = 16;
    const float maximumWidth = std::abs(screenPointAbove(0).x - screenPointAbove(1).x) - gap;
    for (size_t i = 0; i < std::min(_socialPlayersInfoList.size(), places->Count() + 1); ++i) {
        const Widget info = _socialPlayersInfoList[i]->Self();
        info.SetSetting("maximumWidth", maximumWidth);
        info.SetScreenPoint(screenPointAbove(i));
    }
    if (_otherMemberCount < places->Count())
        _modalLayer.SetScreenPoint(screenPointAbove(_otherMemberCount + 1));
}

}  // namespace Orvanta
