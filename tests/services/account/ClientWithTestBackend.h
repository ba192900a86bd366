#pragma once

#include <gtest/gtest.h>

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "calls/Identity.h"
#include "calls/Sync.h"
#include "core/GameInstance.h"
#include "protocol/TestBackend.h"
#include "support/CallResults.h"

namespace Orvanta {

// A client that isn't signed in yet, and a backend whose handlers the test sets. By default they return the
// account "kim" with 100 gold.
class ClientWithTestBackend : public testing::Test {
public:
    // Makes this the backend of the only region, "test".
    static void UseBackend(const std::string& address, const std::string& certificate);

protected:
    TestBackend backend;
    GameInstance instance;
    GameInstance::Scope scope{instance};

    ClientWithTestBackend();
    void TearDown() override { backend.Stop(); }  // the handlers use variables of the test

    static Commons::UserState KimWithGold(int gold);
    void SignIn();
    // Runs frames in real time, so that timeouts aren't reached early. ResultOf and CodeOf run frames much
    // faster.
    static void PlayUntilDone(const AnyTask& task);
    static FrontendServiceClient& Client() { return FrontendServiceClient::Instance(); }
    // Returns the account as the client knows it.
    static const UserData& KnownAccount() { return UserDataManager::Instance().UserData; }
};

}  // namespace Orvanta
