#pragma once

#include <string>

#include "presentation/IBaseUI.h"
#include "signin/BrowserInterface.h"
#include "tasks/TaskSource.h"

namespace Orvanta {

// The player does something in the browser, and the game waits for it.
class BrowserWaitUI final : public IBaseUI, BrowserInterface {
public:
    BrowserWaitUI() { Browser.Plug(*this); }  // before it is first shown
    ~BrowserWaitUI() override { Browser.Unplug(); }

private:
    bool IsCache() const override { return true; }
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void OnClose() override { _back.Set(); }
    void OnClickOpen();

    Task<> Visit(std::string address, CancelToken end) override;

    std::string _address;
    TaskSource<> _back;

    Button _btnOpen, _btnClose;
    BIND(_btnOpen, _btnClose)
};

}  // namespace Orvanta
