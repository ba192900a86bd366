#include "backend/AccountSecret.h"

#include "core/Files.h"
#include "core/Guid.h"
#include "core/Text.h"
#include "storage/DataFolder.h"
#include "storage/FolderLock.h"

namespace Orvanta {

std::string AccountSecret() {
    const FolderLock alone(DataFolder());  // two games may start for the first time together
    const std::string file = DataFolder() + "/account";
    if (!FileExists(file)) ReplaceFile(file, Format("{0}-{1}", Guid::New(), Guid::New()), 0600);
    return ReadFile(file);
}

}  // namespace Orvanta
