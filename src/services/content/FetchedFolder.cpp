#include "content/FetchedFolder.h"

#include <algorithm>
#include <filesystem>
#include <vector>

#include "core/Files.h"
#include "core/Text.h"
#include "data/constants/FetchedContentConsts.h"
#include "storage/DataFolder.h"
#include "storage/FolderLock.h"

namespace Orvanta {

namespace fs = std::filesystem;

namespace {

constexpr std::string_view temporaryExtension = ".new";

std::string Root() {
    return DataFolder() + "/content";
}

std::vector<std::string> Folders() {
    std::vector<std::string> folders;
    std::error_code ignored;
    for (const fs::directory_entry& entry : fs::directory_iterator(Root(), ignored))
        if (entry.is_directory(ignored)) folders.push_back(entry.path());
    return folders;
}

bool IsIntact(const std::string& path, const Catalogue::File& file) {
    std::error_code ignored;
    return FileExists(path) && fs::file_size(path, ignored) == file.Size &&
           HexOfSha256(ReadFile(path)) == file.Checksum;
}

// Returns the path of this file in the game's own content. The folder "official-maps" isn't in `content` but
// next to it, because it is generated.
std::string PathInOwnContent(const std::string& path) {
    const std::string folder = path.substr(0, path.find('/'));
    const std::string content = FolderNearProgram("content");
    return fs::is_directory(PathIn(content, folder))
               ? PathBelow(content, path)
               : PathBelow(FolderNearProgram(folder), path.substr(folder.size() + 1));
}

void LinkOrCopy(const std::string& from, const std::string& to) {
    MakeFolder(fs::path(to).parent_path());
    std::error_code error;
    fs::create_hard_link(from, to, error);  // saves space if the file system supports it
    if (error) ReplaceFile(to, ReadFile(from));
}

size_t BytesIn(const std::string& folder) {
    size_t bytes = 0;
    std::error_code ignored;
    for (const std::string& file : ListFilesBelow(folder))
        bytes += fs::file_size(PathBelow(folder, file), ignored);
    return bytes;
}

}  // namespace

FetchedFolder::FetchedFolder(Catalogue catalogue) : _catalogue(std::move(catalogue)) {
    constexpr size_t digits = 32;  // of the hash
    _path = PathIn(Root(), HexOfSha256(_catalogue.ToText()).substr(0, digits));
    _temporaryPath = _path + std::string(temporaryExtension);
}

bool FetchedFolder::IsComplete() const {
    if (!fs::is_directory(_path) || ListFilesBelow(_path).size() != _catalogue.Files.size()) return false;
    const auto isIntact = [this](const auto& entry) {
        return IsIntact(PathBelow(_path, entry.first), entry.second);
    };
    return std::ranges::all_of(_catalogue.Files, isIntact);
}

void FetchedFolder::Complete() {
    const FolderLock lock(Root());
    if (IsComplete()) return DeleteFolder(_temporaryPath);  // another game has completed it meanwhile
    DeleteFolder(_path);
    MakeFolder(_temporaryPath);
    // There may be temporary files of a game that has crashed.
    for (const std::string& file : ListFilesBelow(_temporaryPath))
        if (!_catalogue.Files.contains(file)) DeleteFile(PathBelow(_temporaryPath, file));
    fs::rename(_temporaryPath, _path);
}

bool FetchedFolder::Has(const std::string& path) const {
    const FolderLock lock(Root());
    const Catalogue::File& file = _catalogue.Files.at(path);
    const std::string wanted = PathBelow(_temporaryPath, path);
    if (IsIntact(wanted, file)) return true;
    std::vector<std::string> candidates{PathInOwnContent(path)};
    for (const std::string& folder : Folders()) candidates.push_back(PathBelow(folder, path));
    const auto found = std::ranges::find_if(
        candidates, [&](const std::string& candidate) { return IsIntact(candidate, file); });
    if (found == candidates.end()) return false;
    DeleteFile(wanted);
    LinkOrCopy(*found, wanted);
    return true;
}

void FetchedFolder::Store(const std::string& path, std::string_view content) {
    if (HexOfSha256(content) != _catalogue.Files.at(path).Checksum)
        throw std::runtime_error(Format("{0} has another checksum than its catalogue says", path));
    const FolderLock lock(Root());
    const std::string file = PathBelow(_temporaryPath, path);
    // Doesn't wait until the data is on the disk, which would take long for many files. If a power cut
    // damages the file, its checksum is wrong, and it is downloaded again.
    DeleteFile(file);
    MakeFolder(fs::path(file).parent_path());
    AppendToFile(file, content);
}

std::string FetchedFolder::ReadPartialFile(const std::string& path) const {
    const FolderLock lock(Root());
    const std::string file = PathOfPartialFile(path);
    const bool canContinue = FileExists(file) && fs::file_size(file) < _catalogue.Files.at(path).Size;
    return canContinue ? ReadFile(file) : "";
}

void FetchedFolder::StorePartialFile(const std::string& path, std::string_view content) const {
    const FolderLock lock(Root());
    const std::string file = PathOfPartialFile(path);
    MakeFolder(_temporaryPath + "/begun");
    const size_t storedSize = FileExists(file) ? fs::file_size(file) : 0;
    if (storedSize < content.size()) AppendToFile(file, content.substr(storedSize));
}

void FetchedFolder::DeletePartialFile(const std::string& path) const {
    const FolderLock lock(Root());
    DeleteFile(PathOfPartialFile(path));
}

std::string FetchedFolder::PathOfPartialFile(const std::string& path) const {
    return PathIn(_temporaryPath + "/begun", _catalogue.Files.at(path).Checksum);
}

void FetchedFolder::DeleteOthers() const {
    const FolderLock lock(Root());
    const auto now = fs::file_time_type::clock::now();
    std::error_code ignored;
    if (fs::is_directory(_path)) fs::last_write_time(_path, now, ignored);  // marks it as used
    std::vector<std::pair<fs::file_time_type, std::string>> others;
    for (const std::string& folder : Folders())
        if (folder != _path) others.emplace_back(fs::last_write_time(folder, ignored), folder);
    std::ranges::sort(others, std::greater());
    const auto& limits = *DataManager::FetchedContentConsts;
    size_t bytes = BytesIn(_path);
    for (const auto& [lastUse, folder] : others) {
        bytes += BytesIn(folder);
        const bool isOld = now - lastUse > std::chrono::hours(24 * limits.KeptDays);
        if (isOld || bytes > size_t(limits.KeptBytes)) DeleteFolder(folder);
    }
}

}  // namespace Orvanta
