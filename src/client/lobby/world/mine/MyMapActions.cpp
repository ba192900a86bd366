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

void Announce(LocalizationKey message) {
    AnnouncementUI::Open(LocalizationManager::Get(message));
}

// Posts the list of the player's maps from the backend's response. Returns the map that was added or changed.
MapSlotData PostChange(const auto& response, const std::string& changedMapName) {
    MyMapsEvent change{.Maps = ToMapList(response)};
    AddUnsavedMaps(change.Maps);
    const auto changedMap = std::ranges::find(
        change.Maps, changedMapName, [](const MapSlotData& map) { return map.Entry.mapname(); });
    if (changedMap == change.Maps.end())
        throw std::runtime_error(Format("the backend has no map '{0}'", changedMapName));
    change.Latest = *changedMap;
    Post(change);
    return *change.Latest;
}

// Returns whether the map can be submitted; if not, a popup says what it lacks. Checks the last saved
// version, which may come from another device.
Task<bool> CanBeSubmitted(Commons::MapEntry map) {
    if (EditorFiles::HasDraft(map.mapname())) {
        AnnouncementUI::Open(LocalizationManager::Get("map_has_unsaved_changes"));
        co_return false;
    }
    std::vector<MapNeed> missing;
    {
        const CommonLoadingUI::Shown waiting;
        const Task<> update = EditorFiles::UpdateLocalCopy(map.mapname());
        co_await update;
        const Task<EditorFiles::OpenedMap> read = EditorFiles::ReadSaved(map.creatorid(), map.mapname());
        missing = GetMissing((co_await read).Map);
    }
    if (!missing.empty())
        AnnouncementUI::Open(LocalizationManager::Get("map_needs") + "\n" + Localized(missing));
    co_return missing.empty();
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
    const MapSlotData submitted = PostChange(co_await call, map.mapname());
    UIManager::Instance().RefreshUI<LyrithWorldUI>();
    if (submitted.IsPublished())
        AnnouncementUI::Open(LocalizationManager::Get("map_published"));
    else
        Announce(SUCCESS_MSG_SUBMIT_MAP);
}

// Submits the map after the player has confirmed, because a published map can't be changed any more. Maps
// that lack something aren't submitted.
Task<> AskWhetherToSubmit(Commons::MapEntry map) {
    const Task<bool> check = CanBeSubmitted(map);
    const bool canBeSubmitted = co_await check;
    if (!canBeSubmitted) co_return;
    CommonDialogUI::Open(LocalizationManager::Get("dialog_submit_map"),
        [map] { Utils::PopupOnErrorAsync(SubmitMap(map), LocalizationManager::Get(ERROR_MSG_SUBMIT_MAP)); });
}

Task<> MakeCopy(Commons::MapEntry source, std::string mapName) {
    const auto copied = CopyMap(source, mapName);
    PostChange(co_await copied, mapName);
    UIManager::Instance().GetUI<LyrithWorldUI>()->SelectMenu(LyrithWorldMenu::MyMaps);
    Announce(SUCCESS_MSG_COPY_MAP);
}

// Loads the list of maps again first, since another device may have changed it. A map that has been published
// in the meantime isn't deleted, nor is a saved map that now has the name of the deleted draft.
Task<> DeleteMap(MapSlotData map) {
    const CommonLoadingUI::Shown waiting;
    const std::string name = map.Entry.mapname();
    const bool isDraft = map.IsUnsaved();
    const Task<MapList> call = MapListProvider::GetMyMapList({}, {});
    MapList maps = co_await call;
    const auto currentMap = std::ranges::find(maps, map);
    const bool isPublished = currentMap != maps.end() && currentMap->IsPublished();
    if (!isDraft && isPublished) {
        Post(MyMapsEvent{.Maps = maps, .Latest = *currentMap});
        throw std::runtime_error(Format("can't delete '{0}': it has been published", name));
    }
    if (!isDraft) {
        Frontend::DeleteMapRequest request;
        request.set_mapname(name);
        const auto deleted = FrontendServiceClient::Instance().Call(Calls::Map::DeleteMap, request);
        co_await deleted;
    }
    EditorFiles::DeleteLocalFiles(name);
    std::erase_if(maps, [&](const MapSlotData& listedMap) {
        const bool isOtherMap = isDraft && !listedMap.IsUnsaved();  // a saved map with the draft's name
        return listedMap == map && !isOtherMap;
    });
    Post(MyMapsEvent{.Maps = maps});
    UIManager::Instance().RefreshUI<LyrithWorldUI>();
    Announce(SUCCESS_MSG_DELETE_MAP);
}

Task<> EditMap(Commons::MapEntry map) {
    const CommonLoadingUI::Shown waiting;
    // The editor reads the map again. It is also read here, so that the player stays in the lobby if it is
    // damaged.
    const Task<EditorFiles::OpenedMap> read = EditorFiles::ReadNewest(map.creatorid(), map.mapname());
    try {
        co_await read;
    } catch (const MalformedMap& error) {
        DebugPrint::LogError("MyMapActions", "{0}", error.what());
        co_return AnnouncementUI::Open(LocalizationManager::Get("map_damaged"));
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
