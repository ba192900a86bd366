#include "matches/ServerPass.h"

#include "core/Files.h"
#include "core/Text.h"
#include "store/Secrets.h"

namespace Orvanta::Backend {

std::string ServerPassIn(const std::string& folder, const std::string& certificate) {
    const std::string file = Format("{0}/{1}", folder, ServerPassFile);
    const std::string begin = "ORVANTA_SERVER_PASS=", end = "\n" + certificate;
    if (FileExists(file)) {
        const std::string known = ReadFile(file);
        const size_t length = NewSecret().size();
        if (known.size() == begin.size() + length + end.size() && known.starts_with(begin) &&
            known.ends_with(end))
            return known.substr(begin.size(), length);
    }
    const std::string key = NewSecret();
    ReplaceFile(file, begin + key + end, 0600);
    return key;
}

}  // namespace Orvanta::Backend
