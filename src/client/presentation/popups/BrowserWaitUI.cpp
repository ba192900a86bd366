#include "presentation/popups/BrowserWaitUI.h"

#include "app/Desktop.h"
#include "data/localization/LocalizationManager.h"
#include "presentation/UIManager.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(BrowserWaitUI)

void BrowserWaitUI::OnCreated() {
    _btnOpen.Clicked().Add(*this, &BrowserWaitUI::OnClickOpen);
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<BrowserWaitUI>(); });
}

Task<> BrowserWaitUI::Visit(std::string address, CancelToken cancel) {
    _address = std::move(address);
    _closed = TaskSource<>();
    UIManager::Instance().OpenUI<BrowserWaitUI>();
    OnClickOpen();
    const Task<size_t> closedOrCancelled = FirstOf(_closed, cancel);
    try {
        co_await closedOrCancelled;
    } catch (const Cancelled&) {  // the player has finished in the browser
        if (UIManager::Exists()) UIManager::Instance().CloseUI<BrowserWaitUI>();
    }
}

void BrowserWaitUI::OnClickOpen() {
    if (!OpenInBrowser(_address)) Screens->Announce(LocalizationManager::Get("web_page_failed"));
}

}  // namespace Orvanta
