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

// Returns the folder that contains the folders of all catalogues.
std::string Root() {
    return DataFolder() + "/content";
}

// Returns the folders of all catalogues, including the temporary folders of unfinished downloads.
std::vector<std::string> AllDownloadFolders() {
    std::vector<std::string> folders;
    std::error_code ignored;
    for (const fs::directory_entry& entry : fs::directory_iterator(Root(), ignored))
        if (entry.is_directory(ignored)) folders.push_back(entry.path());
    return folders;
}

// Returns whether the file at this path has the size and checksum from the catalogue.
bool IsIntact(const std::string& path, const Catalogue::File& expected) {
    std::error_code ignored;
    return FileExists(path) && fs::file_size(path, ignored) == expected.Size &&
           HexOfSha256(ReadFile(path)) == expected.Checksum;
}

// Returns the path of this file in the content that ships with the game. The folder "official-maps" isn't in
// the folder `content`: the build generates it in the build folder.
std::string PathInShippedContent(const std::string& path) {
    const std::string content = FolderNearProgram("content");
    const std::string firstFolder = path.substr(0, path.find('/'));
    if (fs::is_directory(PathIn(content, firstFolder))) return PathBelow(content, path);
    const std::string pathInFolder = path.substr(firstFolder.size() + 1);
    return PathBelow(FolderNearProgram(firstFolder), pathInFolder);
}

void LinkOrCopy(const std::string& file, const std::string& newFile) {
    MakeFolder(fs::path(newFile).parent_path());
    std::error_code error;
    fs::create_hard_link(file, newFile, error);  // saves space if the file system supports it
    if (error) ReplaceFile(newFile, ReadFile(file));
}

// Writes the file without waiting until the data is on the disk, because that would take long for many files.
// If a power cut damages the file, its checksum is wrong, and the game downloads it again.
void WriteWithoutFlush(const std::string& file, std::string_view content) {
    DeleteFile(file);
    MakeFolder(fs::path(file).parent_path());
    AppendToFile(file, content);
}

// The modification time of a catalogue's folder is the time at which the game last used it.
void MarkAsUsed(const std::string& folder) {
    std::error_code ignored;
    if (fs::is_directory(folder)) fs::last_write_time(folder, fs::file_time_type::clock::now(), ignored);
}

// Returns all folders except `excludedFolder`, with the time of their last use. The latest comes first.
std::vector<std::pair<fs::file_time_type, std::string>> OtherFoldersLatestFirst(
    const std::string& excludedFolder) {
    std::vector<std::pair<fs::file_time_type, std::string>> folders;
    std::error_code ignored;
    for (const std::string& folder : AllDownloadFolders())
        if (folder != excludedFolder) folders.emplace_back(fs::last_write_time(folder, ignored), folder);
    const auto latestFirst = std::greater();
    std::ranges::sort(folders, latestFirst);
    return folders;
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
    constexpr size_t nameLength = 32;  // the first digits of the hash are sufficient
    _path = PathIn(Root(), HexOfSha256(_catalogue.ToText()).substr(0, nameLength));
    _temporaryPath = _path + std::string(temporaryExtension);
}

bool FetchedFolder::IsComplete() const {
    if (!fs::is_directory(_path) || ListFilesBelow(_path).size() != _catalogue.Files.size()) return false;
    const auto isIntact = [this](const auto& entry) {
        return IsIntact(PathBelow(_path, entry.first), entry.second);
    };
    return std::ranges::all_of(_catalogue.Files, isIntact);
}

void FetchedFolder::MarkComplete() {
    const FolderLock lock(Root());
    if (IsComplete()) return DeleteFolder(_temporaryPath);  // another game has completed it meanwhile
    DeleteFolder(_path);
    MakeFolder(_temporaryPath);
    // A game that has crashed may have left other files, such as unfinished downloads.
    for (const std::string& file : ListFilesBelow(_temporaryPath))
        if (!_catalogue.Files.contains(file)) DeleteFile(PathBelow(_temporaryPath, file));
    fs::rename(_temporaryPath, _path);
}

bool FetchedFolder::ReuseLocalFile(const std::string& path) const {
    const FolderLock lock(Root());
    const Catalogue::File& expected = _catalogue.Files.at(path);
    const std::string target = PathBelow(_temporaryPath, path);
    if (IsIntact(target, expected)) return true;  // it was downloaded before
    std::vector<std::string> candidates{PathInShippedContent(path)};
    for (const std::string& folder : AllDownloadFolders()) candidates.push_back(PathBelow(folder, path));
    const auto localFile = std::ranges::find_if(
        candidates, [&](const std::string& candidate) { return IsIntact(candidate, expected); });
    if (localFile == candidates.end()) return false;
    DeleteFile(target);  // it may be damaged
    LinkOrCopy(*localFile, target);
    return true;
}

void FetchedFolder::Store(const std::string& path, std::string_view content) {
    if (HexOfSha256(content) != _catalogue.Files.at(path).Checksum)
        throw std::runtime_error(Format("{0} has another checksum than its catalogue says", path));
    const FolderLock lock(Root());
    WriteWithoutFlush(PathBelow(_temporaryPath, path), content);
}

std::string FetchedFolder::ReadPartialFile(const std::string& path) const {
    const FolderLock lock(Root());
    const std::string file = PathOfPartialFile(path);
    const bool isPartial = FileExists(file) && fs::file_size(file) < _catalogue.Files.at(path).Size;
    return isPartial ? ReadFile(file) : "";
}

void FetchedFolder::UpdatePartialFile(const std::string& path, std::string_view content) const {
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

void FetchedFolder::DeleteOldDownloadsExcept(const std::string& newFolder, const std::string& folderInUse) {
    const FolderLock lock(Root());
    MarkAsUsed(newFolder);
    const auto& limits = *DataManager::FetchedContentConsts;
    const auto now = fs::file_time_type::clock::now();
    // The loop begins with the folders that were used latest. So if all folders together exceed the limit,
    // those that were used longest ago are deleted.
    size_t totalBytes = BytesIn(newFolder);
    for (const auto& [lastUse, folder] : OtherFoldersLatestFirst(newFolder)) {
        totalBytes += BytesIn(folder);
        const bool isOld = now - lastUse > std::chrono::hours(24 * limits.KeptDays);
        const bool exceedsLimit = totalBytes > size_t(limits.KeptBytes);
        const bool isInUse = folder == folderInUse;  // the game uses it until the new content is complete
        if (!isInUse && (isOld || exceedsLimit)) DeleteFolder(folder);
    }
}

}  // namespace Orvanta
