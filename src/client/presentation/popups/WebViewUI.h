#pragma once

#include <functional>
#include <string>

#include "presentation/IBaseUI.h"

namespace Orvanta {

// Shows the address of a web page, which the player can then open in the browser.
class WebViewUI final : public IBaseUI {
public:
    // Calls `onClose` when the player has closed this screen.
    static void Open(std::string_view address, std::function<void()> onClose = {});

private:
    bool IsCache() const override { return true; }
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void OnClose() override;
    void OnClickOpen();

    std::string _address;
    std::function<void()> _onClose;

    Text _addressTxt;
    Button _btnOpen, _btnClose;
    BIND(_addressTxt, _btnOpen, _btnClose)
};

}  // namespace Orvanta
