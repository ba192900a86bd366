#include "backend/AccountSecret.h"

#include "core/Files.h"
#include "core/Guid.h"
#include "core/Text.h"
#include "storage/DataFolder.h"
#include "storage/FolderLock.h"

namespace Orvanta {

static std::string Keep(std::string_view name, const std::string& drawn) {
    const FolderLock alone(DataFolder());  // two games may start for the first time together
    const std::string file = PathIn(DataFolder(), name);
    const std::string known = FileExists(file) ? ReadFile(file) : "";
    if (known.size() >= drawn.size()) return known;
    ReplaceFile(file, drawn, 0600);  // a power cut may have left an empty one, with which nobody gets in
    return drawn;
}

std::string AccountSecret(std::string_view server) {
    const std::string_view name = server.substr(server.rfind('/') + 1);  // without "https://"
    return Keep(
        name.empty() ? "account" : Format("account-{0}", name), Format("{0}-{1}", Guid::New(), Guid::New()));
}

std::string DeviceId() {
    return Keep("device", ToText(Guid::New()));
}

}  // namespace Orvanta
