#pragma once

#include <string>

#include "assets/AssetKind.h"

namespace Orvanta {

// The certificate that authenticates a backend. For example, the asset "certificates/world" is loaded from
// the file content/certificates/world.pem.
struct ServerCertificate {
    static constexpr AssetSource Source{.Extension = ".pem"};
    static ServerCertificate FromFile(const AssetFile& file) { return {file.Content}; }

    std::string Text;
};

}  // namespace Orvanta
