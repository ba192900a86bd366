#include "lobby/world/mine/MyMapActions.h"

#include <algorithm>

#include "account/FrontendServiceClient.h"
#include "data/localization/LocalizationManager.h"
#include "foundations/DebugPrint.h"
#include "foundations/Utils.h"
#include "hosted/Analytics.h"
#include "level/editor/NewMap.h"
#include "level/format/MapFormat.h"
#include "lobby/world/LyrithWorldUI.h"
#include "lobby/world/MapListProvider.h"
#include "lobby/world/mine/CopyLevelPopupUI.h"
#include "lobby/world/mine/CopyMap.h"
#include "lobby/world/mine/EnterEditor.h"
#include "online/EditorFiles.h"
#include "presentation/popups/AnnouncementUI.h"
#include "presentation/popups/CommonDialogUI.h"
#include "presentation/popups/CommonLoadingUI.h"

namespace Orvanta {

namespace {

using enum LocalizationKey;

void Tell(LocalizationKey message) {
    AnnouncementUI::Open(LocalizationManager::Get(message));
}

// With each change, the backend says what he has now.
template <class Response>
void TellChange(const Response& answer, const std::string& latest) {
    MyMapsEvent change{.Maps = ToMapList(answer)};
    const auto found =
        std::ranges::find(change.Maps, latest, [](const MapSlotData& map) { return map.Entry.mapname(); });
    if (found == change.Maps.end()) throw std::runtime_error(Format("the backend has no map '{0}'", latest));
    change.Latest = *found;
    Post(std::move(change));
}

Task<> SubmitMap(Commons::MapEntry map) {
    const CommonLoadingUI::Shown waiting;
    const std::string& mapName = map.mapname();
    const Task<EditedMap> read = EditorFiles::ReadSaved(map.creatorid(), mapName);
    const std::vector<MapNeed> missing = GetMissing(co_await read);
    if (!missing.empty())
        co_return AnnouncementUI::Open(LocalizationManager::Get("map_needs") + "\n" + Localized(missing));
    Frontend::SubmitMapRequest request;
    request.set_mapname(mapName);
    const auto asked = FrontendServiceClient::Instance().Call(Calls::Map::SubmitMap, request);
    TellChange(co_await asked, mapName);
    UIManager::Instance().RefreshUI<LyrithWorldUI>();
    Tell(SUCCESS_MSG_SUBMIT_MAP);
}

Task<> MakeCopy(Commons::MapEntry source, std::string mapName) {
    const Task<UserLevelData> copied = CopyMap(source, mapName);
    const UserLevelData copy = co_await copied;
    Frontend::SaveMapRequest request;
    request.set_mapname(copy.Name);
    request.set_mapmode(Format("{0}", copy.ModeType));
    const auto asked = FrontendServiceClient::Instance().Call(Calls::Map::SaveMap, request);
    TellChange(co_await asked, mapName);
    UIManager::Instance().GetUI<LyrithWorldUI>()->SelectMenu(LyrithWorldMenu::MyMaps);
    Tell(SUCCESS_MSG_COPY_MAP);
}

Task<> DeleteMap(std::string mapName) {
    const CommonLoadingUI::Shown waiting;
    Frontend::DeleteMapRequest request;
    request.set_mapname(mapName);
    const auto asked = FrontendServiceClient::Instance().Call(Calls::Map::DeleteMap, request);
    const MapList left = ToMapList(co_await asked);
    Post(MyMapsEvent{.Maps = left});
    UIManager::Instance().RefreshUI<LyrithWorldUI>();
    Tell(SUCCESS_MSG_DELETE_MAP);
}

Task<> EditMap(Commons::MapEntry map) {
    const CommonLoadingUI::Shown waiting;
    const Task<EditedMap> read = EditorFiles::ReadSaved(map.creatorid(), map.mapname());
    try {
        co_await read;  // before he leaves the lobby for it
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
    Utils::PopupOnErrorAsync(SubmitMap(map.Entry), LocalizationManager::Get(ERROR_MSG_SUBMIT_MAP));
}

void MyMapActions::Copy(const MapSlotData& map) {
    if (CopyLevelPopupUI* popup = UIManager::Instance().OpenUI<CopyLevelPopupUI>())
        popup->OnConfirm = [source = map.Entry](
                               std::string name) { return MakeCopy(source, std::move(name)); };
}

void MyMapActions::Edit(const MapSlotData& map) {
    Analytics::LogEvent("ov_user_level_edit");
    Utils::PopupOnErrorAsync(EditMap(map.Entry), LocalizationManager::Get(ERROR_MSG_EDIT_MAP));
}

void MyMapActions::Delete(const MapSlotData& map) {
    const auto confirmed = [name = map.Entry.mapname()] {
        Utils::PopupOnErrorAsync(DeleteMap(name), LocalizationManager::Get(ERROR_MSG_DELETE_MAP));
    };
    CommonDialogUI::Open(LocalizationManager::Get(DIALOG_DELETE_CUSTOM_LEVEL), confirmed);
}

}  // namespace Orvanta
