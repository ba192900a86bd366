#include "content/AssetManager.h"

#include <algorithm>
#include <filesystem>
#include <set>

#include "account/BackendLink.h"
#include "assets/Assets.h"
#include "assets/ContentFolders.h"
#include "assets/OfferedContent.h"
#include "content/CheckContent.h"
#include "content/FetchedFolder.h"
#include "core/Clock.h"
#include "core/Files.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "data/constants/FetchedContentConsts.h"
#include "data/regions/StageInfo.h"
#include "events/EventBus.h"
#include "loop/DesktopEvents.h"
#include "storage/DataFolder.h"
#include "tasks/Waits.h"

namespace Orvanta {

namespace {

// The localization keys of the messages for the player.
constexpr std::string_view damagedTextKey = "content_damaged", tooLargeTextKey = "content_too_large",
                           diskFullTextKey = "content_no_room";

// Throws UnusableContent if the content is larger than allowed.
void RequireAcceptableSize(const Catalogue& catalogue) {
    const auto& limits = *DataManager::FetchedContentConsts;
    const auto isFileTooLarge = [&](const auto& entry) {
        return entry.second.Size > size_t(limits.MaxBytesPerFile);
    };
    const size_t bytes = catalogue.Bytes(), fileCount = catalogue.Files.size();
    const bool isTooLarge = fileCount > size_t(limits.MaxFiles) || bytes > size_t(limits.MaxBytes) ||
                            std::ranges::any_of(catalogue.Files, isFileTooLarge);
    if (isTooLarge)
        throw UnusableContent(
            tooLargeTextKey, Format("the content is too large: {0} files, {1} bytes", fileCount, bytes));
}

// Throws UnusableContent if the disk hasn't enough free space for this number of bytes.
void RequireFreeSpace(size_t bytes) {
    constexpr size_t reserve = 50 << 20;  // bytes that must stay free for other files of the game
    MakeFolder(DataFolder());
    if (std::filesystem::space(DataFolder()).available < bytes + reserve)
        throw UnusableContent(diskFullTextKey, Format("the disk has no space for {0} bytes", bytes));
}

// Adds the files that are already on this device to the folder. Returns the paths of the other files, which
// must be downloaded. Throws UnusableContent if the disk hasn't enough free space for them.
std::set<std::string> ReuseLocalFiles(const FetchedFolder& folder, const Catalogue& catalogue) {
    std::set<std::string> missingFiles;
    size_t missingBytes = 0;
    for (const auto& [path, file] : catalogue.Files) {
        if (!folder.ReuseLocalFile(path)) {
            missingFiles.insert(path);
            missingBytes += file.Size;
        }
        // This check isn't only made after the loop, because reused files may fill the disk: they are copied
        // if the file system can't link them.
        RequireFreeSpace(missingBytes);
    }
    return missingFiles;
}

// Returns the path of the catalogue that was last used for this server. The file name is a hash, because
// `serverName` may be a URL.
std::string StoredCataloguePath(const std::string& serverName) {
    return Format("{0}/content/{1}.json", DataFolder(), HexOfSha256(serverName));
}

// Loads the game's own content, and the additions of a server, which are in `folder`. If `folder` is empty,
// loads the player's own additions instead. The environment variable ORVANTA_CONTENT lists their folders.
void LoadContent(const std::string& folder) {
    UseFetchedContent(folder);
    Assets().ReloadFolders();
    KeepTables();  // open screens have pointers to their rows
    const auto regions = *DataManager::StageInfo;
    DataManager::Load();
    DataManager::StageInfo.Replace(regions);  // a server's content can't change the regions
}

}  // namespace

UnusableContent::UnusableContent(std::string_view textKey, const std::string& message)
    : std::runtime_error(message),
      TextKey(textKey) {}

Task<> AssetManager::UseServerContent(std::string serverName, ContentFetcher server, Progress progress) {
    const double startTime = Time().UnscaledNow();
    const Task<Catalogue> catalogueDownload = FetchCatalogue(server);
    const Catalogue catalogue = co_await catalogueDownload;
    const auto newFolder = std::make_shared<FetchedFolder>(catalogue);
    const bool isAlreadyDownloaded = newFolder->IsComplete();
    if (!isAlreadyDownloaded) {
        // Old downloads are deleted before each new one, not only after it has succeeded. Otherwise,
        // unfinished downloads could fill the disk if the server's content changes again and again.
        FetchedFolder::DeleteOldDownloadsExcept(newFolder->Path(), _currentFolder);
        RequireAcceptableSize(catalogue);
        const Task<> download = DownloadMissingFiles(newFolder, server, catalogue, std::move(progress));
        co_await download;
        newFolder->MarkComplete();
        ConsoleLog(Format("DownloadAssetBundle: {0}s", float(Time().UnscaledNow() - startTime)));
    }
    UseFolder(newFolder->Path());
    _server = server;
    ReplaceFile(StoredCataloguePath(serverName), catalogue.ToText());  // for UseStoredContent
    FetchedFolder::DeleteOldDownloadsExcept(newFolder->Path());  // the previous content isn't used any more
}

// Downloads several small files at the same time, because waiting for the server takes longer than the
// transfer of a small file. A large file is downloaded alone.
Task<> AssetManager::DownloadMissingFiles(
    std::shared_ptr<FetchedFolder> folder, ContentFetcher server, Catalogue catalogue, Progress progress) {
    const std::set<std::string> missingFiles = ReuseLocalFiles(*folder, catalogue);
    // Simple web servers only accept a few connections at the same time. They would delay further connections
    // by about a second.
    constexpr size_t maxDownloads = 6, maxBytesAtOnce = 1 << 20;
    // When the download of a file fails, this coroutine ends, but the other downloads continue. They must not
    // report progress any more, so they only have a weak pointer to the callback `progress`.
    const auto sharedProgress = std::make_shared<Progress>(std::move(progress));
    const float fileCount = float(catalogue.Files.size());
    float nextFileIndex = 0;
    std::vector<Task<>> downloads;  // those in progress
    size_t bytesInProgress = 0;
    for (const auto& [path, file] : catalogue.Files) {
        const float fileIndex = nextFileIndex++;
        const auto onProgress = [=, weakProgress = std::weak_ptr(sharedProgress)](float fraction) {
            const float position = fileIndex + fraction;
            const auto report = weakProgress.lock();
            if (report && *report) (*report)(position, fileCount, position / fileCount);
        };
        onProgress(0);
        if (!missingFiles.contains(path)) continue;
        if (downloads.size() == maxDownloads || bytesInProgress + file.Size > maxBytesAtOnce) {
            co_await All(downloads);
            downloads.clear();
            bytesInProgress = 0;
        }
        downloads.push_back(FetchFile(folder, server, path, file, onProgress));
        bytesInProgress += file.Size;
    }
    co_await All(downloads);
}

// Returns one catalogue with the files of all catalogues on the server.
Task<Catalogue> AssetManager::FetchCatalogue(ContentFetcher server) {
    constexpr size_t maxSize = 4 << 20;  // bytes
    constexpr double timeout = 60;       // seconds; not longer, because the player sees no progress
    Catalogue catalogue;
    for (const std::string_view path : OfferedContent::CataloguePaths) {
        const auto download = std::make_shared<Download>(Download{std::string(path), maxSize});
        const Task<> fetch = Within(timeout, Fetch(server, download));
        co_await fetch;
        try {
            catalogue.Files.merge(Catalogue::FromText(download->Bytes).Files);
        } catch (const std::exception& error) {
            throw UnusableContent(damagedTextKey, error.what());
        }
    }
    co_return catalogue;
}

// Like Fetch, but continues the download after an error, up to the maximum number of tries.
static Task<> FetchWithRetries(ContentFetcher server, std::shared_ptr<Download> download) {
    const auto& limits = *DataManager::FetchedContentConsts;
    for (int tryNumber = 1;; ++tryNumber) {
        const Task<> fetch = Fetch(server, download);
        try {
            co_await fetch;
            co_return;
        } catch (const std::exception&) {
            if (tryNumber >= limits.Tries) throw;
        }
        co_await UnscaledDelay(limits.Pause);
    }
}

Task<> AssetManager::FetchFile(std::shared_ptr<FetchedFolder> folder, ContentFetcher server, std::string path,
    Catalogue::File expected, std::function<void(float fraction)> onProgress) {
    const auto download =
        std::make_shared<Download>(Download{.Path = OfferedContent::PathOnServer(expected.Checksum),
            .MaxSize = expected.Size,
            .Bytes = folder->ReadPartialFile(path)});  // if an earlier download was interrupted
    download->OnPartReceived = [folder, path, onProgress, fileSize = float(expected.Size)](
                                   const std::string& bytesSoFar) {
        folder->UpdatePartialFile(path, bytesSoFar);
        onProgress(float(bytesSoFar.size()) / fileSize);
    };
    const Task<> fetch = FetchWithRetries(server, download);
    co_await fetch;
    folder->DeletePartialFile(path);  // even if the file is damaged, so that the next download begins anew
    if (HexOfSha256(download->Bytes) != expected.Checksum)
        throw UnusableContent(
            damagedTextKey, Format("{0} has another checksum than its catalogue says", path));
    folder->Store(path, download->Bytes);
}

bool AssetManager::UseStoredContent(const std::string& serverName) {
    const std::string cataloguePath = StoredCataloguePath(serverName);
    if (!FileExists(cataloguePath)) return false;
    const FetchedFolder folder(Catalogue::FromText(ReadFile(cataloguePath)));
    if (!folder.IsComplete()) return false;
    UseFolder(folder.Path());
    _server = {};  // the server can't be reached
    return true;
}

void AssetManager::UseOwnContent() {
    const std::string noAdditions;
    UseFolder(noAdditions);
    _server = {};
}

Task<bool> AssetManager::HasChanged() const {
    if (!_server) co_return false;
    const Task<Catalogue> catalogueDownload = FetchCatalogue(_server);
    try {
        const Catalogue catalogue = co_await catalogueDownload;
        co_return FetchedFolder(catalogue).Path() != _currentFolder;
    } catch (const std::exception&) {
        co_return false;
    }
}

// Like LoadContent, but throws an error if a server's files cause problems. Ignores problems that existed
// before this call: they may come from the game's own tables, which LoadContent loads together with the
// server's files.
static void LoadAndCheckContent(const std::string& folder) {
    const std::vector<std::string> previousProblems = DataManager::Problems();
    LoadContent(folder);
    const bool usesPlayersAdditions = folder.empty();
    if (usesPlayersAdditions) return;  // their problems don't stop the game
    std::vector<std::string> problems = DataManager::Problems();
    const auto isOldProblem = [&](const std::string& problem) {
        return std::ranges::count(previousProblems, problem) > 0;
    };
    std::erase_if(problems, isOldProblem);
    if (problems.empty()) problems = CheckContent();  // checks the files that aren't tables
    if (!problems.empty()) throw std::runtime_error(Join(problems, "\n"));
}

// Calls LoadAndCheckContent. If that fails, restores the previous content and throws UnusableContent.
void AssetManager::UseFolder(const std::string& folder) {
    if (folder == _currentFolder) return;
    // The certificates of some backends may be among the player's own additions. They must be loaded before a
    // server's content replaces these additions.
    BackendLink::Instance().LoadCertificates();
    try {
        LoadAndCheckContent(folder);
    } catch (const std::exception& error) {
        LoadContent(_currentFolder);
        throw UnusableContent(damagedTextKey, error.what());
    }
    _currentFolder = folder;
    BackendLink::Instance().StopOwnBackend();  // the next call starts a backend that reads the new content
    Post(LanguageEvent{});                     // the new content may have other texts
}

}  // namespace Orvanta
