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
    const auto contentWith = [&certificate](const std::string& pass) {
        return "ORVANTA_SERVER_PASS=" + pass + "\n" + certificate;
    };
    const std::string file = Format("{0}/{1}", folder, ServerPassFile);
    if (FileExists(file)) {
        const std::string content = ReadFile(file);
        const size_t passBegin = content.find('=') + 1;  // 0 if there is no '='; then the pass isn't valid
        const std::string pass = content.substr(passBegin, SecretLength);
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
