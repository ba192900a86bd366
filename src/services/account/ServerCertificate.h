#pragma once

#include <string>

#include "assets/AssetKind.h"

namespace Orvanta {

// The certificate that authenticates a backend: "certificates/world" is content/certificates/world.pem.
struct ServerCertificate {
    static constexpr AssetSource Source{.Extension = ".pem"};
    static ServerCertificate FromFile(const AssetFile& file) { return {file.Content}; }

    std::string Text;
};

}  // namespace Orvanta
