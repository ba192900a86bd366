#include "assets/Assets.h"

#include <filesystem>
#include <set>
#include <stdexcept>

#include "assets/ContentFolders.h"
#include "assets/ReadingThread.h"
#include "core/Clock.h"
#include "core/Files.h"
#include "core/GameInstance.h"
#include "core/Text.h"
#include "tasks/TaskLoop.h"

namespace Orvanta {

namespace {

const PerGame<AssetStore> assets;

std::vector<std::string_view> ExtensionsOf(const detail::AssetKind& kind) {
    std::vector<std::string_view> extensions{kind.source.Extension};
    for (const std::string_view other : kind.source.OtherExtensions)
        if (!other.empty()) extensions.push_back(other);
    return extensions;
}

detail::AnyAsset MakeAsset(const detail::AssetKind& kind, const AssetFile& file) {
    static thread_local std::vector<const AssetFile*> reading;  // nested: each loads the next one
    const auto isThis = [&file](const AssetFile* other) { return other->Path == file.Path; };
    if (std::ranges::any_of(reading, isThis))
        throw std::runtime_error(Format("{0} needs itself, by way of {1}", file.Key, reading.back()->Key));
    constexpr size_t most = 50;
    if (reading.size() == most)
        throw std::runtime_error(
            Format("{0} is needed by way of {1} others; that is too far", file.Key, most));
    reading.push_back(&file);
    const std::shared_ptr<void> done(nullptr, [](void*) { reading.pop_back(); });
    try {
        return kind.read(file);
    } catch (const std::exception& error) {
        const std::string_view what = error.what();
        if (what.find(file.Path) != what.npos) throw;
        throw std::runtime_error(Format("{0}: {1}", file.Path, what));
    }
}

}  // namespace

// What the reading thread hands over to the main thread.
struct AssetStore::Reading {
    AssetFile file;
    detail::AnyAsset made;
    std::exception_ptr error;
};

AssetStore& Assets() {
    return *assets;
}

AssetStore::AssetStore() : _own(ContentFolders()), _thread(new ReadingThread) {
    for (const std::string& folder : _own)
        if (!std::filesystem::is_directory(folder))
            throw std::runtime_error(Format("The game's content is missing: there is no folder {0}", folder));
    Tasks();  // constructs the task loop, which must outlive the reading thread
}

AssetStore::~AssetStore() = default;

void AssetStore::ReadFoldersAnew() {
    _own = ContentFolders();
    _everRead.clear();
    _loaded.clear();
}

std::vector<std::string> AssetStore::Folders() const {
    std::vector<std::string> folders = _added;
    folders.insert(folders.end(), _own.begin(), _own.end());
    return folders;
}

std::string AssetStore::PathOf(const detail::AssetKind& kind, std::string_view key) const {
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
    const Id id(&kind, key);
    if (const auto found = _loaded.find(id); found != _loaded.end()) return found->second;
    const std::string path = PathOf(kind, key);
    _everRead.try_emplace(path, id, FileTime(path));
    detail::AnyAsset asset = MakeAsset(kind, {id.second, path, ReadFile(path)});
    return _loaded[id] = asset;
}

Task<> AssetStore::Read(const detail::AssetKind& kind, const std::string& key) {
    const Id id(&kind, key);
    if (Time().Driven() || _loaded.contains(id)) return {};
    if (const auto found = _awaited.find(id); found != _awaited.end()) return found->second;

    const auto reading = std::make_shared<Reading>();
    reading->file = {key, PathOf(kind, key), {}};
    _everRead.try_emplace(reading->file.Path, id, FileTime(reading->file.Path));
    _thread->Do([this, id, reading, &loop = Tasks()] {
        try {
            reading->file.Content = ReadFile(reading->file.Path);
            if (id.first->source.Slow) reading->made = MakeAsset(*id.first, reading->file);
        } catch (...) {
            reading->error = std::current_exception();
        }
        loop.PostFromAnyThread([this, id, reading] { Finish(id, *reading); });
    });
    return _awaited[id];
}

void AssetStore::Finish(const Id& id, Reading& reading) {
    const TaskSource<> awaited = _awaited.extract(id).mapped();
    try {
        if (reading.error) std::rethrow_exception(std::move(reading.error));
        detail::AnyAsset made = reading.made ? std::move(reading.made) : MakeAsset(*id.first, reading.file);
        _loaded.emplace(id, std::move(made));  // keeps an asset that Load has made meanwhile
    } catch (...) {
        return awaited.Fail(std::current_exception());
    }
    awaited.Set();
}

std::vector<std::string> AssetStore::Keys(const detail::AssetKind& kind, std::string_view folder) const {
    const std::vector<std::string_view> extensions = ExtensionsOf(kind);
    std::set<std::string> keys;
    for (const std::string& content : Folders())
        for (std::string key : ListFilesBelow(folder.empty() ? content : PathBelow(content, folder))) {
            const auto extension = std::find_if(extensions.begin(), extensions.end(),
                [&key](std::string_view each) { return key.ends_with(each); });
            if (extension == extensions.end()) continue;
            key.resize(key.size() - extension->size());
            keys.insert(folder.empty() ? key : Format("{0}/{1}", folder, key));
        }
    return {keys.begin(), keys.end()};
}

std::vector<std::string> AssetStore::ReloadChanged() {
    std::vector<std::string> saved;
    for (auto& [path, file] : _everRead) {
        const int64_t time = FileTime(path);
        if (time && std::exchange(file.time, time) != time) saved.push_back(path);
    }
    for (const std::string& path : saved) {
        const auto& [kind, key] = _everRead.at(path).id;
        MakeAsset(*kind, {key, path, ReadFile(path)});
    }
    if (!saved.empty()) _loaded.clear();
    return saved;
}

void AssetStore::UnloadUnused() {
    // An unloaded asset may have held the last reference to others.
    while (std::erase_if(_loaded, [](const auto& entry) { return entry.second.use_count() == 1; }) > 0) {
    }
}

}  // namespace Orvanta
