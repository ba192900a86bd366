#pragma once

#include <gtest/gtest.h>

#include "calls/Call.h"
#include "core/GameInstance.h"
#include "data/DataManager.h"
#include "rules/ClaimStates.h"
#include "rules/Players.h"
#include "rules/TimePassed.h"
#include "rules/people/Parties.h"
#include "server/CallHandler.h"
#include "store/Database.h"
#include "support/FreshFolder.h"

namespace Orvanta::Backend {

using namespace std::chrono_literals;
using std::chrono::days;

// An account whose calls go directly to the backend's handlers, without a server. All calls are made at the
// time `Now`.
class TestAccount {
public:
    Moment Now = std::chrono::sys_days(std::chrono::year(2030) / 1 / 7) + 9h;  // a Monday
    Commons::UserState State;
    bool IsClientTrusted = true;
    std::string Address = LoopbackAddress;

    explicit TestAccount(Database& store, const std::string& id = "kim") : _store(store) {
        State.mutable_userdata()->set_userid(id);
        State.mutable_userdata()->set_runnertag(id + "#0001");
        State.set_welcomeattendancepoint(-1);
        store.Run("INSERT INTO account (id) VALUES (?)", id);
        ApplyTimePassed(State, Now);
        SavePlayer(store, State);
    }

    Commons::UserData& UserData() { return *State.mutable_userdata(); }
    int ClaimStateOf(const std::string& taskId) const { return Backend::ClaimStateOf(State, taskId); }

    // Returns the response. Throws a Refusal if the backend rejects the call; then neither the account nor
    // the database has changed.
    template <class Request, class Response>
    Response Call(UnaryCall<Request, Response> call, const Request& request = {}) {
        Commons::UserState state = State;
        Database::Transaction transaction(_store);
        ApplyTimePassed(state, Now);
        Account account{state, Now, _store, IsClientTrusted, {}, Address};
        ApplyChangesByOthers(account);
        Response response;
        response.ParseFromString((*CallHandler::Find(call.Path))(account, request.SerializeAsString()));
        SavePlayer(_store, state);
        transaction.Commit();
        State = state;
        return response;
    }
    // Makes a call without using its response. Returns false if the backend rejects the call.
    template <class Request, class Response>
    bool TryCall(UnaryCall<Request, Response> call, const Request& request = {}) {
        try {
            Call(call, request);
            return true;
        } catch (const Refusal&) {
            return false;
        }
    }

private:
    Database& _store;
};

// Fails if one of the store's statements reads a whole table, because all other calls wait for that
// statement. Statements with a LIMIT that read an index may stop early and are allowed.
inline void ExpectNoLongReads(Database& store) {
    std::vector<std::string> statements;
    for (auto row = store.Run("SELECT sql FROM sqlite_stmt"); row; row.Next())
        statements.push_back(row.Text(0));
    const auto has = [](const std::string& text, const char* word) { return text.find(word) != text.npos; };
    for (const std::string& sql : statements) {
        if (sql == "SELECT state FROM account") continue;  // when the file is opened
        for (auto step = store.Run("EXPLAIN QUERY PLAN " + sql); step; step.Next()) {
            const std::string plan = step.Text(3);
            const bool isLong = plan.starts_with("SCAN ") && !has(plan, "CONSTANT") &&
                                !has(plan, "VIRTUAL") && !has(plan, "sqlite_");
            EXPECT_FALSE(isLong && !(has(plan, "USING") && has(sql, "LIMIT"))) << plan << ": " << sql;
        }
    }
}

// The base of tests that call the backend's handlers for a player, Kim.
class AccountTest : public testing::Test {
    struct LoadedTables {
        LoadedTables() { DataManager::Load(); }
    };

protected:
    void TearDown() override { ExpectNoLongReads(store); }

    GameInstance instance;
    GameInstance::Scope scope{instance};
    LoadedTables tables;  // must be loaded before the account is created
    Database store{FreshFolder() + "/accounts.db"};
    TestAccount kim{store};
};

}  // namespace Orvanta::Backend
