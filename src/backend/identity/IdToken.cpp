#include "identity/IdToken.h"

#include "store/Account.h"

namespace Orvanta::Backend {

[[noreturn]] static void Refuse(const char* why) {
    throw Refusal(grpc::StatusCode::UNAUTHENTICATED, why);
}

IdToken::IdToken(const std::string& text)
    : _signed(cjose_jws_import(text.data(), text.size(), nullptr), &cjose_jws_release) {
    uint8_t* claims = nullptr;
    size_t size = 0;
    if (!_signed || !cjose_jws_get_plaintext(_signed.get(), &claims, &size, nullptr))
        Refuse("this is no ID token");
    _claims = Json::parse(claims, claims + size, nullptr, false);
    if (!_claims.is_object()) Refuse("the ID token says nothing");
}

std::string IdToken::Header(const char* name) const {
    const char* value = cjose_header_get(cjose_jws_get_protected(_signed.get()), name, nullptr);
    return value ? value : "";
}

std::string IdToken::KeyId() const {
    return Header(CJOSE_HDR_KID);
}

std::string IdToken::Audience() const {
    const Json& audience = Member(_claims, "aud");
    const Json& only = audience.is_array() && audience.size() == 1 ? audience[0] : audience;
    return only.is_string() ? only.get<std::string>() : "";
}

// Accepts only RS256. The token names the algorithm itself, and there are some with which anybody could sign
// with the public key, or omit the signature.
bool IdToken::IsSignedBy(const std::string& key) const {
    if (Header(CJOSE_HDR_ALG) != CJOSE_HDR_ALG_RS256) return false;
    const std::unique_ptr<cjose_jwk_t, bool (*)(cjose_jwk_t*)> known(
        cjose_jwk_import(key.data(), key.size(), nullptr), &cjose_jwk_release);
    return known && cjose_jwk_get_kty(known.get(), nullptr) == CJOSE_JWK_KTY_RSA &&
           cjose_jws_verify(_signed.get(), known.get(), nullptr);
}

std::string IdToken::Nonce() const {
    return Read(_claims, "nonce", "");
}

IdToken::Person IdToken::Verify(const std::string& key, std::string_view issuer, Moment now) const {
    const std::string from = Read(_claims, "iss", "");  // Google may leave out the "https://"
    if (!IsSignedBy(key)) Refuse("the ID token is forged");
    if (from != issuer && "https://" + from != issuer) Refuse("the ID token comes from somebody else");
    if (Read(_claims, "exp", int64_t(0)) <= now.time_since_epoch().count()) Refuse("the ID token is too old");
    const Person person{
        Read(_claims, "sub", ""), Read(_claims, "email_verified", false) ? Read(_claims, "email", "") : ""};
    if (person.Id.empty()) Refuse("the ID token names nobody");
    return person;
}

}  // namespace Orvanta::Backend
