#include "online/EditorFiles.h"

#include <algorithm>
#include <filesystem>
#include <functional>
#include <map>

#include "account/UserDataManager.h"
#include "core/Checksum.h"
#include "core/FilesByName.h"
#include "core/GameInstance.h"
#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "data/localization/LocalizationManager.h"
#include "foundations/DebugPrint.h"
#include "interfaces/MapStore.h"
#include "level/editor/EditedMapFile.h"
#include "level/editor/NewMap.h"
#include "level/format/MapFormat.h"
#include "level/storage/MapDownloadManager.h"
#include "level/storage/MapUtils.h"
#include "level/theme/Scenery.h"
#include "online/StoreMap.h"
#include "tasks/Waits.h"

namespace Orvanta::EditorFiles {

namespace {

constexpr std::string_view DraftExtension = ".draft";

PerGameInstance<MapChoice> chosenMap;
// The checksums of the versions that this editor has opened, or has tried to upload. Save replaces no other
// version in the map store, so that changes that were saved elsewhere aren't overwritten.
PerGameInstance<std::vector<std::string>> replaceableVersions;

const std::string& PlayerId() {
    return UserDataManager::Instance().UserData.UserId;
}

// Returns the path of the map's draft. Empty if the map belongs to another player: only the player's own maps
// have drafts.
std::string DraftOf(const std::string& creatorId, const std::string& mapName) {
    if (creatorId != PlayerId()) return "";
    return MapUtils::MapLocalPath(creatorId, mapName).append(DraftExtension);
}

std::string StoreAddressOf(const std::string& mapName) {
    return MapUtils::MapRemotePath(PlayerId(), mapName, /*preferCdn=*/false).Address;
}

// The content of a draft's file: a line with the checksums of the versions that Save may replace, then the
// level.
struct DraftContent {
    // Nothing if an older version of the game has written the file, which then has only the level. In that
    // case, Save may replace the version of which this device has a copy.
    std::optional<std::vector<std::string>> ReplaceableVersions;
    std::string Level;
};

DraftContent ReadDraftFile(const std::string& path) {
    std::string file = ReadFile(path);
    const bool isFromOlderVersion = file.starts_with('\0');  // each level begins with this byte
    const size_t endOfLine = isFromOlderVersion ? file.npos : file.find('\n');
    if (endOfLine == file.npos) return {.ReplaceableVersions = std::nullopt, .Level = std::move(file)};
    return {
        .ReplaceableVersions = Split(file.substr(0, endOfLine), " "), .Level = file.substr(endOfLine + 1)};
}

EditedMap ParseMap(const std::string& file) {
    const std::optional<UserLevelData> level = FromMapFile<UserLevelData>(file);
    if (!level) throw MalformedMap("Level data is null");
    EditedMap map = LoadLevelFromData(*level);
    RequireValidThemeAndMode(map);
    return map;
}

// Returns a list with the checksum of the map's local copy. The list is empty if the map isn't on this
// device.
std::vector<std::string> ChecksumsOfLocalCopy(const std::string& mapName) {
    const std::string file = MapUtils::MapLocalPath(PlayerId(), mapName) + ".lm";
    if (!FileExists(file)) return {};
    return {MapUtils::FileChecksum(file)};
}

// Returns nothing if there is no draft, or if it can't be read.
std::optional<OpenedMap> ReadDraft(const std::string& creatorId, const std::string& mapName) try {
    const std::string path = DraftOf(creatorId, mapName);
    if (!FileExists(path)) return {};
    DraftContent content = ReadDraftFile(path);
    if (!content.ReplaceableVersions) content.ReplaceableVersions = ChecksumsOfLocalCopy(mapName);
    OpenedMap draft{.Map = ParseMap(content.Level),
        .ReplaceableVersions = std::move(*content.ReplaceableVersions),
        .IsDraft = true};
    draft.Map.MarkUnsaved();
    return draft;
} catch (const std::exception& error) {
    DebugPrint::LogWarning("EditorFiles", "{0}", error.what());
    return {};
}

// Returns the data to save for the map, with the given name and the player as its creator.
UserLevelData CreateLevelToSave(const EditedMap& map, std::string name) {
    const UserData& player = UserDataManager::Instance().UserData;
    UserLevelData dataToSave = GetUserLevelDataSaved(map, GetMapCenter(map));
    dataToSave.Name = std::move(name);
    dataToSave.CreatorId = player.UserId;
    dataToSave.CreatorTag = player.RunnerTag;
    const std::string newDocId = dataToSave.CreatorId + "-" + dataToSave.Name;
    const bool changesDocId = dataToSave.DocId != newDocId;
    if (changesDocId) {
        // If a map stores no scenery, its DocId determines what players see behind the map. So the map must
        // store its present scenery before the DocId changes.
        const Scenery presentScenery = Scenery::Of(dataToSave, ThemeOf(map));
        dataToSave.Behind = presentScenery.ToText();
    }
    dataToSave.DocId = newDocId;
    return dataToSave;
}

}  // namespace

// Downloads a file of one of the player's maps if the map store has another version than this device.
static Task<> UpdateLocalFile(std::string mapName, const char* extension) {
    const std::string localPath = MapUtils::MapLocalPath(PlayerId(), mapName);
    const std::string address = StoreAddressOf(mapName);
    const CancelToken neverCancelled;
    // DownloadMap does nothing if the local file has the same checksum as the file in the map store.
    const Task<std::string> download =
        MapUtils::DownloadMap(address, localPath, extension, neverCancelled, /*useCdn=*/false);
    try {
        co_await download;
    } catch (const MapStoreInterface::NotFound&) {  // the map store has no such file
    }
}

static Task<> UpdateLocalFiles(std::string mapName) {
    const std::string draft = DraftOf(PlayerId(), mapName);
    const bool isLocalCopyNeeded = FileExists(draft) && !ReadDraftFile(draft).ReplaceableVersions;
    if (isLocalCopyNeeded) co_return;  // ReadDraft needs the checksum of this copy
    const Task<> level = UpdateLocalFile(mapName, "lm");
    co_await level;
    const Task<> metadata = UpdateLocalFile(mapName, "lmmeta"), picture = UpdateLocalFile(mapName, "png");
    co_await All(metadata, picture);
}

// Updates the local copy of the map. If an update of this map is already in progress, returns its task. For
// example, the list of maps may have started the update. The editor must wait for this update before it opens
// the map.
Task<> UpdateLocalCopy(std::string mapName) {
    // The last update of each map, by the path of its local copy.
    static PerGameInstance<std::map<std::string, Task<>>> updates;
    Task<>& update = (*updates)[MapUtils::MapLocalPath(PlayerId(), mapName)];
    if (update.Done()) update = UpdateLocalFiles(mapName);
    return update;
}

Task<OpenedMap> ReadSaved(std::string creatorId, std::string mapName) {
    const auto reading = MapDownloadManager::Instance().GetMap(creatorId, mapName, "lm");
    const std::optional<std::string> file = co_await reading;
    if (!file) throw std::runtime_error(Format("the map '{0}' can't be fetched", mapName));
    OpenedMap saved{.Map = ParseMap(*file), .ReplaceableVersions = {Md5Base64(*file)}};
    co_return saved;
}

Task<OpenedMap> ReadNewest(std::string creatorId, std::string mapName) {
    if (std::optional<OpenedMap> draft = ReadDraft(creatorId, mapName)) co_return std::move(*draft);
    const bool isOwnMap = creatorId == PlayerId();
    if (isOwnMap) {
        const Task<> update = UpdateLocalCopy(mapName);
        try {
            co_await update;
        } catch (const std::exception& error) {  // the map store can't be reached, so the local copy is used
            DebugPrint::LogWarning("EditorFiles", "{0}", error.what());
        }
    }
    const Task<OpenedMap> saved = ReadSaved(creatorId, mapName);
    co_return co_await saved;
}

void ChooseMap(MapChoice choice) {
    *chosenMap = std::move(choice);
}

std::string DraftFile() {
    return DraftOf(chosenMap->CustomLevelCreatorId, chosenMap->CustomLevelName);
}

std::string DocId() {
    return Format("{0}-{1}", chosenMap->CustomLevelCreatorId, chosenMap->CustomLevelName);
}

std::string MapName() {
    return chosenMap->CustomLevelName;
}

// Returns the message for a player who opens a draft. It warns the player if the map was saved elsewhere
// since the draft was begun.
static Task<std::string> GreetingForDraft() {
    const std::string address = StoreAddressOf(MapName());
    bool wasSavedElsewhere = false;
    try {
        const CancelToken neverCancelled;
        const Task<std::string> checksumCall = MapStore->Checksum(address + ".lm", neverCancelled);
        const std::string storedChecksum = co_await checksumCall;
        const bool isVersionOfEditor = std::ranges::count(*replaceableVersions, storedChecksum) > 0;
        wasSavedElsewhere = !isVersionOfEditor;
    } catch (const std::exception& error) {
        // Either the map isn't in the store, or the store can't be reached. The next save checks again
        // whether the map was saved elsewhere.
        DebugPrint::LogWarning("EditorFiles", "{0}", error.what());
    }
    co_return wasSavedElsewhere ? Format(LocalizationManager::Get("editor_draft_beside"), MapName())
                                : LocalizationManager::Get("editor_draft");
}

static OpenedMap CreateMap() {
    DeleteLocalFiles(MapName());  // there may be files of a deleted map with the same name
    replaceableVersions->clear();
    OpenedMap created{.Map = InitializeLevel(DataManager::GameConfig->LevelEditorThemeId, DocId()),
        .Greeting = LocalizationManager::Get("editor_hello")};
    created.Map.MarkUnsaved();
    return created;
}

Task<OpenedMap> OpenChosenMap() {
    if (chosenMap->IsCreateNewMap) {
        chosenMap->IsCreateNewMap = false;  // a later call opens this map instead
        co_return CreateMap();
    }
    const Task<OpenedMap> newest = ReadNewest(chosenMap->CustomLevelCreatorId, chosenMap->CustomLevelName);
    OpenedMap opened = co_await newest;
    *replaceableVersions = opened.ReplaceableVersions;
    if (!opened.IsDraft) co_return opened;
    // The greeting reminds the player that the changes in the draft must still be saved.
    const Task<std::string> greeting = GreetingForDraft();
    opened.Greeting = co_await greeting;
    co_return opened;
}

bool SetMapName(const std::string& newMapName) {
    const std::string oldDraft = DraftFile(), newDraft = DraftOf(PlayerId(), newMapName);
    if (oldDraft == newDraft) return false;
    DeleteLocalFiles(newMapName);
    if (FileExists(oldDraft)) std::filesystem::rename(oldDraft, newDraft);
    ChooseMap({.CustomLevelName = newMapName, .CustomLevelCreatorId = PlayerId()});
    replaceableVersions->clear();
    return true;
}

Task<> Save(const EditedMap& map, std::string picture) {
    const UserLevelData level = CreateLevelToSave(map, MapName());
    // The upload may succeed although its response is lost. So the next save must be able to replace this
    // version in the map store, even after the game was restarted.
    const std::string checksum = Md5Base64(ToMapFile(level));
    replaceableVersions->push_back(checksum);
    const std::string draftFile = DraftFile();
    SaveDraft(map, draftFile);  // also stores replaceableVersions
    const auto storing = StoreMap(level, std::move(picture), *replaceableVersions);
    co_await storing;
    *replaceableVersions = {checksum};
    DeleteFile(draftFile);
}

bool SaveDraft(const EditedMap& map, const std::string& file) try {
    if (!file.empty())
        ReplaceFile(file, Join(*replaceableVersions, " ") + "\n" + ToMapFile(GetUserLevelDataSaved(map)));
    return true;
} catch (const std::exception& error) {
    // The player can also edit the map without a draft. So an error, for example because the disk is full, is
    // only logged.
    DebugPrint::LogWarning("EditorFiles", "Can't write the draft: {0}", error.what());
    return false;
}

bool HasDraft(const std::string& mapName) {
    return FileExists(DraftOf(PlayerId(), mapName));
}

// Returns the mode of the draft's map. If the draft can't be read, returns TimeAttack, so that the list of
// maps still shows the draft.
static ModeType ModeOf(const std::string& draft) try {
    const std::optional<UserLevelData> level = FromMapFile<UserLevelData>(ReadDraftFile(draft).Level);
    return level ? level->ModeType : ModeType::TimeAttack;
} catch (const std::exception& error) {
    DebugPrint::LogWarning("EditorFiles", "{0}", error.what());
    return ModeType::TimeAttack;
}

std::vector<Draft> FindDrafts() {
    const std::string folder = MapUtils::MapLocalPath(PlayerId());
    std::vector<Draft> drafts;
    for (const std::string& file : ListFiles(folder)) {
        if (!file.ends_with(DraftExtension)) continue;
        const std::string name = file.substr(0, file.size() - DraftExtension.size());
        const std::string path = PathBelow(folder, file);
        if (MapUtils::IsValidName(name)) drafts.push_back({name, ModeOf(path), FileTime(path)});
    }
    std::ranges::stable_sort(drafts, std::greater(), &Draft::LastChange);
    return drafts;
}

void DeleteLocalFiles(const std::string& mapName) {
    DeleteFilesNamed(MapUtils::MapLocalPath(PlayerId()), mapName);
}

}  // namespace Orvanta::EditorFiles
