/*
 * Shows a player in the friends screen with the buttons that fit, and passes clicks on to
 * RunnerActions. ApplyData keeps the record for the click handlers, fills the texts and then calls
 * ShowButtons. Nothing else updates the buttons, so a request or invitation that was just sent
 * shows once the record is applied again.
 */
#include "lobby/friends/GroupRunnerMainSlotUI.h"

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "foundations/Utils.h"
#include "hosted/Analytics.h"
#include "lobby/friends/RunnerActions.h"
#include "lobby/friends/RunnerPresence.h"
#include "online/GroupRunnerManager.h"
#include "presentation/popups/CommonDialogUI.h"

namespace Orvanta {

REGISTER_COMPONENT(GroupRunnerMainSlotUI)
REGISTER_COMPONENT(GroupRunnerMainList)

void GroupRunnerMainSlotUI::OnCreated() {
    _groupSlotRequest.Clicked().Add([this] { OnClickRunnerRequest(); });
    _groupSlotInvite.Clicked().Add([this] { OnClickGroupInvite(); });
    _groupSlotRemove.Clicked().Add([this] { OnClickRunnerRemove(); });
}

void GroupRunnerMainSlotUI::ApplyData(const GroupRunnerData& runner) {
    _runnerData = runner;
    const bool isFriend = runner.RunnerEnable;
    _groupSlotName.SetPlainText(runner.RunnerName());
    _groupSlotCode.SetPlainText(runner.RunnerCode());
    _groupSlotStatus.Set(RunnerPresence::StatusLabel(runner));
    _groupSlotStatus.SetActive(isFriend);
    // Someone who isn't a friend counts as not online here, whatever RunnerStatus says.
    Self().SetSetting("online", isFriend && runner.RunnerStatus != Frontend::PING_OFFLINE);
    ShowButtons(isFriend);
}

// Friends have buttons to invite and to remove them. Other players have a button to send them a friend
// request. After a request, and for some seconds after an invitation, the text "Sent" replaces the button.
void GroupRunnerMainSlotUI::ShowButtons(bool isFriend) const {
    const GroupRunnerManager& friends = GroupRunnerManager::Instance();
    const bool showsRequestSent = !isFriend && friends.HasRequested(_runnerData.RunnerTag);
    _groupSlotRequest.SetActive(!isFriend && !showsRequestSent);

    // Friends who can't be invited, for example because the party is full, always have the invite button, but
    // it is disabled.
    const bool canBeInvited = RunnerPresence::CanBeInvited(_runnerData);
    const bool wasJustInvited = friends.SecondsToNextInvite(_runnerData.RunnerTag) > 0;
    // While SecondsToNextInvite returns 5, for example, the text stands in for the invite button;
    // at 0 the button is back. If the friend can't be invited any more during that time, the
    // disabled button shows instead of the text.
    const bool showsInviteSent = isFriend && canBeInvited && wasJustInvited;
    _groupSlotInvite.SetActive(isFriend && !showsInviteSent);
    Text(_groupSlotInvite.Object()).Set(RunnerPresence::InviteLabel(_runnerData));
    _groupSlotInvite.SetInteractable(canBeInvited);
    _groupSlotRemove.SetActive(isFriend);

    // One text serves both cases. They exclude each other, since one needs a friend and the other
    // a player who isn't one.
    const Widget& sentText = _groupSlotSend;
    sentText.SetActive(showsInviteSent || showsRequestSent);
}

void GroupRunnerMainSlotUI::Focus() const {
    // The order sets the preference. For a friend the request button is hidden, so the invite
    // button gets the focus, or the remove button if inviting is disabled or replaced by the text.
    // If no button is usable, the focus isn't moved.
    for (const Button& button : {_groupSlotRequest, _groupSlotInvite, _groupSlotRemove})
        if (button.Active() && button.Interactable()) return button.Focus();
}

void GroupRunnerMainSlotUI::OnClickRunnerRequest() const {
    Analytics::LogEvent("ov_group_runner_party_request_friend");
    RunnerActions::RequestFriend(_runnerData.RunnerTag);
}

void GroupRunnerMainSlotUI::OnClickGroupInvite() const {
    Analytics::LogEvent("ov_group_runner_party_send_invite");
    RunnerActions::InviteIntoParty(_runnerData.RunnerTag);
}

void GroupRunnerMainSlotUI::OnClickRunnerRemove() const {
    // Copies the tag, because the slot may show another player by the time the question is
    // answered.
    const auto remove = [tag = _runnerData.RunnerTag] {
        Analytics::LogEvent("ov_group_runner_party_remove_friend");
        RunnerActions::RemoveFriend(tag);
    };
    // The name is escaped so that markup characters in it appear as plain text in the dialog.
    const std::string question = Format("{0} \"{1}\"", LocalizationManager::Get("group_remove_message_key"),
        Utils::EscapeMarkup(_runnerData.RunnerName()));
    CommonDialogUI::Open(question, remove);
}

}  // namespace Orvanta
