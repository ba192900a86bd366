#pragma once

#include <chrono>
#include <functional>
#include <mutex>
#include <string>
#include <vector>

#include "core/Peer.h"
#include "rules/Moment.h"
#include "server/Database.h"

namespace identity {
class SignInRequest;
class SignInResponse;
}  // namespace identity

namespace Orvanta::Backend {

struct Account;

// The accounts, and what happens around each of their calls. What fails left everything as it was.
class Accounts {
public:
    Accounts(const std::string& file, std::chrono::seconds tokenLifetime);

    struct Call {
        std::string Path, Token, Request;
        std::string Id;  // the same when the client asks again because it heard no answer
    };
    std::string Answer(const Call& call);

    // The answers to a message on a stream, which outlives the token that opened it.
    std::vector<std::string> Hear(
        const std::string& path, const std::string& owner, const std::string& message);

    std::string OwnerOf(const std::string& token);

private:
    std::string AnswerNow(const Call& call);
    identity::SignInResponse SignIn(const identity::SignInRequest& request);
    std::string AddAccount(std::string_view secretHash);
    std::string FindOwner(std::string_view token);
    void With(const std::string& owner, const std::function<void(Account&)>& work);
    void Keep(std::string_view answer, std::string_view owner, std::string_view callId, Moment now);

    Peer _tables;  // the game's, as this backend has read them
    std::mutex _guard;
    Database _store;
    std::chrono::seconds _tokenLifetime;
};

}  // namespace Orvanta::Backend
