/*
 * Keeps one temporary folder for the whole process, from which FreshFolder hands out subfolders
 * named 1, 2 and so on.
 */
#include "support/FreshFolder.h"

#include <unistd.h>

#include <cstdlib>
#include <filesystem>

namespace Orvanta {

namespace {

struct TestFolder {
    std::string path = std::filesystem::temp_directory_path() / "orvanta-tests-XXXXXX";
    int folderCount = 0;
    const pid_t owner = getpid();  // tests may fork, and a child must not delete the folder

    TestFolder() {
        // mkdtemp writes the name it chose over the six X in path, so the lines below see the real
        // folder.
        if (!mkdtemp(path.data())) std::abort();
        setenv("ORVANTA_DATA", (path + "/data").c_str(), true);
    }
    ~TestFolder() {
        if (getpid() == owner) std::filesystem::remove_all(path);
    }
} folder;

}  // namespace

std::string FreshFolder() {
    const std::string newFolder = folder.path + "/" + std::to_string(++folder.folderCount);
    std::filesystem::create_directory(newFolder);
    return newFolder;
}

}  // namespace Orvanta
