#include "online/EditorFiles.h"

#include <algorithm>
#include <filesystem>
#include <map>

#include "account/UserDataManager.h"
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

const PerGame<Order> order;
const PerGame<std::vector<std::string>> knownChecksums;  // those of the open map, see Opened

const std::string& Player() {
    return UserDataManager::Instance().UserData.UserId;
}

// Returns the path of the map's draft. Empty for maps of other players, see DraftFile.
std::string DraftOf(const std::string& creatorId, const std::string& mapName) {
    return creatorId == Player() ? MapUtils::MapLocalPath(creatorId, mapName).append(DraftExtension) : "";
}

// The content of a draft's file: a line with the known checksums (see Opened), then the level. Older versions
// of the game wrote only the level, whose first byte is 0. Such a draft is based on the local copy.
struct DraftContent {
    std::optional<std::vector<std::string>> KnownChecksums;
    std::string Level;
};

DraftContent ReadDraftFile(const std::string& path) {
    std::string file = ReadFile(path);
    const size_t end = file.starts_with('\0') ? file.npos : file.find('\n');
    if (end == file.npos) return {std::nullopt, std::move(file)};
    return {Split(file.substr(0, end), " "), file.substr(end + 1)};
}

EditedMap Read(const std::string& file) {
    const std::optional<UserLevelData> level = FromMapFile<UserLevelData>(file);
    if (!level) throw MalformedMap("Level data is null");
    EditedMap map = LoadLevelFromData(*level);
    RequireValidTheme(map);
    return map;
}

// Returns the checksum of the map's local copy; empty if the map isn't on this device.
std::vector<std::string> LocalChecksum(const std::string& mapName) {
    const std::string file = MapUtils::MapLocalPath(Player(), mapName) + ".lm";
    if (!FileExists(file)) return {};
    return {MapUtils::FileChecksum(file)};
}

std::optional<Opened> ReadDraft(const std::string& creatorId, const std::string& mapName) try {
    const std::string path = DraftOf(creatorId, mapName);
    if (!FileExists(path)) return {};
    DraftContent file = ReadDraftFile(path);
    if (!file.KnownChecksums) file.KnownChecksums = LocalChecksum(mapName);
    Opened draft{.Map = Read(file.Level), .KnownChecksums = std::move(*file.KnownChecksums), .IsDraft = true};
    draft.Map.MarkUnsaved();
    return draft;
} catch (const std::exception& error) {  // falls back to the saved map
    DebugPrint::LogWarning("EditorFiles", "{0}", error.what());
    return {};
}

UserLevelData Named(const EditedMap& map, std::string name) {
    const UserData& player = UserDataManager::Instance().UserData;
    UserLevelData level = GetUserLevelDataSaved(map, GetMapCenter(map));
    level.Name = std::move(name);
    level.CreatorId = player.UserId;
    level.CreatorTag = player.RunnerTag;
    const std::string docId = level.CreatorId + "-" + level.Name;
    if (level.DocId != docId)  // a copy keeps the scenery, which otherwise depends on the map's name
        level.Behind = Scenery::Of(level, ThemeOf(map)).AsWishes();
    level.DocId = docId;
    return level;
}

}  // namespace

// Computes path and address before it waits. Otherwise, the file could be stored for another player, who has
// signed in meanwhile.
static Task<> Fetch(std::string mapName, const char* extension) {
    const std::string here = MapUtils::MapLocalPath(Player(), mapName);
    const std::string address = MapUtils::MapRemotePath(Player(), mapName, false).Address;
    const Task<std::string> fetched = MapUtils::DownloadMap(address, here, extension, {}, false);
    try {
        co_await fetched;
    } catch (const MapStoreInterface::NotFound&) {  // the store has no such file
    }
}

// Does nothing if there is a draft without checksums, because that needs the old copy (see DraftContent).
static Task<> FetchAll(std::string mapName) {
    const std::string draft = DraftOf(Player(), mapName);
    if (FileExists(draft) && !ReadDraftFile(draft).KnownChecksums) co_return;
    const Task<> level = Fetch(mapName, "lm");
    co_await level;
    const Task<> metadata = Fetch(mapName, "lmmeta"), picture = Fetch(mapName, "png");
    co_await All(metadata, picture);
}

// Joins a fetch that is already in progress (the map list starts them too), so that the editor doesn't open
// the map before it is complete.
Task<> Renew(std::string mapName) {
    static const PerGame<std::map<std::string, Task<>>> latest;
    Task<>& fetching = (*latest)[MapUtils::MapLocalPath(Player(), mapName)];
    if (fetching.Done()) fetching = FetchAll(mapName);
    return fetching;
}

Task<Opened> ReadSaved(std::string creatorId, std::string mapName) {
    const auto fetched = MapDownloadManager::Instance().GetMap(creatorId, mapName, "lm");
    const std::optional<std::string> file = co_await fetched;
    if (!file) throw std::runtime_error(Format("the map '{0}' can't be fetched", mapName));
    co_return Opened{Read(*file), {Checksum(*file)}};
}

