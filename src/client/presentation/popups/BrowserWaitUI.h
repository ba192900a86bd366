#pragma once

#include <string>

#include "presentation/IBaseUI.h"
#include "signin/BrowserInterface.h"
#include "tasks/TaskSource.h"

namespace Orvanta {

// Shown while the game waits for the player to do something in the web browser.
class BrowserWaitUI final : public IBaseUI, BrowserInterface {
public:
    // The screen plugs itself in here and not in OnCreated, which isn't called until the screen first opens.
    BrowserWaitUI() { Browser.Plug(*this); }
    ~BrowserWaitUI() override { Browser.Unplug(); }

private:
    bool IsCache() const override { return true; }
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void OnClose() override { _closed.Complete(); }
    void OpenAddress();

    Task<> Visit(std::string address, CancelToken cancel) override;

    std::string _address;
    TaskSource<> _closed;

    Button _btnOpen, _btnClose;
    BIND(_btnOpen, _btnClose)
};

}  // namespace Orvanta
