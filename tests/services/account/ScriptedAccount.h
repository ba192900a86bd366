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

// A game whose backend does what the test says. At first it knows Kim, who has 100 gold.
class ScriptedAccount : public testing::Test {
public:
    static void UseBackend(const std::string& address, const std::string& certificate);

protected:
    TestBackend backend;
    GameInstance instance;
    GameInstance::Scope scope{instance};

    ScriptedAccount();
    void TearDown() override { backend.HangUp(); }  // its scripts use what the test has

    static Commons::UserState Kim(int gold);
    void SignIn();
    // At the pace of the game, so that its time limits are long. ResultOf and the like let them pass in a moment.
    static void PlayUntilDone(const AnyTask& task);
    static FrontendServiceClient& Client() { return FrontendServiceClient::Instance(); }
    static const UserData& Known() { return UserDataManager::Instance().UserData; }
};

}  // namespace Orvanta
