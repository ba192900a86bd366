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

constexpr std::string_view asideEnding = ".new";

std::string Root() {
    return DataFolder() + "/content";
}

std::vector<std::string> Folders() {
    std::vector<std::string> folders;
    std::error_code none;
    for (const fs::directory_entry& entry : fs::directory_iterator(Root(), none))
        if (entry.is_directory(none)) folders.push_back(entry.path());
    return folders;
}

bool IsRight(const std::string& path, const Catalogue::File& file) {
    std::error_code none;
    return FileExists(path) && fs::file_size(path, none) == file.Size &&
           HexOfSha256(ReadFile(path)) == file.Checksum;
}

// Returns the path of this file in the game's own content. The folder "official-maps" isn't in `content` but
// next to it, because it is generated.
std::string GamesOwn(const std::string& path) {
    const std::string folder = path.substr(0, path.find('/'));
    const std::string own = FolderNearProgram("content");
    return fs::is_directory(PathIn(own, folder))
               ? PathBelow(own, path)
               : PathBelow(FolderNearProgram(folder), path.substr(folder.size() + 1));
}

void Share(const std::string& from, const std::string& to) {
    MakeFolder(fs::path(to).parent_path());
    std::error_code error;
    fs::create_hard_link(from, to, error);  // saves space if the file system supports it
    if (error) ReplaceFile(to, ReadFile(from));
}

size_t BytesIn(const std::string& folder) {
    size_t bytes = 0;
    std::error_code none;
    for (const std::string& file : ListFilesBelow(folder))
        bytes += fs::file_size(PathBelow(folder, file), none);
    return bytes;
}

}  // namespace

FetchedFolder::FetchedFolder(Catalogue catalogue) : _catalogue(std::move(catalogue)) {
    constexpr size_t enough = 32;  // hexadecimal digits
    _path = PathIn(Root(), HexOfSha256(_catalogue.ToText()).substr(0, enough));
    _aside = _path + std::string(asideEnding);
}

bool FetchedFolder::IsComplete() const {
    if (!fs::is_directory(_path) || ListFilesBelow(_path).size() != _catalogue.Files.size()) return false;
    const auto isRight = [this](const auto& entry) {
        return IsRight(PathBelow(_path, entry.first), entry.second);
    };
    return std::ranges::all_of(_catalogue.Files, isRight);
}

void FetchedFolder::Complete() {
    const FolderLock alone(Root());
    if (IsComplete()) return DeleteFolder(_aside);  // another game has completed it meanwhile
    DeleteFolder(_path);
    MakeFolder(_aside);
    for (const std::string& file : ListFilesBelow(_aside))  // such as temporary files of a game that crashed
        if (!_catalogue.Files.contains(file)) DeleteFile(PathBelow(_aside, file));
    fs::rename(_aside, _path);
}

bool FetchedFolder::Has(const std::string& path) const {
    const FolderLock alone(Root());
    const Catalogue::File& file = _catalogue.Files.at(path);
    const std::string wanted = PathBelow(_aside, path);
    if (IsRight(wanted, file)) return true;
    std::vector<std::string> others{GamesOwn(path)};
    for (const std::string& folder : Folders()) others.push_back(PathBelow(folder, path));
    const auto found =
        std::ranges::find_if(others, [&](const std::string& other) { return IsRight(other, file); });
    if (found == others.end()) return false;
    DeleteFile(wanted);
    Share(*found, wanted);
    return true;
}

void FetchedFolder::Keep(const std::string& path, std::string_view content) {
    if (HexOfSha256(content) != _catalogue.Files.at(path).Checksum)
        throw std::runtime_error(Format("{0} isn't what its catalogue says", path));
    const FolderLock alone(Root());
    const std::string file = PathBelow(_aside, path);
    // Doesn't wait until the data is on the disk, which would take long for many files. If a power cut
    // damages the file, its checksum is wrong, and it is downloaded again.
    DeleteFile(file);
    MakeFolder(fs::path(file).parent_path());
    AppendToFile(file, content);
}

std::string FetchedFolder::PartialFile(const std::string& path) const {
    const FolderLock alone(Root());
    const std::string file = PlaceOfBegun(path);
    const bool canGoOn = FileExists(file) && fs::file_size(file) < _catalogue.Files.at(path).Size;
    return canGoOn ? ReadFile(file) : "";
}

void FetchedFolder::KeepPartialFile(const std::string& path, std::string_view content) const {
    const FolderLock alone(Root());
    const std::string file = PlaceOfBegun(path);
    MakeFolder(_aside + "/begun");
    const size_t known = FileExists(file) ? fs::file_size(file) : 0;
    if (known < content.size()) AppendToFile(file, content.substr(known));
}

void FetchedFolder::DeletePartialFile(const std::string& path) const {
    const FolderLock alone(Root());
    DeleteFile(PlaceOfBegun(path));
}

std::string FetchedFolder::PlaceOfBegun(const std::string& path) const {
    return PathIn(_aside + "/begun", _catalogue.Files.at(path).Checksum);
}

void FetchedFolder::DeleteOthers() const {
    const FolderLock alone(Root());
    const auto now = fs::file_time_type::clock::now();
    std::error_code none;
    if (fs::is_directory(_path)) fs::last_write_time(_path, now, none);  // marks it as used
    std::vector<std::pair<fs::file_time_type, std::string>> others;
    for (const std::string& folder : Folders())
        if (folder != _path) others.emplace_back(fs::last_write_time(folder, none), folder);
    std::ranges::sort(others, std::greater());
    const auto& limits = *DataManager::FetchedContentConsts;
    size_t bytes = BytesIn(_path);
    for (const auto& [used, folder] : others) {
        bytes += BytesIn(folder);
        const bool isOld = now - used > std::chrono::hours(24 * limits.KeptDays);
        if (isOld || bytes > size_t(limits.KeptBytes)) DeleteFolder(folder);
    }
}

}  // namespace Orvanta
