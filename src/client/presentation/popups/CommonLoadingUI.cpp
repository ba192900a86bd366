/*
 * Opens and closes the blocking screen through UIManager; Close does nothing once the manager no
 * longer exists.
 */
#include "presentation/popups/CommonLoadingUI.h"

#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(CommonLoadingUI)

void CommonLoadingUI::Open() {
    UIManager::Instance().OpenUI<CommonLoadingUI>();
}

void CommonLoadingUI::Close() {
    if (UIManager::Exists()) UIManager::Instance().CloseUI<CommonLoadingUI>();
}

}  // namespace Orvanta
