#include "lobby/world/mine/MyMapActions.h"

#include <algorithm>

#include "account/FrontendServiceClient.h"
#include "data/localization/LocalizationManager.h"
#include "foundations/DebugPrint.h"
#include "hosted/Analytics.h"
#include "interfaces/PopupOnError.h"
#include "level/editor/NewMap.h"
#include "level/format/MapFormat.h"
#include "lobby/world/LyrithWorldUI.h"
#include "lobby/world/MapListProvider.h"
#include "lobby/world/mine/CopyLevelPopupUI.h"
#include "lobby/world/mine/CopyMap.h"
#include "lobby/world/mine/EnterEditor.h"
#include "lobby/world/mine/UnsavedMaps.h"
#include "online/EditorFiles.h"
#include "presentation/popups/AnnouncementUI.h"
#include "presentation/popups/CommonDialogUI.h"
#include "presentation/popups/CommonLoadingUI.h"

namespace Orvanta {

namespace {

using enum LocalizationKey;

void Announce(const auto& textKey) {
    AnnouncementUI::Open(LocalizationManager::Get(textKey));
}

// Returns an event with the player's maps, which the backend's response contains. `changedMapName` is the
// name of the map that was added or changed.
MyMapsEvent EventFor(const auto& response, const std::string& changedMapName) {
    MapList maps = ToMapList(response);
    const auto found =
        std::ranges::find(maps, changedMapName, [](const MapSlotData& map) { return map.Entry.mapname(); });
    if (found == maps.end()) throw std::runtime_error(Format("the backend has no map '{0}'", changedMapName));
    const MapSlotData changedMap = *found;
    AddUnsavedMaps(maps);
    return {.Maps = maps, .ChangedMap = changedMap};
}

// Returns the parts that the map still needs before it can be published. Checks the last saved version, which
// may come from another device.
Task<std::vector<RequiredPart>> FindMissingPartsOfSavedMap(Commons::MapEntry map) {
    const CommonLoadingUI::Shown waiting;
    const Task<> update = EditorFiles::UpdateLocalCopy(map.mapname());
    co_await update;
    const Task<EditorFiles::OpenedMap> read = EditorFiles::ReadSaved(map.creatorid(), map.mapname());
    co_return FindMissingParts((co_await read).Map);
}

// Returns whether the map can be submitted. If not, a popup says why.
Task<bool> CanBeSubmitted(Commons::MapEntry map) {
    if (EditorFiles::HasDraft(map.mapname())) {
        Announce("map_has_unsaved_changes");
        co_return false;
    }
    const Task<std::vector<RequiredPart>> search = FindMissingPartsOfSavedMap(map);
    const std::vector<RequiredPart> missingParts = co_await search;
    if (!missingParts.empty())
        AnnouncementUI::Open(LocalizationManager::Get("map_needs") + "\n" + Localized(missingParts));
    co_return missingParts.empty();
}

// Submits the map for publication. Checks it once more, because the player may have confirmed long after the
// first check.
Task<> SubmitMap(Commons::MapEntry map) {
    const Task<bool> check = CanBeSubmitted(map);
    const bool canBeSubmitted = co_await check;
    if (!canBeSubmitted) co_return;
    const CommonLoadingUI::Shown waiting;
    Frontend::SubmitMapRequest request;
    request.set_mapname(map.mapname());
    const auto call = FrontendServiceClient::Instance().Call(Calls::Map::SubmitMap, request);
    const MyMapsEvent change = EventFor(co_await call, map.mapname());
    Post(change);
    UIManager::Instance().RefreshUI<LyrithWorldUI>();
    const MapSlotData& submittedMap = *change.ChangedMap;
    if (submittedMap.IsPublished())  // some backends publish maps at once, without a review
        Announce("map_published");
    else
        Announce(SUCCESS_MSG_SUBMIT_MAP);
}

// Asks the player whether to submit the map, because a published map can't be changed any more. If the map
// can't be submitted, a popup says why instead.
Task<> AskWhetherToSubmit(Commons::MapEntry map) {
    const Task<bool> check = CanBeSubmitted(map);
    const bool canBeSubmitted = co_await check;
    if (!canBeSubmitted) co_return;
    CommonDialogUI::Open(LocalizationManager::Get("dialog_submit_map"),
        [map] { Utils::PopupOnErrorAsync(SubmitMap(map), LocalizationManager::Get(ERROR_MSG_SUBMIT_MAP)); });
}

Task<> MakeCopy(Commons::MapEntry source, std::string mapName) {
    const auto copied = CopyMap(source, mapName);
    Post(EventFor(co_await copied, mapName));
    UIManager::Instance().GetUI<LyrithWorldUI>()->SelectMenu(LyrithWorldMenu::MyMaps);
    Announce(SUCCESS_MSG_COPY_MAP);
}

Task<> DeleteFromBackend(std::string mapName) {
    Frontend::DeleteMapRequest request;
    request.set_mapname(mapName);
    const auto call = FrontendServiceClient::Instance().Call(Calls::Map::DeleteMap, request);
    co_await call;
}

// Throws if the map has been published, because published maps can't be deleted. Before throwing, posts the
// current list of maps, so that screens show the map as published.
void ThrowIfPublished(const MapSlotData& map, const MapList& currentMaps) {
    const auto currentMap = std::ranges::find(currentMaps, map);
    const bool isPublished = currentMap != currentMaps.end() && currentMap->IsPublished();
    if (!isPublished) return;
    Post(MyMapsEvent{.Maps = currentMaps, .ChangedMap = *currentMap});
    throw std::runtime_error(Format("can't delete '{0}': it has been published", map.Entry.mapname()));
}

// Deletes one of the player's maps. First loads the current list of maps, because the map may have been
// published in the meantime.
Task<> DeleteMap(MapSlotData map) {
    const CommonLoadingUI::Shown waiting;
    const std::string name = map.Entry.mapname();
    const bool isDraft = map.IsUnsaved();  // only this device has the map
    const Task<MapList> call = MapListProvider::GetMyMapList();
    MapList maps = co_await call;
    if (!isDraft) {
        ThrowIfPublished(map, maps);
        const Task<> deletion = DeleteFromBackend(name);
        co_await deletion;
    }
    EditorFiles::DeleteLocalFiles(name);
    const auto isDeleted = [&](const MapSlotData& listedMap) {
        const bool hasSameName = listedMap == map;  // `==` compares only the names and creators
        // Another device may have just saved a map with the name of the deleted draft. That map remains.
        const bool isOtherMap = isDraft && !listedMap.IsUnsaved();
        return hasSameName && !isOtherMap;
    };
    std::erase_if(maps, isDeleted);
    Post(MyMapsEvent{.Maps = maps});
    UIManager::Instance().RefreshUI<LyrithWorldUI>();
    Announce(SUCCESS_MSG_DELETE_MAP);
}

Task<> EditMap(Commons::MapEntry map) {
    const CommonLoadingUI::Shown waiting;
    // Reads the map before the editor does, so that the player stays in the lobby if the map is damaged.
    const Task<EditorFiles::OpenedMap> read = EditorFiles::ReadNewest(map.creatorid(), map.mapname());
    try {
        co_await read;
    } catch (const MalformedMap& error) {
        DebugPrint::LogError("MyMapActions", "{0}", error.what());
        co_return Announce("map_damaged");
    }
    const Task<> entry = EnterEditor(map);
    co_await entry;
}

}  // namespace

void MyMapActions::Submit(const MapSlotData& map) {
    Analytics::LogEvent("ov_user_level_submit");
    Utils::PopupOnErrorAsync(AskWhetherToSubmit(map.Entry), LocalizationManager::Get(ERROR_MSG_SUBMIT_MAP));
}

void MyMapActions::Copy(const MapSlotData& map) {
    CopyLevelPopupUI::Open(map.Entry.mapname(),
        [source = map.Entry](std::string name) { return MakeCopy(source, std::move(name)); });
}

void MyMapActions::Edit(const MapSlotData& map) {
    Analytics::LogEvent("ov_user_level_edit");
    Utils::PopupOnErrorAsync(EditMap(map.Entry), LocalizationManager::Get(ERROR_MSG_EDIT_MAP));
}

void MyMapActions::Delete(const MapSlotData& map) {
    const auto onConfirm = [map] {
        Utils::PopupOnErrorAsync(DeleteMap(map), LocalizationManager::Get(ERROR_MSG_DELETE_MAP));
    };
    CommonDialogUI::Open(LocalizationManager::Get(DIALOG_DELETE_CUSTOM_LEVEL), onConfirm);
}

}  // namespace Orvanta