Task<Opened> ReadNewest(std::string creatorId, std::string mapName) {
    if (std::optional<Opened> draft = ReadDraft(creatorId, mapName)) co_return std::move(*draft);
    const Task<> renewed = creatorId == Player() ? Renew(mapName) : Task<>();
    try {
        co_await renewed;
    } catch (const std::exception& error) {  // the store can't be reached: use the local copy
        DebugPrint::LogWarning("EditorFiles", "{0}", error.what());
    }
    const Task<Opened> saved = ReadSaved(creatorId, mapName);
    co_return co_await saved;
}

void Give(Order given) {
    *order = std::move(given);
}

std::string DraftFile() {
    return DraftOf(order->CustomLevelCreatorId, order->CustomLevelName);
}

std::string DocId() {
    return Format("{0}-{1}", order->CustomLevelCreatorId, order->CustomLevelName);
}

std::string MapName() {
    return order->CustomLevelName;
}

// Tells the player if the store has a version that the draft isn't based on.
static Task<std::string> GreetingToDraft() {
    const std::string address = MapUtils::MapRemotePath(Player(), MapName(), false).Address;
    bool isOther = false;
    try {
        const Task<std::string> stored = MapStore->Checksum(address + ".lm", {});
        isOther = !std::ranges::count(*knownChecksums, co_await stored);
    } catch (const std::exception& error) {  // the map isn't in the store, or the next save checks again
        DebugPrint::LogWarning("EditorFiles", "{0}", error.what());
    }
    co_return isOther ? Format(LocalizationManager::Get("editor_draft_beside"), MapName())
                      : LocalizationManager::Get("editor_draft");
}

Task<Opened> Open() {
    if (order->IsCreateNewMap) {
        order->IsCreateNewMap = false;
        Forget(MapName());  // deletes the files of an older map of that name
        knownChecksums->clear();
        EditedMap map = InitializeLevel(DataManager::GameConfig->LevelEditorThemeId, DocId());
        map.MarkUnsaved();
        co_return Opened{std::move(map), {}, LocalizationManager::Get("editor_hello")};
    }
    const Task<Opened> newest = ReadNewest(order->CustomLevelCreatorId, order->CustomLevelName);
    Opened opened = co_await newest;
    *knownChecksums = opened.KnownChecksums;
    if (!opened.IsDraft) co_return opened;
    const Task<std::string> greeting = GreetingToDraft();
    opened.Greeting = co_await greeting;
    co_return opened;
}

bool Rename(const std::string& mapName) {
    const std::string oldDraft = DraftFile(), newDraft = DraftOf(Player(), mapName);
    if (oldDraft == newDraft) return false;
    Forget(mapName);
    if (FileExists(oldDraft)) std::filesystem::rename(oldDraft, newDraft);
    Give({mapName, Player()});
    knownChecksums->clear();
    return true;
}

// Before the upload, adds the new level's checksum to those that the draft knows. If the upload succeeds but
// its response is lost, the next save recognises the level in the store as this player's and can replace it.
// That works even after a restart, because the draft is a file.
Task<> Save(const EditedMap& map, std::string picture) {
    const UserLevelData level = Named(map, MapName());
    const std::string checksum = Checksum(ToMapFile(level));
    knownChecksums->push_back(checksum);
    KeepDraft(map, DraftFile());
    const auto stored = StoreMap(level, std::move(picture), *knownChecksums);
    co_await stored;
    *knownChecksums = {checksum};
    DeleteFile(DraftFile());
}

bool KeepDraft(const EditedMap& map, const std::string& file) try {
    if (!file.empty())
        ReplaceFile(file, Join(*knownChecksums, " ") + "\n" + ToMapFile(GetUserLevelDataSaved(map)));
    return true;
} catch (const std::exception& error) {  // editing goes on, for example on a full disk
    DebugPrint::LogWarning("EditorFiles", "Can't write the draft: {0}", error.what());
    return false;
}

bool HasDraft(const std::string& mapName) {
    return FileExists(DraftOf(Player(), mapName));
}

static ModeType ModeOf(const std::string& draft) try {
    const std::optional<UserLevelData> level = FromMapFile<UserLevelData>(ReadDraftFile(draft).Level);
    return level ? level->ModeType : ModeType::TimeAttack;
} catch (const std::exception& error) {  // the map list still shows the draft; only its mode is a guess
    DebugPrint::LogWarning("EditorFiles", "{0}", error.what());
    return ModeType::TimeAttack;
}

std::vector<Draft> FindDrafts() {
    const std::string folder = MapUtils::MapLocalPath(Player());
    std::vector<Draft> drafts;
    for (const std::string& file : ListFiles(folder)) {
        if (!file.ends_with(DraftExtension)) continue;
        const std::string name = file.substr(0, file.size() - DraftExtension.size());
        if (MapUtils::IsValidName(name)) drafts.push_back({name, ModeOf(PathBelow(folder, file))});
    }
    return drafts;
}

void Forget(const std::string& mapName) {
    DeleteFilesNamed(MapUtils::MapLocalPath(Player()), mapName);
}

}  // namespace Orvanta::EditorFiles
