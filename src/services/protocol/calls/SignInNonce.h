#pragma once

#include <string>
#include <string_view>

#include "core/Checksum.h"

namespace Orvanta {

// What an account elsewhere vouches for together with its player: a word that only this machine can have drawn. So its
// ID token is worth nothing to anybody who doesn't have the machine's secret too.
inline std::string SignInNonce(std::string_view secret) {
    return Base64Url(Sha256("sign-in nonce:" + std::string(secret)));
}

}  // namespace Orvanta
