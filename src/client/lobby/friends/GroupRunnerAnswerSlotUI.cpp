/*
 * Shows a friend request or party invitation and passes the player's answer to RunnerActions.
 * Accepting waits for the result and closes GroupRunnerUI on success, while declining leaves it
 * open.
 */
#include "lobby/friends/GroupRunnerAnswerSlotUI.h"

#include "lobby/friends/GroupRunnerUI.h"
#include "lobby/friends/RunnerActions.h"
#include "lobby/friends/RunnerPresence.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(GroupRunnerAnswerSlotUI)
REGISTER_COMPONENT(GroupRunnerAnswerList)

void GroupRunnerAnswerSlotUI::OnCreated() {
    _groupSlotConfirm.Clicked().Add([this] { OnClickConfirm(); });
    _groupSlotCancel.Clicked().Add([this] { OnClickCancel(); });
}

void GroupRunnerAnswerSlotUI::ApplyData(const GroupRunnerData& runner) {
    // Kept for the click handlers, which need the whole record later.
    _runnerData = runner;
    _groupSlotName.SetPlainText(runner.RunnerName());
    _groupSlotCode.SetPlainText(runner.RunnerCode());
    _groupSlotStatus.Set(RunnerPresence::RequestLabel(runner));
}

// Accepts the invitation or friend request. If that succeeds, closes the list, because the lobby below it
// shows the result.
static Task<> AcceptAndClose(GroupRunnerData runner) {
    // The coroutine owns its copy of `runner`, so ApplyData can give the slot another record
    // during the wait.
    const Task<bool> accept = RunnerActions::Accept(std::move(runner));
    const bool isAccepted = co_await accept;
    if (isAccepted) UIManager::Instance().CloseUI<GroupRunnerUI>();
}

void GroupRunnerAnswerSlotUI::OnClickConfirm() const {
    AcceptAndClose(_runnerData);
}

void GroupRunnerAnswerSlotUI::OnClickCancel() const {
    RunnerActions::Decline(_runnerData);
}

}  // namespace Orvanta
