#pragma once

#include <string>

#include "signin/BrowserInterface.h"
#include "tasks/TaskSource.h"
#include "web/WebRequest.h"

namespace Orvanta {

// Goes wherever it is led. Nobody has to press anything on the pages of an OpenIdServer.
struct TestBrowser final : BrowserInterface {
    TestBrowser() { Browser.Plug(*this); }
    ~TestBrowser() override { Browser.Unplug(); }

    Task<> Visit(std::string address, CancelToken end) override {
        Back = TaskSource<>(end);
        Page = address;
        Shown = WebGet(address);
        return Back;
    }
    std::string Page;
    Task<WebResponse> Shown;
    TaskSource<> Back;  // the player comes back to the game
};

}  // namespace Orvanta
