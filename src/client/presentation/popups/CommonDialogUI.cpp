#include "presentation/popups/CommonDialogUI.h"

#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(CommonDialogUI)

void CommonDialogUI::OnCreated() {
    _btnConfirm.Clicked().Add(*this, &CommonDialogUI::OnClickConfirm);
    _btnCancel.Clicked().Add(*this, &CommonDialogUI::OnClickCancel);
}

void CommonDialogUI::Open(
    std::string_view message, std::function<void()> onConfirm, std::function<void()> onCancel) {
    CommonDialogUI* dialog = UIManager::Instance().OpenUI<CommonDialogUI>();
    if (!dialog) return;
    dialog->_messageTxt.Set(message);
    dialog->_onConfirm = std::move(onConfirm);
    dialog->_onCancel = std::move(onCancel);
}

void CommonDialogUI::Close() {
    UIManager::Instance().CloseUI<CommonDialogUI>();
}

void CommonDialogUI::Answer(std::function<void()> action) {
    Close();
    if (action) action();
}

}  // namespace Orvanta
