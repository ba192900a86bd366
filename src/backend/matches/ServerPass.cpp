#include "matches/ServerPass.h"

#include "core/Files.h"
#include "core/Text.h"
#include "store/Secrets.h"

namespace Orvanta::Backend {

std::string ServerPassIn(const std::string& folder, const std::string& certificate) {
    const std::string file = Format("{0}/{1}", folder, ServerPassFile);
    const std::string prefix = "ORVANTA_SERVER_PASS=", suffix = "\n" + certificate;
    if (FileExists(file)) {
        const std::string content = ReadFile(file);
        const size_t length = NewSecret().size();
        if (content.size() == prefix.size() + length + suffix.size() && content.starts_with(prefix) &&
            content.ends_with(suffix))
            return content.substr(prefix.size(), length);
    }
    const std::string key = NewSecret();
    ReplaceFile(file, prefix + key + suffix, 0600);
    return key;
}

}  // namespace Orvanta::Backend
