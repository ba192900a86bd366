/*
 * Lets tests call the backend's answers directly, at a time they choose. TestAccount keeps one
 * player's state and puts each call through the same steps: ApplyTimePassed, ApplyOthers, the
 * answer and the saving. AccountTest adds the loaded data, a database in a fresh folder and the
 * player kim.
 */
#pragma once

#include <gtest/gtest.h>

#include "calls/Call.h"
#include "core/Peer.h"
#include "data/DataManager.h"
#include "rules/TimePassed.h"
#include "rules/people/Parties.h"
#include "server/Answer.h"
#include "server/Database.h"
#include "support/FreshFolder.h"

namespace Orvanta::Backend {

using namespace std::chrono_literals;
using std::chrono::days;

// Makes calls at whatever time it likes, without a server between.
class TestAccount {
public:
    Moment Now = std::chrono::sys_days(std::chrono::year(2030) / 1 / 7) + 9h;  // a Monday
    Commons::UserState State;
    bool IsAmongStrangers = false;
    std::string Machine = ThisMachine;

    explicit TestAccount(Database& store, const std::string& id = "kim") : _store(store) {
        State.mutable_userdata()->set_userid(id);
        State.mutable_userdata()->set_runnertag(id + "#0001");
        State.set_welcomeattendancepoint(-1);
        // Ask saves with UPDATE, which changes nothing unless the row is there already.
        store.Run("INSERT INTO account (id, secret, tag) VALUES (?, ?, ?)", id, Blob{id}, id + "#0001");
        ApplyTimePassed(State, Now);
    }

    Commons::UserData& Purse() { return *State.mutable_userdata(); }
    // 0 stands for a task that isn't listed.
    int ClaimOf(const std::string& taskId) const {
        const auto claim = State.claimabletasks().find(taskId);
        return claim == State.claimabletasks().end() ? 0 : claim->second;
    }

    // Throws the Refusal, if there is one. Then nothing has changed.
    template <class Request, class Response>
    Response Ask(UnaryCall<Request, Response> call, const Request& request = {}) {
        // The call works on a copy, and State takes it over after the commit. If the answer
        // throws, State is left as it was and the transaction isn't committed.
        Commons::UserState state = State;
        Database::Transaction transaction(_store);
        ApplyTimePassed(state, Now);
        Account account{state, Now, _store, IsAmongStrangers, {}, Machine};
        ApplyOthers(account);
        Response response;
        response.ParseFromString((*Answer::To(call.Path))(account, request.SerializeAsString()));
        _store.Run(
            "UPDATE account SET state = ? WHERE id = ?", Blob{state.SerializeAsString()}, account.Id());
        transaction.Commit();
        State = state;
        return response;
    }
    // This makes the call in earnest: if it isn't refused, its effects stay. Exceptions other than
    // Refusal pass through.
    template <class Request, class Response>
    bool IsRefused(UnaryCall<Request, Response> call, const Request& request = {}) {
        try {
            Ask(call, request);
            return false;
        } catch (const Refusal&) {
            return true;
        }
    }

private:
    Database& _store;
};

class AccountTest : public testing::Test {
    struct Tables {
        Tables() { DataManager::Load(); }
    };

protected:
    Peer peer;
    Peer::Scope scope{peer};
    // The data must be loaded before kim is made, as its constructor already calls
    // ApplyTimePassed.
    Tables tables;
    Database store{FreshFolder() + "/accounts.db"};
    TestAccount kim{store};
};

}  // namespace Orvanta::Backend
