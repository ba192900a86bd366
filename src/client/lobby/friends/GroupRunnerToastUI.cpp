#include "lobby/friends/GroupRunnerToastUI.h"

#include "lobby/friends/RunnerActions.h"
#include "lobby/friends/RunnerPresence.h"
#include "lobby/matchmaking/MatchMakingUI.h"
#include "online/GroupRunnerManager.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(GroupRunnerToastUI)

namespace {

const PermanentListener<InviteOrRequestEvent> showToast([](const InviteOrRequestEvent& event) {
    if (UIManager::Exists()) GroupRunnerToastUI::Open(event.Runner);
});

bool IsEnteringRace() {
    return UIManager::Instance().IsEscapeLocked || UIManager::Instance().IsOpenedUI<MatchMakingUI>();
}

}  // namespace

void GroupRunnerToastUI::Open(const GroupRunnerData& runner) {
    if (IsEnteringRace()) return;
    GroupRunnerToastUI* toast = UIManager::Instance().ActiveUI<GroupRunnerToastUI>(/*active=*/true);
    if (toast) toast->SetPopup(runner);
}

void GroupRunnerToastUI::OnCreated() {
    _groupConfirm.Clicked().Add(*this, &GroupRunnerToastUI::OnClickConfirm);
    _groupCancel.Clicked().Add(*this, &GroupRunnerToastUI::OnClickCancel);
}

void GroupRunnerToastUI::OnEvent(const UIDepthChangeEvent&) {
    if (IsEnteringRace()) Object().SetActive(false);
    UpdatePosition();
}

// Places the notification below the lobby's top bar. If another screen is open, only its title bar has space,
// so places the notification there.
void GroupRunnerToastUI::UpdatePosition() const {
    Self().SetSetting("overOtherScreen", !UIManager::Instance().IsUIListEmpty());
}

void GroupRunnerToastUI::SetPopup(const GroupRunnerData& runner) {
    UpdatePosition();
    _runnerData = runner;
    _groupRunner.SetPlainText(runner.RunnerTag);
    _groupLabel.Set(RunnerPresence::RequestLabel(runner));
    _timeout.Stop();  // of the previous notification
    _timeout = OnToastTimeout();
}

Routine GroupRunnerToastUI::OnToastTimeout() {
    co_await Delay(_groupMaintainTime);
    Object().SetActive(false);
}

// When the player accepts an invitation, closes all screens, because the lobby below them shows the party.
void GroupRunnerToastUI::OnClickConfirm() {
    Object().SetActive(false);
    if (_runnerData.RunnerType == GroupRunnerType::Invite) {
        Post(InviteAcceptedEvent{});
        UIManager::Instance().CloseAllUI();
    }
    RunnerActions::Accept(_runnerData);
}

void GroupRunnerToastUI::OnClickCancel() {
    Object().SetActive(false);
    RunnerActions::Decline(_runnerData);
}

}  // namespace Orvanta
