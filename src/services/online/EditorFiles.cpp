#include "online/EditorFiles.h"

#include <filesystem>
#include <map>

#include "account/UserDataManager.h"
#include "core/FilesByName.h"
#include "core/Peer.h"
#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "data/localization/LocalizationManager.h"
#include "foundations/DebugPrint.h"
#include "level/editor/EditedMapFile.h"
#include "level/editor/NewMap.h"
#include "level/format/MapFormat.h"
#include "level/storage/MapDownloadManager.h"
#include "level/storage/MapUtils.h"
#include "level/theme/Scenery.h"
#include "online/StoreMap.h"
#include "ports/MapStore.h"
#include "tasks/Waits.h"

namespace Orvanta::EditorFiles {

namespace {

constexpr std::string_view DraftExtension = ".draft";

const PerPeer<Order> order;
// What the note said when this window opened or saved the map that it builds. Another window here writes the same one.
const PerPeer<std::optional<std::string>> ownNote;

const std::string& Player() {
    return UserDataManager::Instance().UserData.UserId;
}

std::string NoteOf(const std::string& mapName) {
    return MapUtils::MapLocalPath(Player(), mapName) + StoredExtension;
}

void KeepNote() {
    const std::string note = NoteOf(order->CustomLevelName);
    *ownNote = FileExists(note) ? std::optional(ReadFile(note)) : std::nullopt;
}

// None of maps of others, which can only be saved as one's own.
std::string DraftOf(const std::string& creatorId, const std::string& mapName) {
    return creatorId == Player() ? MapUtils::MapLocalPath(creatorId, mapName).append(DraftExtension) : "";
}

EditedMap Read(const std::string& file) {
    const std::optional<UserLevelData> level = FromMapFile<UserLevelData>(file);
    if (!level) throw MalformedMap("Level data is null");
    EditedMap map = LoadLevelFromData(*level);
    CheckTheme(map);
    return map;
}

std::optional<EditedMap> ReadDraft(const std::string& creatorId, const std::string& mapName) try {
    const std::string file = DraftOf(creatorId, mapName);
    if (!FileExists(file)) return {};
    EditedMap map = Read(ReadFile(file));
    map.ForgetSave();
    return map;
} catch (const std::exception& error) {  // the saved map is still there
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
    if (level.DocId != docId)  // a copy keeps what its picture shows
        level.Behind = Scenery::Of(level, ThemeOf(map)).AsWishes();
    level.DocId = docId;
    return level;
}

}  // namespace

Task<bool> WasSavedElsewhere(std::string mapName, bool isBuiltHere) {
    const std::string here = MapUtils::MapLocalPath(Player(), mapName), stored = NoteOf(mapName);
    const std::string address = MapUtils::MapRemotePath(Player(), mapName, false).Address;
    std::string level;
    try {
        const Task<std::string> asked = MapStore->Checksum(address + ".lm", {});
        level = co_await asked;
    } catch (const MapStorePort::NotFound&) {
        co_return false;
    }
    if (isBuiltHere && *ownNote) co_return (*ownNote)->find(level) == std::string::npos;
    if (FileExists(stored)) co_return ReadFile(stored).find(level) == std::string::npos;
    // It is from a version of the game that didn't note this yet, or has never been here.
    const bool isSame = FileExists(here + ".lm") && MapUtils::FileChecksum(here + ".lm") == level;
    if (isSame) ReplaceFile(stored, level);
    co_return !isSame;
}

// The level comes after its picture, and the note that it is here last: if the program ends in between, all are fetched again.
// Whoever signs out meanwhile gets it nevertheless, and nobody else does.
static Task<> Fetch(std::string mapName) {
    if (HasDraft(mapName)) co_return;
    const std::string here = MapUtils::MapLocalPath(Player(), mapName);
    const std::string address = MapUtils::MapRemotePath(Player(), mapName, false).Address;
    const Task<bool> asked = WasSavedElsewhere(mapName);
    const bool isOld = co_await asked;
    if (!isOld) co_return;
    const auto load = [&](const char* extension) { return MapUtils::LoadMap(address, extension, {}, false); };
    const Task<std::string> level = load("lm"), head = load("lmmeta"), picture = load("png");
    co_await All(level, head, picture);
    ReplaceFile(here + ".png", picture.Result());
    ReplaceFile(here + ".lmmeta", head.Result());
    ReplaceFile(here + ".lm", level.Result());
    ReplaceFile(here + StoredExtension, Checksum(level.Result()));
}

// A card may be fetching it already. It must be through before somebody builds on.
Task<> Renew(std::string mapName) {
    static const PerPeer<std::map<std::string, Task<>>> latest;
    Task<>& fetching = (*latest)[MapUtils::MapLocalPath(Player(), mapName)];
    if (fetching.Done()) fetching = Fetch(mapName);
    return fetching;
}

Task<EditedMap> ReadSaved(std::string creatorId, std::string mapName) {
    const auto fetched = MapDownloadManager::Instance().GetMap(creatorId, mapName, "lm");
    const std::optional<std::string> file = co_await fetched;
    if (!file) throw std::runtime_error(Format("the map '{0}' can't be fetched", mapName));
    co_return Read(*file);
}

Task<EditedMap> ReadNewest(std::string creatorId, std::string mapName) {
    if (std::optional<EditedMap> draft = ReadDraft(creatorId, mapName)) co_return std::move(*draft);
    const Task<> renewed = creatorId == Player() ? Renew(mapName) : Task<>();
    try {
        co_await renewed;
    } catch (const std::exception& error) {  // without the store, what is here will do
        DebugPrint::LogWarning("EditorFiles", "{0}", error.what());
    }
    const Task<EditedMap> saved = ReadSaved(creatorId, mapName);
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

// An older one of that name may have left its files here. What the store has by that name, now or later, comes from elsewhere, also once
// it was run here.
static void BeginAnew(const std::string& mapName) {
    Forget(mapName);
    ReplaceFile(NoteOf(mapName), "");
}

// Whoever looks for what was built on another machine would miss it here.
static Task<std::string> GreetingToDraft() {
    bool isOther = false;
    try {
        const Task<bool> compared = WasSavedElsewhere(MapName());
        isOther = co_await compared;
    } catch (const std::exception& error) {  // the next save asks again
        DebugPrint::LogWarning("EditorFiles", "{0}", error.what());
    }
    co_return isOther ? Format(LocalizationManager::Get("editor_draft_beside"), MapName())
                      : LocalizationManager::Get("editor_draft");
}

Task<Opened> Open() {
    if (std::exchange(order->IsCreateNewMap, false)) {
        BeginAnew(MapName());
        KeepNote();
        EditedMap map = InitializeLevel(DataManager::GameConfig->LevelEditorThemeId, DocId());
        map.ForgetSave();
        co_return Opened{std::move(map), LocalizationManager::Get("editor_hello")};
    }
    const Task<EditedMap> newest = ReadNewest(order->CustomLevelCreatorId, order->CustomLevelName);
    EditedMap map = co_await newest;
    KeepNote();
    if (!map.IsRequireSave()) co_return Opened{std::move(map)};
    const Task<std::string> greeting = GreetingToDraft();
    Opened draft{std::move(map), "", true};
    draft.Greeting = co_await greeting;
    co_return draft;
}

bool Rename(const std::string& mapName) {
    const std::string before = DraftFile(), now = DraftOf(Player(), mapName);
    if (before == now) return false;
    BeginAnew(mapName);
    if (FileExists(before)) std::filesystem::rename(before, now);
    Give({mapName, Player()});
    KeepNote();
    return true;
}

Task<> Save(const EditedMap& map, std::string picture) {
    const UserLevelData level = Named(map, MapName());
    if (*ownNote) **ownNote += Checksum(ToMapFile(level));  // it may arrive though that is never heard
    const auto stored = StoreMap(level, std::move(picture));
    co_await stored;
    KeepNote();
    DeleteFile(DraftFile());
}

bool KeepDraft(const EditedMap& map, const std::string& file) try {
    if (!file.empty()) ReplaceFile(file, ToMapFile(GetUserLevelDataSaved(map)));
    return true;
} catch (const std::exception& error) {  // a full disk stops nobody from building
    DebugPrint::LogWarning("EditorFiles", "There is no draft: {0}", error.what());
    return false;
}

bool HasDraft(const std::string& mapName) {
    return FileExists(DraftOf(Player(), mapName));
}

static ModeType ModeOf(const std::string& draft) try {
    const std::optional<UserLevelData> level = FromMapFile<UserLevelData>(ReadFile(draft));
    return level ? level->ModeType : ModeType::TimeAttack;
} catch (const std::exception& error) {  // the player hears of it on going on with it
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
