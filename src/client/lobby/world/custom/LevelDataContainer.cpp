#include "lobby/world/custom/LevelDataContainer.h"

#include <google/protobuf/util/json_util.h>

#include <algorithm>
#include <functional>
#include <map>

#include "account/AuthManager.h"
#include "core/Files.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/maps/MapTitle.h"
#include "interfaces/PopupOnError.h"
#include "level/storage/MapUtils.h"
#include "lobby/world/MapListProvider.h"
#include "lobby/world/mine/MyMapActions.h"
#include "storage/Preferences.h"
#include "tasks/Waits.h"

namespace Orvanta {

namespace {

using google::protobuf::util::JsonStringToMessage;
using google::protobuf::util::MessageToJsonString;

constexpr std::string_view MAP_ENTRIES_KEY = "MapEntries";

struct MapLists {
    std::map<LevelListType, MapList> ByType;
    bool IsLoading = false;
};
PerGameInstance<MapLists> mapLists;

const PermanentListener<MyMapsEvent> updateMyMaps([](const MyMapsEvent& change) {
    mapLists->ByType[LevelListType::MyLevels] = change.Maps;
    Post(LevelDataEvent{});
});

const PermanentListener<SignOutEvent> clearMapLists([](const SignOutEvent&) { mapLists->ByType.clear(); });

MapList SelectMaps(const MapList& maps, bool (MapSlotData::*condition)() const) {
    MapList matching;
    std::ranges::copy_if(maps, std::back_inserter(matching), std::mem_fn(condition));
    return matching;
}

void SetCommunityLists(const MapList& maps) {
    mapLists->ByType[LevelListType::New] = SelectMaps(maps, &MapSlotData::IsPublished);
    mapLists->ByType[LevelListType::Official] = SelectMaps(maps, &MapSlotData::IsOfficial);
}

Task<> LoadFeaturedMaps() {
    const Task<MapList> call = MapListProvider::GetFeaturedMapList();
    mapLists->ByType[LevelListType::Featured] = co_await call;
}
Task<> LoadCommunityMaps() {
    const Task<MapList> call = MapListProvider::GetMapList({}, {});
    SetCommunityLists(co_await call);
}
Task<> LoadMyMaps() {
    const Task<MapList> call = MapListProvider::GetMyMapList();
    mapLists->ByType[LevelListType::MyLevels] = co_await call;
}

std::vector<Task<>> LoadMissingLists() {
    std::vector<Task<>> loads;
    if (mapLists->ByType[LevelListType::Featured].empty()) loads.push_back(LoadFeaturedMaps());
    if (mapLists->ByType[LevelListType::New].empty()) loads.push_back(LoadCommunityMaps());
    if (mapLists->ByType[LevelListType::MyLevels].empty()) loads.push_back(LoadMyMaps());
    return loads;
}

bool IsOnDevice(const MapSlotData& map) try {
    return FileExists(MapUtils::MapLocalPath(map.Entry.creatorid(), map.Entry.mapname()) + ".lm");
} catch (const std::invalid_argument&) {
    // The map has no file, because its name or its creator's id isn't a valid file name.
    return false;
}

// Searches the lists for maps whose files are on this device. Leaves out the maps that come with the game.
MapList FindMapsOnDevice() {
    MapList found;
    for (const LevelListType type : {LevelListType::New, LevelListType::MyLevels})
        for (const MapSlotData& map : mapLists->ByType[type]) {
            const bool isAlreadyFound = std::ranges::count(found, map) > 0;
            if (!map.IsOfficial() && IsOnDevice(map) && !isAlreadyFound) found.push_back(map);
        }
    return found;
}

// Stores the entries of maps whose files are on this device, so that they can be listed without the backend.
void StoreMapEntries() {
    Frontend::ListCommunityMapsResponse stored;
    for (const MapSlotData& map : FindMapsOnDevice()) *stored.add_maps() = map.Entry;
    std::string text;
    if (MessageToJsonString(stored, &text).ok()) Preferences().Set(MAP_ENTRIES_KEY, text);
}

MapList ReadMapEntries() {
    google::protobuf::util::JsonParseOptions options;
    // A newer version of the game may have stored the entries, with fields that this version doesn't know.
    options.ignore_unknown_fields = true;
    Frontend::ListCommunityMapsResponse stored;
    const std::string text = Preferences().Get(MAP_ENTRIES_KEY, "{}");
    if (!JsonStringToMessage(text, &stored, options).ok()) return {};
    return ToMapList(stored);
}

// Adds official maps and the player's own maps whose title begins with the text. Skips maps that `found`
// already contains.
void AddOfficialAndOwnMatches(MapList& found, const std::string& text) {
    for (const LevelListType type : {LevelListType::Official, LevelListType::MyLevels})
        for (const MapSlotData& map : mapLists->ByType[type]) {
            const std::string title = MapTitle(map.Entry.creatorid(), map.Entry.mapname());
            const bool hasMatchingTitle = Lower(title).starts_with(Lower(text));
            const bool isAlreadyFound = std::ranges::count(found, map) > 0;
            if (hasMatchingTitle && !isAlreadyFound) found.push_back(map);
        }
}

}  // namespace

const MapList& LevelDataContainer::LevelSlotList(LevelListType type) {
    return mapLists->ByType[type];
}

bool LevelDataContainer::IsLoading() {
    return mapLists->IsLoading;
}

// Requests the missing lists of maps from the backend.
Task<> LevelDataContainer::Build() {
    // If the lists are already being loaded, a LevelDataEvent will be posted when they have been loaded.
    if (mapLists->IsLoading) co_return;
    mapLists->IsLoading = true;
    Post(LevelDataEvent{});  // screens then show that the lists are loading
    const Task<bool> loading = Utils::PopupOnErrorAsync(
        All(LoadMissingLists()), LocalizationManager::Get(LocalizationKey::ERROR_LYRITH_WORLD_LEVELS));
    const bool hasLoaded = co_await loading;
    mapLists->IsLoading = false;
    // Without the backend, shows the maps on this device instead. This posts the event too.
    if (!hasLoaded) co_return BuildWithStoredData();
    StoreMapEntries();
    Post(LevelDataEvent{});
}

void LevelDataContainer::BuildWithStoredData() {
    MapList maps = ReadMapEntries();
    std::erase_if(maps, std::not_fn(IsOnDevice));
    mapLists->ByType[LevelListType::Featured] = SelectMaps(maps, &MapSlotData::IsFeatured);
    mapLists->ByType[LevelListType::MyLevels] = SelectMaps(maps, &MapSlotData::IsMyMap);
    MapListProvider::AddOfficialMaps(maps, MapListProvider::AllModes);
    SetCommunityLists(maps);
    Post(LevelDataEvent{});
}

void LevelDataContainer::ClearAllLevelList() {
    mapLists->ByType.clear();
}

void LevelDataContainer::ClearMyLevelList() {
    mapLists->ByType[LevelListType::MyLevels].clear();
}

Task<MapList> LevelDataContainer::SearchMap(std::string mapName) {
    const Task<MapList> call = MapListProvider::Search(Frontend::MAP_NAME, mapName);
    MapList found = co_await call;
    AddOfficialAndOwnMatches(found, mapName);
    MapListProvider::SortByName(found);
    co_return found;
}

}  // namespace Orvanta
