#include "matches/ServerPass.h"

#include "core/Files.h"
#include "core/Text.h"
#include "store/Secrets.h"

namespace Orvanta::Backend {

// The pass is a secret that all game servers on other machines share. The file has it in the first line, and
// then the certificate:
//
//     ORVANTA_SERVER_PASS=0123456789abcdef...
//     -----BEGIN CERTIFICATE-----
//     ...
std::string LoadOrCreateServerPass(const std::string& folder, const std::string& certificate) {
    const std::string label = "ORVANTA_SERVER_PASS=";
    const auto contentWith = [&](const std::string& pass) { return label + pass + "\n" + certificate; };
    const std::string file = Format("{0}/{1}", folder, ServerPassFile);
    if (FileExists(file)) {
        const std::string content = ReadFile(file);
        const bool hasLabel = content.starts_with(label);
        const std::string pass = hasLabel ? content.substr(label.size(), SecretLength) : "";
        const bool isForThisCertificate = content == contentWith(pass);
        if (pass.size() == SecretLength && isForThisCertificate) return pass;
    }
    // Game servers on other machines have copies of the file. If the certificate has changed, these copies
    // are useless anyway, so the pass can change too.
    const std::string newPass = NewSecret();
    constexpr unsigned onlyForOwner = 0600;
    ReplaceFile(file, contentWith(newPass), onlyForOwner);
    return newPass;
}

}  // namespace Orvanta::Backend
