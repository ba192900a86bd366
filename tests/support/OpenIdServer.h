#pragma once

#include <openssl/types.h>
#include <memory>

#include "core/Json.h"
#include "support/WebServer.h"
#include "web/WebForm.h"

namespace Orvanta {

// An OpenID Connect service on this machine. It can also return wrong responses.
class OpenIdServer {
public:
    enum class Fault {
        None,
        OtherState,           // the redirect to the game has the state of another sign-in
        OtherClient,          // the ID token was issued to another client
        OtherNonce,           // the ID token has another nonce
        OtherIssuer,          // the ID token has another issuer
        Expired,              // the ID token has expired
        WrongSignature,       // the ID token was changed after it was signed
        NoSignature,          // the ID token's header says that it isn't signed
        SignedWithPublicKey,  // the ID token is signed with the public key as an HMAC secret
    };
    struct Person {
        std::string Id = "kim-elsewhere", Email = "kim@example.org";
        bool IsEmailVerified = true;
    };
    static constexpr const char *ClientId = "the-game", *ClientSecret = "no-real-secret";

    // Port 0 means any free port. If `showsChoice` is true, a page lets the user choose who signs in;
    // otherwise it is always Player.
    explicit OpenIdServer(int port = 0, bool showsChoice = false);

    Person Player;
    Fault CurrentFault = Fault::None;
    bool PlayerCancels = false;  // the player cancels each sign-in

    std::string Address() const { return _web.Address(); }
    // Writes the table of a region whose sign-in service is at the address.
    static void WriteContent(const std::string& folder, const std::string& address);
    // Returns an ID token like the one that the game gets, for tests without a browser.
    std::string IdToken(const std::string& nonce) const { return IdTokenOf(Player, nonce); }
    void ChangeKeys();  // tokens with the old signature become invalid
    std::vector<std::string> TakeRequests() { return _web.TakeRequests(); }
    std::vector<std::string> RevokedTokens() const { return _revokedTokens; }

private:
    using Page = WebServer::Page;
    Page SignIn(const WebForm& request);
    Page ExchangeCode(const WebForm& request);
    std::string IdTokenOf(const Person& person, const std::string& nonce) const;
    std::string Sign(const std::string& token) const;
    Json PublishedKeys() const;

    struct CompletedSignIn {
        WebForm Request;
        Person User;
    };
    bool _showsChoice;
    std::map<std::string, CompletedSignIn, std::less<>> _signIns;  // by authorization code
    std::vector<std::string> _revokedTokens;
    std::string _keyId;
    std::shared_ptr<EVP_PKEY> _key;
    WebServer _web;  // must be the last member, because its thread uses the others
};

}  // namespace Orvanta
