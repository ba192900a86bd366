#include "lobby/friends/GroupRunnerPartySlotUI.h"

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "foundations/Utils.h"
#include "hosted/Analytics.h"
#include "lobby/friends/GroupRunnerAlertUI.h"
#include "lobby/friends/RunnerActions.h"
#include "lobby/friends/RunnerPresence.h"
#include "online/GroupRunnerManager.h"

namespace Orvanta {

REGISTER_COMPONENT(GroupRunnerPartySlotUI)
REGISTER_COMPONENT(GroupRunnerPartyList)

void GroupRunnerPartySlotUI::OnCreated() {
    _groupSlotInvite.Clicked().Add(*this, &GroupRunnerPartySlotUI::OnClickGroupInvite);
}

void GroupRunnerPartySlotUI::ApplyData(const GroupRunnerData& runner) {
    if (runner.RunnerTag != _runnerData.RunnerTag) _announcedSeconds = 0;
    _runnerData = runner;
    _groupSlotName.SetName(runner.RunnerName());
    _groupSlotCode.SetName(runner.RunnerCode());
    _groupSlotStatus.Set(RunnerPresence::Label(runner));
    const bool isInOtherParty =
        runner.RunnerStatus == Frontend::PING_IN_GROUP && !RunnerPresence::IsSameGroup(runner);
    Self().SetSetting("available", runner.RunnerStatus != Frontend::PING_OFFLINE && !isInOtherParty);
    Text(_groupSlotInvite.Object()).Set(RunnerPresence::InviteLabel(runner));
    _groupSlotInvite.SetInteractable(RunnerPresence::CanBeInvited(runner));
}

void GroupRunnerPartySlotUI::OnClickGroupInvite() {
    Analytics::LogEvent("ov_group_runner_party_invite_friend");
    const int secondsLeft = int(GroupRunnerManager::Instance().SecondsToNextInvite(_runnerData.RunnerTag));
    if (secondsLeft == 0) {
        RunnerActions::InviteIntoParty(_runnerData.RunnerTag);
    } else if (secondsLeft != _announcedSeconds) {
        _announcedSeconds = secondsLeft;
        GroupRunnerAlertUI::ShowMessage(Format(LocalizationManager::Get("group_party_time_key"),
            Utils::DisableTags(_runnerData.RunnerName()), secondsLeft));
    }
}

}  // namespace Orvanta
