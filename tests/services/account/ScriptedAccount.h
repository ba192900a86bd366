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

// A game instance with a backend whose responses the test determines. By default there is the account "kim"
// with 100 gold.
class ScriptedAccount : public testing::Test {
public:
    static void UseBackend(const std::string& address, const std::string& certificate);

protected:
    TestBackend backend;
    GameInstance instance;
    GameInstance::Scope scope{instance};

    ScriptedAccount();
    void TearDown() override { backend.HangUp(); }  // the scripts use variables of the test

    static Commons::UserState Kim(int gold);
    void SignIn();
    // Runs frames in real time, so that timeouts aren't reached early. ResultOf and CodeOf run frames much
    // faster.
    static void PlayUntilDone(const AnyTask& task);
    static FrontendServiceClient& Client() { return FrontendServiceClient::Instance(); }
    static const UserData& Known() { return UserDataManager::Instance().UserData; }
};

}  // namespace Orvanta
