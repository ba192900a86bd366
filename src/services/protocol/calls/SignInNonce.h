#pragma once

#include <string>
#include <string_view>

#include "core/Checksum.h"
#include "core/Text.h"

namespace Orvanta {

// Returns the nonce with which a client requests an ID token from an external service. The nonce binds the
// token to the client's secret, so that a stolen token is useless without the secret. The nonce also binds
// the token to one backend, so that the owner of this backend can't use the token to sign in at another one.
//
// `backendName` is the address in StageInfo for the backend of a region, the fingerprint of the certificate
// for a home server, and an empty text for the game's own backend.
inline std::string SignInNonce(std::string_view secret, std::string_view backendName) {
    return Base64Url(Sha256(Format("sign-in nonce:{0}:{1}", backendName, secret)));
}

}  // namespace Orvanta
