/*
 * Shows an address and hands it to the browser only when the player presses the open button. Open
 * fills in the screen after opening it, and OnClose runs the caller's callback once.
 */
#include "presentation/popups/WebViewUI.h"

#include "app/Desktop.h"
#include "data/localization/LocalizationManager.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(WebViewUI)

void WebViewUI::OnCreated() {
    _btnOpen.Clicked().Add(*this, &WebViewUI::OnClickOpen);
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<WebViewUI>(); });
}

void WebViewUI::Open(std::string_view address, std::function<void()> onClose) {
    WebViewUI* page = UIManager::Instance().OpenUI<WebViewUI>();
    if (!page) {  // this scene has no such screen
        // The caller's callback still runs, so whatever should follow the page isn't held up.
        if (onClose) onClose();
        return;
    }
    // Stored as a string of its own, because the button needs the address after the caller's view
    // may have expired.
    page->_address = address;
    page->_onClose = std::move(onClose);
    page->_addressTxt.Set(address);
}

void WebViewUI::OnClickOpen() {
    if (!OpenInBrowser(_address)) Screens->Announce(LocalizationManager::Get("web_page_failed"));
}

void WebViewUI::OnClose() {
    const std::function<void()> onClose = std::exchange(_onClose, {});  // may open this screen again
    if (onClose) onClose();
}

}  // namespace Orvanta
