#include "content/AssetManager.h"

#include <algorithm>
#include <filesystem>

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

constexpr std::string_view damaged = "content_damaged", tooLarge = "content_too_large",
                           noRoom = "content_no_room";

void CheckSize(const Catalogue& catalogue) {
    const auto& limits = *DataManager::FetchedContentConsts;
    const auto isTooLarge = [&](const auto& entry) {
        return entry.second.Size > size_t(limits.MostBytesOfFile);
    };
    const size_t bytes = catalogue.Bytes(), files = catalogue.Files.size();
    if (files > size_t(limits.MostFiles) || bytes > size_t(limits.MostBytes) ||
        std::ranges::any_of(catalogue.Files, isTooLarge))
        throw UnusableContent(tooLarge, Format("{0} files, {1} bytes are too much", files, bytes));
    constexpr size_t reserve = 50 << 20;  // bytes that must stay free for other files of the game
    MakeFolder(DataFolder());
    if (std::filesystem::space(DataFolder()).available < bytes + reserve)
        throw UnusableContent(noRoom, Format("{0} bytes don't fit on the disk", bytes));
}

// Returns the file with the catalogue that was last used for this name. The file name is a hash, because the
// name may be a URL.
std::string CatalogueLastUsedOf(const std::string& name) {
    return Format("{0}/content/{1}.json", DataFolder(), HexOfSha256(name));
}

}  // namespace

UnusableContent::UnusableContent(std::string_view textKey, const std::string& why)
    : std::runtime_error(why),
      TextKey(textKey) {}

Task<> AssetManager::PlayBy(std::string name, ContentFetcher server, Progress progress) {
    const double begin = Time().UnscaledNow();
    const Task<Catalogue> asked = FetchCatalogue(server);
    const Catalogue catalogue = co_await asked;
    const auto folder = std::make_shared<FetchedFolder>(catalogue);
    if (!folder->IsComplete()) {
        // Unfinished downloads would fill the disk if the server's content keeps changing.
        folder->DeleteOthers();
        CheckSize(catalogue);
        const float total = float(catalogue.Files.size());
        // When one file fails, the others are still being downloaded. They must not report progress then, so
        // they only have a weak pointer to the function.
        const auto told = std::make_shared<Progress>(std::move(progress));
        float inProgress = -1;
        // Downloads several small files at the same time, because the requests take longer than the files. A
        // large file is downloaded alone, and reports its progress. Simple web servers refuse more
        // connections at a time, and only accept the next one a second later.
        constexpr size_t mostAtOnce = 6, mostBytesAtOnce = 1 << 20;
        std::vector<Task<>> underWay;
        size_t bytes = 0;
        for (const auto& [path, file] : catalogue.Files) {
            const bool isHere = folder->Has(path);
            ++inProgress;
            const auto show = [=, listener = std::weak_ptr(told)](float share) {
                const auto tell = listener.lock();
                if (tell && *tell) (*tell)(inProgress + share, total, (inProgress + share) / total);
            };
            show(0);
            if (isHere) continue;
            if (underWay.size() == mostAtOnce || bytes + file.Size > mostBytesAtOnce) {
                co_await All(underWay);
                underWay.clear();
                bytes = 0;
            }
            underWay.push_back(FetchFile(folder, server, path, file, show));
            bytes += file.Size;
        }
        co_await All(underWay);
        folder->Complete();
        ConsoleLog(Format("DownloadAssetBundle: {0}s", float(Time().UnscaledNow() - begin)));
    }
    Use(folder->Path());
    _server = server;
    ReplaceFile(CatalogueLastUsedOf(name), catalogue.ToText());
    folder->DeleteOthers();
}

Task<Catalogue> AssetManager::FetchCatalogue(ContentFetcher server) {
    constexpr size_t most = 4 << 20;
    constexpr double patience = 60;  // seconds; there is no progress to show yet
    Catalogue all;
    for (const std::string_view place : OfferedContent::Catalogues) {
        const auto file = std::make_shared<FileUnderWay>(FileUnderWay{std::string(place), most});
        const Task<> fetched = Within(patience, Fetch(server, file));
        co_await fetched;
        try {
            all.Files.merge(Catalogue::FromText(file->Bytes).Files);
        } catch (const std::exception& error) {
            throw UnusableContent(damaged, error.what());
        }
    }
    co_return all;
}

Task<> AssetManager::FetchFile(std::shared_ptr<FetchedFolder> folder, ContentFetcher server, std::string path,
    Catalogue::File expected, std::function<void(float share)> show) {
    const auto& limits = *DataManager::FetchedContentConsts;
    const auto file = std::make_shared<FileUnderWay>(FileUnderWay{
        OfferedContent::PathOnServer(expected.Checksum), expected.Size, folder->PartialFile(path)});
    file->Grown = [=, &bytes = file->Bytes] {  // capturing the pointer would create a reference cycle
        folder->KeepPartialFile(path, bytes);
        show(float(bytes.size()) / float(expected.Size));
    };
    for (int left = limits.Tries - 1;; --left) {
        const Task<> fetched = Fetch(server, file);
        try {
            co_await fetched;
            break;
        } catch (const std::exception&) {
            if (left <= 0) throw;
        }
        co_await UnscaledDelay(limits.Pause);
    }
    folder->DeletePartialFile(path);
    if (HexOfSha256(file->Bytes) != expected.Checksum)
        throw UnusableContent(damaged, Format("{0} isn't what its catalogue says", path));
    // An error here is one of this device, such as a full disk, and not the server's.
    folder->Keep(path, file->Bytes);
}

bool AssetManager::PlayByLast(const std::string& name) {
    const std::string known = CatalogueLastUsedOf(name);
    if (!FileExists(known)) return false;
    const FetchedFolder folder(Catalogue::FromText(ReadFile(known)));
    if (!folder.IsComplete()) return false;
    Use(folder.Path());
    _server = {};  // the server can't be reached
    return true;
}

void AssetManager::PlayByOwn() {
    Use("");
    _server = {};
}

Task<bool> AssetManager::HasChanged() const {
    if (!_server) co_return false;
    const Task<Catalogue> asked = FetchCatalogue(_server);
    try {
        const Catalogue now = co_await asked;
        co_return FetchedFolder(now).Path() != _used;
    } catch (const std::exception&) {
        co_return false;
    }
}

void AssetManager::Use(const std::string& folder) {
    if (folder == _used) return;
    const auto read = [](const std::string& from) {
        UseFetchedContent(from);
        Assets().ReloadFolders();
        KeepTables();  // open screens have pointers to their rows
        const auto regions = *DataManager::StageInfo;
        DataManager::Load();
        DataManager::StageInfo.Replace(regions);  // a server's content can't change the regions
    };
    const std::vector<std::string> known = DataManager::Problems();
    try {
        read(folder);
        std::vector<std::string> problems = DataManager::Problems();
        std::erase_if(problems, [&](const auto& each) { return std::ranges::count(known, each) > 0; });
        if (!folder.empty() && problems.empty()) problems = CheckContent();
        if (!problems.empty()) throw std::runtime_error(Join(problems, "\n"));
    } catch (const std::exception& error) {
        const UnusableContent reason(damaged, error.what());
        read(_used);
        throw reason;
    }
    _used = folder;
    BackendLink::Instance().EndOwn();  // the next one reads the new content
    Post(LanguageEvent{});
}

}  // namespace Orvanta
