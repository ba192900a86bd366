#include "presentation/popups/BrowserWaitUI.h"

#include "app/Desktop.h"
#include "data/localization/LocalizationManager.h"
#include "presentation/UIManager.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(BrowserWaitUI)

void BrowserWaitUI::OnCreated() {
    _btnOpen.Clicked().Add(*this, &BrowserWaitUI::OpenAddress);
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<BrowserWaitUI>(); });
}

// Opens the address in the browser, and waits until the player closes this screen. The caller can also close
// the screen by cancelling the token, for example when the player has finished in the browser.
Task<> BrowserWaitUI::Visit(std::string address, CancelToken cancel) {
    _address = std::move(address);
    _closed = TaskSource<>();
    UIManager::Instance().OpenUI<BrowserWaitUI>();
    OpenAddress();
    const Task<size_t> closedOrCancelled = FirstOf(_closed, cancel);
    try {
        co_await closedOrCancelled;  // throws Cancelled if the token is cancelled
    } catch (const Cancelled&) {
        if (UIManager::Exists()) UIManager::Instance().CloseUI<BrowserWaitUI>();
    }
}

void BrowserWaitUI::OpenAddress() {
    if (!OpenInBrowser(_address)) Screens->Announce(LocalizationManager::Get("web_page_failed"));
}

}  // namespace Orvanta
