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

static Page Refusal(const char* why) {
    return {.Body = WriteJson({{"error", why}}), .Status = "400 Bad Request"};
}

OpenIdServer::OpenIdServer(int port, bool asks) : _asks(asks), _web(port) {
    ChangeKeys();
    _web.Put("/.well-known/openid-configuration", {WriteJson({
                                                      {"issuer", Address()},
                                                      {"authorization_endpoint", Address() + "/sign-in"},
                                                      {"token_endpoint", Address() + "/token"},
                                                      {"revocation_endpoint", Address() + "/revoke"},
                                                      {"jwks_uri", Address() + "/keys"},
                                                      {"id_token_signing_alg_values_supported", {"RS256"}},
                                                  })});
    _web.PutScript("/sign-in", [this](auto& query, auto&) { return SignIn(WebForm(query)); });
    _web.PutScript("/token", [this](auto&, auto& posted) { return GiveToken(WebForm(posted)); });
    _web.PutScript("/revoke", [this](auto&, auto& posted) {
        _revoked.emplace_back(WebForm(posted).Get("token"));
        return Page();
    });
}

void OpenIdServer::ChangeKeys() {
    _keyId = ToText(Guid::New());  // backends may have cached the keys of an earlier start
    _key.reset(EVP_RSA_gen(2048), EVP_PKEY_free);
    _web.Put("/keys", {WriteJson(PublishedKeys())});
}

void OpenIdServer::WriteContent(const std::string& folder, const std::string& address) {
    const std::vector<std::string> lines = Split(ReadFile("content/tables/StageInfo.tsv"), "\n"),
                                   names = Split(lines.at(0), "\t");
    std::vector<std::string> values = Split(lines.at(1), "\t");
    const auto set = [&](const char* name, const std::string& value) {
        values.at(size_t(std::ranges::find(names, name) - names.begin())) = value;
    };
    set("google_client_id", ClientId);
    set("google_client_secret", ClientSecret);
    set("google_address", address);
    ReplaceFile(folder + "/tables/StageInfo.tsv", Format("{0}\n{1}\n", lines[0], Join(values, "\t")));
}

// ------------------------------------------------------------------------------------------------- what the browser sees

static Page Choice(WebForm question) {
    std::string people;
    for (const char* who : {"Kim", "Lee", ""}) {
        question.insert_or_assign("login_hint", who);
        people +=
            Format("<p><a href=\"/sign-in?{0}\">{1}</a></p>", ToText(question), *who ? who : "No, thanks");
    }
    return {Format("<!doctype html><title>Sign in</title><h1>Who are you?</h1>{0}", people),
        "Content-Type: text/html; charset=utf-8\r\n"};
}

Page OpenIdServer::SignIn(const WebForm& question) {
    const bool isRight = question.Get("client_id") == ClientId && question.Get("response_type") == "code" &&
                         question.Get("code_challenge_method") == "S256" &&
                         question.Get("scope").starts_with("openid");
    if (!isRight) return Refusal("invalid_request");
    if (_asks && !question.contains("login_hint")) return Choice(question);
    const std::string who = Lower(question.Get("login_hint")), code = ToText(Guid::New());
    _visits[code] = {question, who.empty() ? Player : Person{who + "-elsewhere", who + "@example.org"}};
    WebForm answer{{"state", Lies == Lie::OtherState ? "other" : question.Get("state")}};
    const bool isRefused = Refuses || (_asks && who.empty());
    answer.emplace(isRefused ? "error" : "code", isRefused ? "access_denied" : code);
    return {.Headers = Format("Location: {0}?{1}\r\n", question.Get("redirect_uri"), ToText(answer)),
        .Status = "302 Found"};
}

// ------------------------------------------------------------------------------------------------- what the game gets

