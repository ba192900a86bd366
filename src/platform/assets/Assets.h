#pragma once

#include <map>
#include <utility>
#include <vector>

#include "assets/AssetKind.h"
#include "tasks/Task.h"
#include "tasks/TaskSource.h"

namespace Orvanta {

class WorkerThread;

// Loads content files by class and key:
//
//     const Asset<Theme> theme = Assets().Load<Theme>("themes/harbour");
//
// The key is the file's path in a content folder without the extension of the class. A missing or invalid
// file throws an error that names it.
//
// Loaded assets are shared, and stay in memory until UnloadUnused finds that nothing uses them.
class AssetStore {
public:
    AssetStore();
    ~AssetStore();

    // Adds a folder that is searched before all others, also before those of ContentFolders().
    void AddFolder(std::string path) { _addedFolders.insert(_addedFolders.begin(), std::move(path)); }

    // Call this when ContentFolders() has changed: later calls of Load then read the files from the new
    // folders.
    void ReloadFolders();

    template <class T>
    Asset<T> Load(std::string_view key) {
        return std::static_pointer_cast<const T>(Load(detail::assetKind<T>, key));
    }

    // Reads the file on another thread. Concurrent calls for the same asset read the file once. If the clock
    // is driven (see Clock), as in tests and headless matches, LoadAsync loads the asset before it returns.
    // So the course of a match doesn't depend on the speed of the disk.
    template <class T>
    Task<Asset<T>> LoadAsync(std::string key) {
        const Task<> loaded = LoadInBackground(detail::assetKind<T>, key);
        co_await loaded;
        co_return Load<T>(key);
    }

    // Returns the keys of all assets of a class in a folder and its subfolders.
    template <class T>
    std::vector<std::string> Keys(std::string_view folder = {}) const {
        return Keys(detail::assetKind<T>, folder);
    }

    // Unloads the assets that nothing else refers to. Called at each change of scenes.
    void UnloadUnused();

    // For development: returns the files that have changed on disk since they were read. If any has changed,
    // unloads all assets, so that later calls of Load read them again. If a changed file is invalid, throws
    // an error and keeps all loaded assets.
    std::vector<std::string> UnloadIfChanged();

private:
    friend class TemplateValue;

    struct Id {
        const detail::AssetKind* Kind;
        std::string Key;
        friend auto operator<=>(const Id&, const Id&) = default;
    };
    struct BackgroundLoad;
    struct SourceFile {
        Id asset;
        int64_t modified;  // a FileTime
    };

    detail::AnyAsset Load(const detail::AssetKind& kind, std::string_view key);
    void AddSourceFile(const std::string& path, const Id& asset);  // for UnloadIfChanged
    Task<> LoadInBackground(const detail::AssetKind& kind, const std::string& key);
    Task<> StartBackgroundLoad(const Id& id);
    void FinishBackgroundLoad(const Id& id, BackgroundLoad& load);
    void UnloadAll();
    std::vector<std::string> Keys(const detail::AssetKind& kind, std::string_view folder) const;
    std::string FindFile(const detail::AssetKind& kind, std::string_view key) const;
    std::vector<std::string> Folders() const;

    std::vector<std::string> _addedFolders, _contentFolders;
    std::map<Id, detail::AnyAsset> _loaded;
    std::map<std::string, SourceFile> _sourceFiles;  // all files that were ever read, by path
    std::map<Id, TaskSource<>> _backgroundLoads;
    int _unloadAllCount = 0;  // how often UnloadAll was called
    std::unique_ptr<WorkerThread> _thread;
};

AssetStore& Assets();

}  // namespace Orvanta
