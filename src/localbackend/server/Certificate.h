#pragma once

#include <openssl/ssl.h>

#include <string>

namespace Orvanta::Backend {

// By which clients know that they talk to this backend, and nobody listens in.
struct Certificate {
    std::string Key;   // stays here
    std::string Text;  // what clients trust

    // For this machine, signed by itself.
    static Certificate New();
    // The one in that folder: key.pem and certificate.pem. Made at the first start, and anew if they don't belong
    // together. For one process at a time.
    static Certificate In(const std::string& folder);

    void ShowWith(SSL_CTX& tls) const;  // to who comes in

private:
    bool IsPair() const;
};

}  // namespace Orvanta::Backend
