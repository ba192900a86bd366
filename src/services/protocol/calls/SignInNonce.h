#pragma once

#include <string>
#include <string_view>

#include "core/Checksum.h"
#include "core/Text.h"

namespace Orvanta {

// Returns the nonce with which a client requests an ID token from an external service. The nonce binds the
// token to the client's secret and to one backend. So a stolen token is useless without the secret, and the
// owner of a backend can't use the tokens of its players to sign in at another backend. `backendName` is the
// address of the backend in StageInfo, the fingerprint of the certificate for a home server, or an empty text
// for the game's own backend.
inline std::string SignInNonce(std::string_view secret, std::string_view backendName) {
    return Base64Url(Sha256(Format("sign-in nonce:{0}:{1}", backendName, secret)));
}

}  // namespace Orvanta
