#include "matches/ServerPass.h"

#include "core/Files.h"
#include "core/Text.h"
#include "store/Secrets.h"

namespace Orvanta::Backend {

// The file has the pass in its first line, and then the certificate:
//
//     ORVANTA_SERVER_PASS=0123456789abcdef...
//     -----BEGIN CERTIFICATE-----
//     ...
std::string LoadOrCreateServerPass(const std::string& folder, const std::string& certificate) {
    const std::string file = Format("{0}/{1}", folder, ServerPassFile);
    const std::string beforePass = "ORVANTA_SERVER_PASS=";
    const std::string afterPass = "\n" + certificate;
    if (FileExists(file)) {
        const std::string content = ReadFile(file);
        const std::string pass =
            content.starts_with(beforePass) ? content.substr(beforePass.size(), SecretLength) : "";
        const bool isValid = pass.size() == SecretLength && content == beforePass + pass + afterPass;
        if (isValid) return pass;
    }
    const std::string newPass = NewSecret();
    constexpr unsigned onlyForOwner = 0600;
    ReplaceFile(file, beforePass + newPass + afterPass, onlyForOwner);
    return newPass;
}

}  // namespace Orvanta::Backend
