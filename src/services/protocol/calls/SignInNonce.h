#pragma once

#include <string>
#include <string_view>

#include "core/Checksum.h"
#include "core/Text.h"

namespace Orvanta {

// What an account elsewhere vouches for together with its player: a word that only this machine can have drawn, and only for this
// backend. So its ID token is worth nothing to who doesn't have the machine's secret, and whoever runs one backend can't come to
// another with it. `backend` is how the player's game knows it: its address in StageInfo, the mark of its certificate if the player
// has compared that, or nothing for the game's own.
inline std::string SignInNonce(std::string_view secret, std::string_view backend) {
    return Base64Url(Sha256(Format("sign-in nonce:{0}:{1}", backend, secret)));
}

}  // namespace Orvanta
