/*
 * Decodes a signed ID token and checks its signature, issuer and expiration. The constructor only
 * parses the text, into `_jws` and `_claims`. KeyId and Audience can therefore be read before
 * Verify, to find out which key and issuer to pass to it. Failed checks end in RejectToken.
 */
#include "identity/IdToken.h"

#include "store/Account.h"

namespace Orvanta::Backend {

[[noreturn]] static void RejectToken(const char* reason) {
    throw Refusal(grpc::StatusCode::UNAUTHENTICATED, reason);
}

IdToken::IdToken(const std::string& text)
    : _jws(cjose_jws_import(text.data(), text.size(), nullptr), &cjose_jws_release) {
    uint8_t* claims = nullptr;
    size_t size = 0;
    // `claims` then points into memory that `_jws` owns, so it isn't freed here.
    if (!_jws || !cjose_jws_get_plaintext(_jws.get(), &claims, &size, nullptr))
        RejectToken("this isn't an ID token");
    constexpr bool throwsOnError = false;
    _claims = Json::parse(claims, claims + size, nullptr, throwsOnError);
    // Without exceptions, malformed JSON gives a discarded value, which isn't an object either, so
    // this test covers both cases.
    if (!_claims.is_object()) RejectToken("the ID token has no claims");
}

std::string IdToken::Header(const char* name) const {
    const char* value = cjose_header_get(cjose_jws_get_protected(_jws.get()), name, nullptr);
    return value ? value : "";
}

std::string IdToken::KeyId() const {
    return Header(CJOSE_HDR_KID);
}

std::string IdToken::Audience() const {
    const Json& audience = Member(_claims, "aud");
    // The claim may be a string or an array: "a" and ["a"] both give "a", but ["a", "b"] gives an
    // empty string.
    const Json& single = audience.is_array() && audience.size() == 1 ? audience[0] : audience;
    return single.is_string() ? single.get<std::string>() : "";
}

// Accepts only the algorithm RS256. The token itself names its algorithm, so an attacker could otherwise
// choose "none", which needs no signature, or one that uses the public key as a shared secret.
bool IdToken::IsSignedWith(const std::string& key) const {
    if (Header(CJOSE_HDR_ALG) != CJOSE_HDR_ALG_RS256) return false;
    const std::unique_ptr<cjose_jwk_t, bool (*)(cjose_jwk_t*)> publicKey(
        cjose_jwk_import(key.data(), key.size(), nullptr), &cjose_jwk_release);
    return publicKey && cjose_jwk_get_kty(publicKey.get(), nullptr) == CJOSE_JWK_KTY_RSA &&
           cjose_jws_verify(_jws.get(), publicKey.get(), nullptr);
}

std::string IdToken::Nonce() const {
    return Read(_claims, "nonce", "");
}

IdToken::Subject IdToken::Verify(const std::string& key, std::string_view issuer, Moment now) const {
    // Comes first, because the claims below prove nothing until the signature is verified.
    if (!IsSignedWith(key)) RejectToken("the ID token's signature is wrong");
    const std::string tokenIssuer = Read(_claims, "iss", "");  // Google may leave out the "https://"
    if (tokenIssuer != issuer && "https://" + tokenIssuer != issuer)
        RejectToken("the ID token was issued by another service");
    // A missing `exp` counts as 0, the year 1970, and so as expired. A token with `exp` 1000 is
    // accepted until just before second 1000.
    const Moment expiration(std::chrono::seconds(Read(_claims, "exp", int64_t(0))));
    if (expiration <= now) RejectToken("the ID token has expired");
    Subject subject{.Id = Read(_claims, "sub", ""), .Email = {}};
    // A missing `email_verified` counts as false. The sign-in still succeeds, but without an
    // email.
    const bool isEmailVerified = Read(_claims, "email_verified", false);
    if (isEmailVerified) subject.Email = Read(_claims, "email", "");
    if (subject.Id.empty()) RejectToken("the ID token has no subject");
    return subject;
}

}  // namespace Orvanta::Backend
