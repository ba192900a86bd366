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
    const bool isOtherRunner = runner.RunnerTag != _runnerData.RunnerTag;
    if (isOtherRunner) _announcedSecondsToNextInvite = 0;  // announced for the previous runner
    _runnerData = runner;
    _groupSlotName.SetPlainText(runner.RunnerName());
    _groupSlotCode.SetPlainText(runner.RunnerCode());
    _groupSlotStatus.Set(RunnerPresence::StatusLabel(runner));
    // Highlights friends who are online and not in another party. Friends in another party aren't
    // highlighted, but can also be invited.
    const bool isOnline = runner.RunnerStatus != Frontend::PING_OFFLINE;
    const bool isInOtherParty =
        runner.RunnerStatus == Frontend::PING_IN_GROUP && !RunnerPresence::IsSameGroup(runner);
    Self().SetSetting("highlighted", isOnline && !isInOtherParty);
    Text(_groupSlotInvite.Object()).Set(RunnerPresence::InviteLabel(runner));
    _groupSlotInvite.SetInteractable(RunnerPresence::CanBeInvited(runner));
}

// Invites the friend. If the last invitation was too recent, says how many seconds the player has to wait.
void GroupRunnerPartySlotUI::OnClickGroupInvite() {
    Analytics::LogEvent("ov_group_runner_party_invite_friend");
    const int wholeSecondsToWait =
        int(GroupRunnerManager::Instance().SecondsToNextInvite(_runnerData.RunnerTag));
    if (wholeSecondsToWait == 0) {  // less than a second isn't worth a message
        _announcedSecondsToNextInvite = 0;
        RunnerActions::InviteIntoParty(_runnerData.RunnerTag);
        return;
    }
    // Fast clicks within the same second show only one message.
    if (wholeSecondsToWait == _announcedSecondsToNextInvite) return;
    _announcedSecondsToNextInvite = wholeSecondsToWait;
    GroupRunnerAlertUI::ShowMessage(Format(LocalizationManager::Get("group_party_time_key"),
        Utils::EscapeMarkup(_runnerData.RunnerName()), wholeSecondsToWait));
}

}  // namespace Orvanta
