#pragma once

#include <map>
#include <utility>
#include <vector>

#include "assets/AssetKind.h"
#include "tasks/Task.h"
#include "tasks/TaskSource.h"

namespace Orvanta {

class ReadingThread;

// The game's content, by key and class:
//
//     const Asset<Theme> theme = Assets().Load<Theme>("themes/harbour");
//
// The key is the file's path in the content folder without the extension that the class names. A missing or
// wrong file is an error that says which one, and where it was looked for.
//
// What is loaded is shared, and stays for the next who asks until UnloadUnused.
class AssetStore {
public:
    AssetStore();
    ~AssetStore();

    // Content folders are searched from the last one added to the first. They begin with the game's own: the
    // folder `content` next to the program or above it, or ORVANTA_CONTENT.
    void AddFolder(std::string path) { _added.insert(_added.begin(), std::move(path)); }

    // After a change of ContentFolders: whoever asks from now on gets what is there.
    void ReadFoldersAnew();

    template <class T>
    Asset<T> Load(std::string_view key) {
        return std::static_pointer_cast<const T>(Load(detail::assetKind<T>, key));
    }

    // Reads while the game goes on; all who ask for the same asset wait for the same reading. On a driven
    // clock it loads at once, so that a match takes the same course however fast the disk is.
    template <class T>
    Task<Asset<T>> LoadAsync(std::string key) {
        const Task<> read = Read(detail::assetKind<T>, key);
        co_await read;
        co_return Load<T>(key);
    }

    // Of all assets of a class in a folder and its sub-folders.
    template <class T>
    std::vector<std::string> Keys(std::string_view folder = {}) const {
        return Keys(detail::assetKind<T>, folder);
    }

    // Lets go of everything that nobody else holds. The scene switch does it between two scenes.
    void UnloadUnused();

    // For those who build the game: if a file has been saved anew since it was read, whoever asks from now on gets all assets
    // as they are now. Says which files. A mistake in one is an error, and then nothing has changed.
    std::vector<std::string> ReloadChanged();

private:
    friend class TemplateValue;

    using Id = std::pair<const detail::AssetKind*, std::string>;
    struct Reading;

    detail::AnyAsset Load(const detail::AssetKind& kind, std::string_view key);
    Task<> Read(const detail::AssetKind& kind, const std::string& key);
    void Finish(const Id& id, Reading& reading);
    std::vector<std::string> Keys(const detail::AssetKind& kind, std::string_view folder) const;
    std::string PathOf(const detail::AssetKind& kind, std::string_view key) const;
    std::vector<std::string> Folders() const;

    std::vector<std::string> _added, _own;
    std::map<Id, detail::AnyAsset> _loaded;
    struct SourceFile {
        Id id;
        int64_t time;
    };
    std::map<std::string, SourceFile> _everRead;  // by path
    std::map<Id, TaskSource<>> _awaited;
    std::unique_ptr<ReadingThread> _thread;
};

AssetStore& Assets();

}  // namespace Orvanta
