#pragma once

#include <string>
#include <string_view>

#include "core/Checksum.h"
#include "core/Text.h"

namespace Orvanta {

// Returns the nonce with which a client requests an ID token from an external service. It binds the token to
// the client's secret and to one backend. So a stolen token is useless without the secret, and the owner of
// one backend can't use it to sign in at another. `backend` is the name by which the client knows the
// backend: its address in StageInfo, the fingerprint of its certificate for a home server, or an empty text
// for the game's own.
inline std::string SignInNonce(std::string_view secret, std::string_view backend) {
    return Base64Url(Sha256(Format("sign-in nonce:{0}:{1}", backend, secret)));
}

}  // namespace Orvanta
