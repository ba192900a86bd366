#include "assets/Assets.h"

#include <filesystem>
#include <set>
#include <stdexcept>

#include "assets/ContentFolders.h"
#include "assets/WorkerThread.h"
#include "core/AtScopeExit.h"
#include "core/Clock.h"
#include "core/Files.h"
#include "core/GameInstance.h"
#include "core/Text.h"
#include "tasks/TaskLoop.h"

namespace Orvanta {

namespace {

PerGameInstance<AssetStore> assetStore;

std::vector<std::string_view> ExtensionsOf(const detail::AssetKind& kind) {
    std::vector<std::string_view> extensions{kind.source.Extension};
    for (const std::string_view extension : kind.source.OtherExtensions)
        if (!extension.empty()) extensions.push_back(extension);
    return extensions;
}

// Throws if the assets that this thread is making depend on each other in a circle, or if too many are
// nested.
void ThrowIfCyclicOrTooDeep(const AssetFile& file, const std::vector<const AssetFile*>& outerFiles) {
    constexpr size_t maxDepth = 50;
    const auto isSameFile = [&file](const AssetFile* outer) { return outer->Path == file.Path; };
    if (std::ranges::any_of(outerFiles, isSameFile))
        throw std::runtime_error(Format("{0} needs itself, by way of {1}", file.Key, outerFiles.back()->Key));
    if (outerFiles.size() == maxDepth)
        throw std::runtime_error(
            Format("{0} is needed by way of {1} others, which is the maximum", file.Key, maxDepth));
}

detail::AnyAsset MakeAsset(const detail::AssetKind& kind, const AssetFile& file) {
    static thread_local std::vector<const AssetFile*> filesInProgress;  // each of them needs the next one
    ThrowIfCyclicOrTooDeep(file, filesInProgress);
    filesInProgress.push_back(&file);
    const AtScopeExit removeFile([] { filesInProgress.pop_back(); });
    try {
        return kind.read(file);
    } catch (const std::exception& error) {
        const std::string_view message = error.what();
        const bool containsPath = message.find(file.Path) != message.npos;
        if (containsPath) throw;
        throw std::runtime_error(Format("{0}: {1}", file.Path, message));
    }
}

}  // namespace

// An asset on its way from the worker thread to the main thread.
struct AssetStore::BackgroundLoad {
    AssetFile file;
    int unloadAllCount;      // AssetStore::_unloadAllCount when the load began
    detail::AnyAsset asset;  // null if the main thread must make it
    std::exception_ptr error;
};

AssetStore& Assets() {
    return *assetStore;
}

AssetStore::AssetStore() : _contentFolders(ContentFolders()), _thread(new WorkerThread) {
    for (const std::string& folder : _contentFolders)
        if (!std::filesystem::is_directory(folder))
            throw std::runtime_error(Format("The game's content is missing: there is no folder {0}", folder));
    Tasks();  // constructs the task loop, which must outlive the worker thread
}

AssetStore::~AssetStore() = default;

void AssetStore::ReloadFolders() {
    _contentFolders = ContentFolders();
    _sourceFiles.clear();
    UnloadAll();
}

void AssetStore::UnloadAll() {
    _loaded.clear();
    ++_unloadAllCount;
}

std::vector<std::string> AssetStore::Folders() const {
    std::vector<std::string> folders = _addedFolders;
    folders.insert(folders.end(), _contentFolders.begin(), _contentFolders.end());
    return folders;
}

std::string AssetStore::FindFile(const detail::AssetKind& kind, std::string_view key) const {
    std::vector<std::string> paths;
    for (const std::string& folder : Folders())
        for (const std::string_view extension : ExtensionsOf(kind)) {
            paths.push_back(PathBelow(folder, Format("{0}{1}", key, extension)));
            if (FileExists(paths.back())) return paths.back();
        }
    throw std::runtime_error(
        Format("there is no {0} '{1}': looked for {2}", kind.name, key, Join(paths, " and ")));
}

detail::AnyAsset AssetStore::Load(const detail::AssetKind& kind, std::string_view key) {
    const Id id{&kind, std::string(key)};
    if (const auto found = _loaded.find(id); found != _loaded.end()) return found->second;
    const std::string path = FindFile(kind, key);
    AddSourceFile(path, id);
    detail::AnyAsset asset = MakeAsset(kind, {.Key = id.Key, .Path = path, .Content = ReadFile(path)});
    _loaded[id] = asset;
    return asset;
}

void AssetStore::AddSourceFile(const std::string& path, const Id& asset) {
    _sourceFiles.try_emplace(path, SourceFile{.asset = asset, .modified = FileTime(path)});
}

// LoadAsync waits for the returned task, and then gets the asset by calling Load.
Task<> AssetStore::LoadInBackground(const detail::AssetKind& kind, const std::string& key) {
    const Id id{&kind, key};
    // Tests and headless matches drive the clock themselves, and must not depend on the speed of the disk.
    // So don't load anything in the background: return an empty task, which counts as done, and let LoadAsync
    // read the file by calling Load.
    const bool isClockDriven = Time().Driven();
    if (isClockDriven || _loaded.contains(id)) return {};
    const auto sameLoad = _backgroundLoads.find(id);
    if (sameLoad != _backgroundLoads.end()) return sameLoad->second;
    return StartBackgroundLoad(id);
}

Task<> AssetStore::StartBackgroundLoad(const Id& id) {
    const auto load = std::make_shared<BackgroundLoad>();
    const std::string path = FindFile(*id.Kind, id.Key);
    load->file = {.Key = id.Key, .Path = path};
    load->unloadAllCount = _unloadAllCount;  // so that FinishBackgroundLoad notices a later UnloadAll
    const TaskSource<> task;                 // FinishBackgroundLoad completes it
    _backgroundLoads.emplace(id, task);
    AddSourceFile(path, id);
    // Read the file on the worker thread, and let the main thread finish the load. Tasks() returns the
    // TaskLoop of the thread's current game instance. The worker thread has none, so pass it a reference.
    _thread->Post([this, id, load, &loop = Tasks()] {
        try {
            load->file.Content = ReadFile(load->file.Path);
            if (id.Kind->source.SlowToMake) load->asset = MakeAsset(*id.Kind, load->file);
        } catch (...) {
            load->error = std::current_exception();
        }
        loop.PostFromAnyThread([this, id, load] { FinishBackgroundLoad(id, *load); });
    });
    return task;
}

void AssetStore::FinishBackgroundLoad(const Id& id, BackgroundLoad& load) {
    // Remove the load from the list of running ones. When its task is done, LoadAsync gets the asset by
    // calling Load.
    const TaskSource<> task = _backgroundLoads.extract(id).mapped();
    // If all assets were unloaded since the load began, the file may have changed. So discard the asset: Load
    // then reads the file again.
    const bool isOutdated = load.unloadAllCount != _unloadAllCount;
    if (isOutdated) return task.Complete();
    try {
        if (load.error) std::rethrow_exception(std::move(load.error));
        const bool isMadeByWorkerThread = load.asset != nullptr;  // only if AssetSource::SlowToMake is true
        if (!isMadeByWorkerThread) load.asset = MakeAsset(*id.Kind, load.file);
        _loaded.emplace(id, std::move(load.asset));  // does nothing if Load has made the asset meanwhile
    } catch (...) {
        return task.Fail(std::current_exception());
    }
    task.Complete();
}

std::vector<std::string> AssetStore::Keys(const detail::AssetKind& kind, std::string_view folder) const {
    const std::vector<std::string_view> extensions = ExtensionsOf(kind);
    std::set<std::string> keys;
    for (const std::string& contentFolder : Folders()) {
        const std::string searchedFolder = folder.empty() ? contentFolder : PathBelow(contentFolder, folder);
        for (const std::string& file : ListFilesBelow(searchedFolder)) {
            const auto isExtensionOfFile = [&file](std::string_view extension) {
                return file.ends_with(extension);
            };
            const auto extension = std::ranges::find_if(extensions, isExtensionOfFile);
            if (extension == extensions.end()) continue;
            const std::string keyInFolder = file.substr(0, file.size() - extension->size());
            keys.insert(folder.empty() ? keyInFolder : Format("{0}/{1}", folder, keyInFolder));
        }
    }
    return {keys.begin(), keys.end()};
}

std::vector<std::string> AssetStore::UnloadIfChanged() {
    std::vector<std::string> changed;
    for (auto& [path, file] : _sourceFiles) {
        const int64_t modified = FileTime(path);
        const bool isDeleted = modified == 0;
        if (isDeleted || modified == file.modified) continue;
        file.modified = modified;  // even if the file is invalid, so that its error is thrown only once
        changed.push_back(path);
    }
    // Check the changed files before anything is unloaded: MakeAsset throws if a file is invalid. The assets
    // that it makes aren't needed here.
    for (const std::string& path : changed) {
        const Id& id = _sourceFiles.at(path).asset;
        MakeAsset(*id.Kind, {.Key = id.Key, .Path = path, .Content = ReadFile(path)});
    }
    if (!changed.empty()) UnloadAll();
    return changed;
}

void AssetStore::UnloadUnused() {
    const auto isUnused = [](const auto& entry) { return entry.second.use_count() == 1; };
    size_t unloadedCount;
    do {  // repeat, because an unloaded asset may have had the last reference to another one
        unloadedCount = std::erase_if(_loaded, isUnused);
    } while (unloadedCount > 0);
}

}  // namespace Orvanta
