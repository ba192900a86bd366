#include "storage/DataFolder.h"

#include <pwd.h>
#include <unistd.h>

#include <algorithm>
#include <cerrno>
#include <cstdlib>
#include <filesystem>

#include "core/Files.h"
#include "core/GameInstance.h"

namespace Orvanta {

namespace {

PerGameInstance<std::string> dataFolder;

std::string EnvironmentVariable(const char* name) {
    const char* value = std::getenv(name);
    return value ? value : "";
}

std::string HomeFolder() {
    if (const std::string home = EnvironmentVariable("HOME"); !home.empty()) return home;
    const passwd* user = getpwuid(getuid());
    return user ? user->pw_dir : "";
}

std::string DefaultFolder() {
    if (const std::string data = EnvironmentVariable("ORVANTA_DATA"); !data.empty()) return data;
    // By the desktop's convention, a relative path in XDG_DATA_HOME must be ignored.
    if (const std::string data = EnvironmentVariable("XDG_DATA_HOME"); data.starts_with('/'))
        return data + "/orvanta";
    return HomeFolder() + "/.local/share/orvanta";
}

}  // namespace

const std::string& DataFolder() {
    if (dataFolder->empty()) SetDataFolder(DefaultFolder());
    return *dataFolder;
}

bool CanWriteDataFolder() {
    constexpr size_t neededBytes = 1 << 20;  // even an empty database needs a large part of that
    const std::string testFile = DataFolder() + "/probe";
    try {
        ReplaceFile(testFile, std::string(neededBytes, ' '));
        DeleteFile(testFile);
        // Check the existing files too: if the game was once started with sudo, some of them belong to root,
        // and the user can't write them.
        const auto isUnwritable = [](const std::filesystem::path& path) {
            return access(path.c_str(), W_OK) != 0 && errno == EACCES;
        };
        const std::filesystem::recursive_directory_iterator files(DataFolder());
        return std::none_of(begin(files), end(files), isUnwritable);
    } catch (const std::exception&) {
        return false;
    }
}

void SetDataFolder(std::string path) {
    std::error_code ignored;  // if this fails, writing a file there will throw
    if (std::filesystem::create_directories(path, ignored))
        std::filesystem::permissions(path, std::filesystem::perms::owner_all, ignored);
    *dataFolder = std::move(path);
}

}  // namespace Orvanta
