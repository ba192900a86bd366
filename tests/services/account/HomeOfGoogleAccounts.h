/*
 * Starts a LocalBackend for tests with region content that was written for the address of the
 * fixture's own OpenIdServer.
 */
#pragma once

#include <gtest/gtest.h>

#include <cstdlib>
#include <optional>

#include "LocalBackend.h"
#include "support/FreshFolder.h"
#include "support/OpenIdServer.h"

namespace Orvanta {

// A backend in a region that knows accounts elsewhere.
class HomeOfGoogleAccounts : public testing::Test {
protected:
    const std::string content = FreshFolder();
    OpenIdServer google;
    // Optional, so that it starts once the content folder is written and exported through the
    // environment.
    std::optional<LocalBackend> backend;

    HomeOfGoogleAccounts() {
        OpenIdServer::WriteContent(content, google.Address());
        setenv("ORVANTA_CONTENT", content.c_str(), true);
        backend.emplace(LocalBackend::Settings{.Folder = FreshFolder()});
    }
    ~HomeOfGoogleAccounts() override { unsetenv("ORVANTA_CONTENT"); }
};

}  // namespace Orvanta
