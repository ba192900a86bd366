#pragma once

#include <gtest/gtest.h>

#include <cstdlib>
#include <optional>

#include "BackendServer.h"
#include "support/FreshFolder.h"
#include "support/OpenIdServer.h"

namespace Orvanta {

// Runs a backend whose region accepts accounts of an OpenID Connect service.
class GoogleSignInFixture : public testing::Test {
protected:
    const std::string content = FreshFolder();
    OpenIdServer google;
    std::optional<BackendServer> backend;

    GoogleSignInFixture() {
        OpenIdServer::WriteContent(content, google.Address());
        setenv("ORVANTA_CONTENT", content.c_str(), true);
        backend.emplace(BackendServer::Settings{.Folder = FreshFolder()});
    }
    ~GoogleSignInFixture() override { unsetenv("ORVANTA_CONTENT"); }
};

}  // namespace Orvanta
