#pragma once

#include <string>

#include "signin/BrowserInterface.h"
#include "tasks/TaskSource.h"
#include "web/WebRequest.h"

namespace Orvanta {

// Opens each page and follows its redirects. The pages of an OpenIdServer need no input by default.
struct TestBrowser final : BrowserInterface {
    TestBrowser() { Browser.Plug(*this); }
    ~TestBrowser() override { Browser.Unplug(); }

    Task<> Visit(std::string address, CancelToken cancel) override {
        Back = TaskSource<>(cancel);
        Page = address;
        Shown = WebGet(address);
        return Back;
    }
    std::string Page;
    Task<WebResponse> Shown;
    TaskSource<> Back;  // completed when the player returns to the game
};

}  // namespace Orvanta
