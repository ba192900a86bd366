#pragma once

#include <openssl/types.h>
#include <memory>

#include "core/Json.h"
#include "support/WebServer.h"
#include "web/WebForm.h"

namespace Orvanta {

// A small service on this machine where players have accounts, as OpenID Connect has it. It can lie, too.
class OpenIdServer {
public:
    enum class Lie {
        None,
        OtherState,           // the browser comes back with somebody else's answer
        OtherGame,            // from here on the ID token is wrong: it is for another program,
        OtherMachine,         // or was asked for elsewhere,
        OtherService,         // or comes from somebody else
        Old,                  // it was right an hour ago
        WrongSignature,       // what it says was changed afterwards
        NoSignature,          // it says itself that it needs none
        SignedWithPublicKey,  // as if the key that everybody knows were a secret
    };
    struct Person {
        std::string Id = "kim-elsewhere", Email = "kim@example.org";
        bool IsEmailVerified = true;
    };
    static constexpr const char *ClientId = "the-game", *ClientSecret = "no-real-secret";

    // At any port if it is 0. It `asks` who signs in, as such services do, or else it is always the Player.
    explicit OpenIdServer(int port = 0, bool asks = false);

    Person Player;
    Lie Lies = Lie::None;
    bool Refuses = false;  // the player doesn't want to sign in after all

    std::string Address() const { return _web.Address(); }
    // A content folder as somebody has it whose region is known there.
    static void WriteContent(const std::string& folder, const std::string& address);
    // As the player's game gets it, for tests that need no browser.
    std::string IdToken(const std::string& nonce) const { return IdTokenOf(Player, nonce); }
    void ChangeKeys();  // what the old one has signed is worth nothing from now on
    std::vector<std::string> TakeRequests() { return _web.TakeRequests(); }
    std::vector<std::string> Revoked() const { return _revoked; }

private:
    using Page = WebServer::Page;
    Page SignIn(const WebForm& question);
    Page GiveToken(const WebForm& question);
    std::string IdTokenOf(const Person& who, const std::string& nonce) const;
    std::string Signed(const std::string& said) const;
    Json PublishedKeys() const;

    struct Visit {
        WebForm Question;
        Person Who;
    };
    bool _asks;
    std::map<std::string, Visit, std::less<>> _visits;  // by their codes
    std::vector<std::string> _revoked;
    std::string _keyId;
    std::shared_ptr<EVP_PKEY> _key;
    WebServer _web;  // the last one: its thread uses the others
};

}  // namespace Orvanta
