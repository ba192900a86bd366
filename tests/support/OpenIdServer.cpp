/*
 * Plays an OpenID provider: it publishes its configuration and keys, signs people in and exchanges
 * codes for ID tokens. SignIn checks the browser's request, files it with a person under a new
 * code and redirects back with that code, or with an error if the player cancels. ExchangeCode
 * takes the entry out, checks the game's request against it and returns a token that IdTokenOf
 * builds and Sign signs. CurrentFault makes one part of this go wrong at a time.
 */
#include "support/OpenIdServer.h"

#include <openssl/core_names.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rsa.h>

#include <algorithm>
#include <ctime>
#include <nlohmann/json.hpp>

#include "core/Checksum.h"
#include "core/Files.h"
#include "core/Guid.h"
#include "core/Text.h"

namespace Orvanta {

using Page = WebServer::Page;

static Page ErrorPage(const char* code) {
    return {.Body = WriteJson({{"error", code}}), .Status = "400 Bad Request"};
}

OpenIdServer::OpenIdServer(int port, bool showsChoice) : _showsChoice(showsChoice), _web(port) {
    ChangeKeys();
    _web.Put("/.well-known/openid-configuration", {WriteJson({
                                                      {"issuer", Address()},
                                                      {"authorization_endpoint", Address() + "/sign-in"},
                                                      {"token_endpoint", Address() + "/token"},
                                                      {"revocation_endpoint", Address() + "/revoke"},
                                                      {"jwks_uri", Address() + "/keys"},
                                                      {"id_token_signing_alg_values_supported", {"RS256"}},
                                                  })});
    _web.SetHandler("/sign-in", [this](auto& query, auto&) { return SignIn(WebForm(query)); });
    _web.SetHandler("/token", [this](auto&, auto& posted) { return ExchangeCode(WebForm(posted)); });
    _web.SetHandler("/revoke", [this](auto&, auto& posted) {
        _revokedTokens.emplace_back(WebForm(posted).Get("token"));
        return Page();
    });
}

// Replaces the key, its id and the published set together, so a token signed before the call names
// an id that is no longer at /keys.
void OpenIdServer::ChangeKeys() {
    _keyId = ToText(Guid::New());  // backends may have cached the keys of an earlier start
    _key.reset(EVP_RSA_gen(2048), EVP_PKEY_free);
    _web.Put("/keys", {WriteJson(PublishedKeys())});
}

void OpenIdServer::WriteContent(const std::string& folder, const std::string& address) {
    // Copies the header and the first row of the table and changes three cells; further rows are
    // left out. The path is relative, so the program must run in the folder that holds `content`.
    const std::vector<std::string> lines = Split(ReadFile("content/tables/StageInfo.tsv"), "\n"),
                                   names = Split(lines.at(0), "\t");
    std::vector<std::string> values = Split(lines.at(1), "\t");
    const auto set = [&](const char* name, const std::string& value) {
        // A column missing from the header gives an index past the last name, for which at()
        // throws if the row is no longer than the header.
        values.at(size_t(std::ranges::find(names, name) - names.begin())) = value;
    };
    set("google_client_id", ClientId);
    set("google_client_secret", ClientSecret);
    set("google_address", address);
    ReplaceFile(folder + "/tables/StageInfo.tsv", Format("{0}\n{1}\n", lines[0], Join(values, "\t")));
}

// ------------------------------------------------------------------------------------------------- pages for the browser

// Returns a page with a link for each person who can sign in, and one that cancels the sign-in.
static Page ChoicePage(WebForm request) {
    // The empty name makes the link that cancels. Since each link carries a login_hint, even an
    // empty one, SignIn doesn't show this page again.
    std::string links;
    for (const char* name : {"Kim", "Lee", ""}) {
        request.insert_or_assign("login_hint", name);
        const char* label = *name ? name : "No, thanks";
        links += Format("<p><a href=\"/sign-in?{0}\">{1}</a></p>", ToText(request), label);
    }
    return {Format("<!doctype html><title>Sign in</title><h1>Who are you?</h1>{0}", links),
        "Content-Type: text/html; charset=utf-8\r\n"};
}

Page OpenIdServer::SignIn(const WebForm& request) {
    const bool isValid = request.Get("client_id") == ClientId && request.Get("response_type") == "code" &&
                         request.Get("code_challenge_method") == "S256" &&
                         request.Get("scope").starts_with("openid");
    if (!isValid) return ErrorPage("invalid_request");
    if (_showsChoice && !request.contains("login_hint")) return ChoicePage(request);
    const std::string name = Lower(request.Get("login_hint")), code = ToText(Guid::New());
    // ExchangeCode later needs the redirect address, challenge and nonce of this request. A
    // login_hint of Kim gives the id kim-elsewhere, and without a hint the preset Player signs in.
    _signIns[code] = {request, name.empty() ? Player : Person{name + "-elsewhere", name + "@example.org"}};
    WebForm response{{"state", CurrentFault == Fault::OtherState ? "other" : request.Get("state")}};
    // With the choice page on, an empty name can only come from a login_hint that is present but
    // empty, as in the cancel link.
    if (PlayerCancels || (_showsChoice && name.empty()))
        response.emplace("error", "access_denied");
    else
        response.emplace("code", code);
    return {.Headers = Format("Location: {0}?{1}\r\n", request.Get("redirect_uri"), ToText(response)),
        .Status = "302 Found"};
}

// ------------------------------------------------------------------------------------------------- tokens for the game

Page OpenIdServer::ExchangeCode(const WebForm& request) {
    const auto found = _signIns.find(request.Get("code"));
    if (found == _signIns.end()) return ErrorPage("invalid_grant");
    // Moved out first, as erasing destroys the entry. A request that fails the checks below uses
    // up the code as well.
    const auto [signIn, user] = std::move(found->second);
    _signIns.erase(found);  // a code can be used only once
    // The verifier must hash to the challenge from the sign-in, which ties this request to the
    // client that started it.
    const bool isValid = request.Get("grant_type") == "authorization_code" &&
                         request.Get("client_id") == ClientId &&
                         request.Get("client_secret") == ClientSecret &&
                         request.Get("redirect_uri") == signIn.Get("redirect_uri") &&
                         Base64Url(Sha256(request.Get("code_verifier"))) == signIn.Get("code_challenge");
    if (!isValid) return ErrorPage("invalid_grant");
    return {WriteJson({{"access_token", "access-of-" + user.Id}, {"expires_in", 3600},
                {"token_type", "Bearer"}, {"id_token", IdTokenOf(user, signIn.Get("nonce"))}}),
        "Content-Type: application/json\r\n"};
}

std::string OpenIdServer::IdTokenOf(const Person& person, const std::string& nonce) const {
    constexpr int64_t hour = 3600;
    // Tokens of the same hour are equal, so that tests can compare them.
    const int64_t thisHour = std::time(nullptr) / hour * hour;
    // At 14:40 a token is issued as of 14:00 and ends at 16:00, so it has between one and two
    // hours left. With Fault::Expired it runs from 11:00 to 13:00, which is at least an hour ago.
    const int64_t issued = thisHour - (CurrentFault == Fault::Expired ? 3 * hour : 0);
    const Json claims = {
        {"iss", CurrentFault == Fault::OtherIssuer ? "https://accounts.example.org" : Address()},
        {"aud", CurrentFault == Fault::OtherClient ? "another-game" : ClientId}, {"sub", person.Id},
        {"email", person.Email}, {"email_verified", person.IsEmailVerified},
        {"nonce", CurrentFault == Fault::OtherNonce ? "other" : nonce}, {"iat", issued},
        {"exp", issued + 2 * hour}};
    Json header = {{"alg", "RS256"}, {"kid", _keyId}, {"typ", "JWT"}};
    if (CurrentFault == Fault::NoSignature) header["alg"] = "none";
    if (CurrentFault == Fault::SignedWithPublicKey) header["alg"] = "HS256";
    const std::string unsignedToken = Base64Url(WriteJson(header)) + "." + Base64Url(WriteJson(claims));
    // The dot stays even without a signature, so the token still has three parts.
    return unsignedToken + "." + (CurrentFault == Fault::NoSignature ? "" : Base64Url(Sign(unsignedToken)));
}

std::string OpenIdServer::Sign(const std::string& token) const {
    // The extra space gives a well-formed signature that belongs to another text.
    const std::string text = token + (CurrentFault == Fault::WrongSignature ? " " : "");
    const auto* bytes = reinterpret_cast<const unsigned char*>(text.data());
    // Holds 576 bytes, while a 2048-bit RSA signature takes 256 and an HMAC with SHA-256 takes 32.
    unsigned char signature[EVP_MAX_MD_SIZE + 512];
    size_t size = sizeof signature;
    // Uses the published key's JSON text as the HMAC secret, to match the HS256 that IdTokenOf
    // puts in the header.
    if (CurrentFault == Fault::SignedWithPublicKey) {
        const std::string key = WriteJson(PublishedKeys()["keys"][0]);
        unsigned int length = 0;
        HMAC(EVP_sha256(), key.data(), int(key.size()), bytes, text.size(), signature, &length);
        size = length;
    } else {
        const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> context(
            EVP_MD_CTX_new(), EVP_MD_CTX_free);
        EVP_DigestSignInit(context.get(), nullptr, EVP_sha256(), nullptr, _key.get());
        EVP_DigestSign(context.get(), signature, &size, bytes, text.size());
    }
    return {reinterpret_cast<const char*>(signature), size};
}

Json OpenIdServer::PublishedKeys() const {
    const auto keyNumber = [this](const char* name) {
        // OpenSSL allocates the number because the pointer is null, so it must be freed below. The
        // bytes are big-endian without leading zeros, as a JSON Web Key needs: 65537 becomes 01 00
        // 01, or AQAB.
        BIGNUM* value = nullptr;
        EVP_PKEY_get_bn_param(_key.get(), name, &value);
        std::string bytes(size_t(BN_num_bytes(value)), '\0');
        BN_bn2bin(value, reinterpret_cast<unsigned char*>(bytes.data()));
        BN_free(value);
        return Base64Url(bytes);
    };
    return {
        {"keys", Json::array({{{"kty", "RSA"}, {"use", "sig"}, {"alg", "RS256"}, {"kid", _keyId},
                     {"n", keyNumber(OSSL_PKEY_PARAM_RSA_N)}, {"e", keyNumber(OSSL_PKEY_PARAM_RSA_E)}}})}};
}

}  // namespace Orvanta