Page OpenIdServer::GiveToken(const WebForm& question) {
    const auto found = _visits.find(question.Get("code"));
    if (found == _visits.end()) return Refusal("invalid_grant");
    const auto [asked, who] = std::move(found->second);
    _visits.erase(found);  // a code can be used only once
    const bool isRight = question.Get("grant_type") == "authorization_code" &&
                         question.Get("client_id") == ClientId &&
                         question.Get("client_secret") == ClientSecret &&
                         question.Get("redirect_uri") == asked.Get("redirect_uri") &&
                         Base64Url(Sha256(question.Get("code_verifier"))) == asked.Get("code_challenge");
    if (!isRight) return Refusal("invalid_grant");
    return {WriteJson({{"access_token", "access-of-" + who.Id}, {"expires_in", 3600},
                {"token_type", "Bearer"}, {"id_token", IdTokenOf(who, asked.Get("nonce"))}}),
        "Content-Type: application/json\r\n"};
}

std::string OpenIdServer::IdTokenOf(const Person& who, const std::string& nonce) const {
    constexpr int64_t hour = 3600;
    const int64_t now =
        std::time(nullptr) / hour * hour;  // the same within an hour, so that tests can compare two tokens
    const int64_t start = now - (Lies == Lie::Old ? 3 * hour : 0);
    const Json claims = {{"iss", Lies == Lie::OtherService ? "https://accounts.example.org" : Address()},
        {"aud", Lies == Lie::OtherGame ? "another-game" : ClientId}, {"sub", who.Id}, {"email", who.Email},
        {"email_verified", who.IsEmailVerified}, {"nonce", Lies == Lie::OtherMachine ? "other" : nonce},
        {"iat", start}, {"exp", start + 2 * hour}};
    Json head = {{"alg", "RS256"}, {"kid", _keyId}, {"typ", "JWT"}};
    if (Lies == Lie::NoSignature) head["alg"] = "none";
    if (Lies == Lie::SignedWithPublicKey) head["alg"] = "HS256";
    const std::string said = Base64Url(WriteJson(head)) + "." + Base64Url(WriteJson(claims));
    return said + "." + (Lies == Lie::NoSignature ? "" : Base64Url(Signed(said)));
}

std::string OpenIdServer::Signed(const std::string& said) const {
    const std::string text = said + (Lies == Lie::WrongSignature ? " " : "");
    const auto* from = reinterpret_cast<const unsigned char*>(text.data());
    unsigned char signature[EVP_MAX_MD_SIZE + 512];
    size_t size = sizeof signature;
    if (Lies == Lie::SignedWithPublicKey) {
        const std::string key = WriteJson(PublishedKeys()["keys"][0]);
        unsigned int length = 0;
        HMAC(EVP_sha256(), key.data(), int(key.size()), from, text.size(), signature, &length);
        size = length;
    } else {
        const std::unique_ptr<EVP_MD_CTX, decltype(&EVP_MD_CTX_free)> work(EVP_MD_CTX_new(), EVP_MD_CTX_free);
        EVP_DigestSignInit(work.get(), nullptr, EVP_sha256(), nullptr, _key.get());
        EVP_DigestSign(work.get(), signature, &size, from, text.size());
    }
    return {reinterpret_cast<const char*>(signature), size};
}

Json OpenIdServer::PublishedKeys() const {
    const auto number = [this](const char* name) {
        BIGNUM* value = nullptr;
        EVP_PKEY_get_bn_param(_key.get(), name, &value);
        std::string bytes(size_t(BN_num_bytes(value)), '\0');
        BN_bn2bin(value, reinterpret_cast<unsigned char*>(bytes.data()));
        BN_free(value);
        return Base64Url(bytes);
    };
    return {{"keys", Json::array({{{"kty", "RSA"}, {"use", "sig"}, {"alg", "RS256"}, {"kid", _keyId},
                         {"n", number(OSSL_PKEY_PARAM_RSA_N)}, {"e", number(OSSL_PKEY_PARAM_RSA_E)}}})}};
}

}  // namespace Orvanta
