#pragma once

#include <openssl/ssl.h>

#include <string>

namespace Orvanta::Backend {

// The TLS certificate of this backend and its private key, both as PEM.
struct Certificate {
    std::string Key;   // secret
    std::string Text;  // the certificate, which clients trust

    // Creates a self-signed certificate for 127.0.0.1.
    static Certificate New();
    // Loads key.pem and certificate.pem from the folder. Creates new ones if they are missing or don't belong
    // together. Only one process may call this at a time.
    static Certificate LoadOrCreate(const std::string& folder);

    void UseIn(SSL_CTX& tls) const;  // throws if key and certificate don't belong together

private:
    bool IsPair() const;  // returns whether key and certificate belong together
};

}  // namespace Orvanta::Backend
