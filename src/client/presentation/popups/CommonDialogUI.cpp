/*
 * Lets the closing of the dialog deliver the answer. Open stores the callbacks, the buttons only
 * close the dialog, and OnClose then picks one callback by `_isConfirmed`. Ask wraps the same path
 * in a task.
 */
#include "presentation/popups/CommonDialogUI.h"

#include "presentation/UIManager.h"
#include "tasks/TaskSource.h"

namespace Orvanta {

REGISTER_COMPONENT(CommonDialogUI)

void CommonDialogUI::OnCreated() {
    _btnConfirm.Clicked().Add(*this, &CommonDialogUI::OnClickConfirm);
    _btnCancel.Clicked().Add(&CommonDialogUI::Close);
}

void CommonDialogUI::Open(
    std::string_view message, std::function<void()> onConfirm, std::function<void()> onCancel) {
    CommonDialogUI* dialog = UIManager::Instance().OpenUI<CommonDialogUI>();
    if (!dialog) return;
    dialog->_messageTxt.Set(message);
    // Clears a yes left by the previous question, which would otherwise turn a plain close into a
    // confirmation.
    dialog->_isConfirmed = false;
    dialog->_onConfirm = std::move(onConfirm);
    dialog->_onCancel = std::move(onCancel);
}

Task<bool> CommonDialogUI::Ask(std::string_view message) {
    // Each lambda holds its own copy of the source, because it runs after this function has
    // returned.
    const TaskSource<bool> answer;
    Open(
        message, [answer] { answer.Complete(true); }, [answer] { answer.Complete(false); });
    return answer;
}

void CommonDialogUI::Close() {
    UIManager::Instance().CloseUI<CommonDialogUI>();
}

void CommonDialogUI::OnClickConfirm() {
    // Must be set before Close, because OnClose reads it to choose the callback.
    _isConfirmed = true;
    Close();
}

// Moves the callback out of this object first, because the callback may open the dialog for another question.
void CommonDialogUI::OnClose() {
    const std::function<void()> onAnswer = _isConfirmed ? std::move(_onConfirm) : std::move(_onCancel);
    if (onAnswer) onAnswer();
}

}  // namespace Orvanta
