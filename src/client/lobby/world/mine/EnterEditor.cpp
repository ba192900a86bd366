/*
 * Takes the player from the lobby to the editor. The order matters: the map is chosen first, then
 * a single-player session starts, and only then does the scene change. The task ends once the
 * scene is no longer loading, so callers can show a loading popup until then.
 */
#include "lobby/world/mine/EnterEditor.h"

#include "core/EnumNames.h"
#include "hosted/Analytics.h"
#include "lobby/modes/LastPlayedModeUILoader.h"
#include "match/launch/GameLauncher.h"
#include "online/EditorFiles.h"
#include "scenes/GameSceneManager.h"
#include "tasks/Waits.h"

namespace Orvanta {

static NetworkRoomInfo EditorRoomFor(const Commons::MapEntry& map) {
    return {.RoomName = "Editor",
        .MapDocId = map.docid(),
        .MapCreatorId = map.creatorid(),
        .MapCreatorTag = map.creatortag(),
        .MapName = map.mapname(),
        .MatchType = MatchType::HostJoin,
        .MatchTimeLimit = map.timelimit()};
}

Task<> EnterEditor(Commons::MapEntry map, bool isNew) {
    EditorFiles::ChooseMap(
        {.CustomLevelName = map.mapname(), .CustomLevelCreatorId = map.creatorid(), .IsCreateNewMap = isNew});
    const NetworkRoomInfo room = EditorRoomFor(map);
    const Task<bool> sessionStart = GameLauncher::Instance().OnEnterRoom(room, SessionMode::Single);
    const bool hasSession = co_await sessionStart;
    // Leaves before the scene changes, so the player stays in the lobby.
    if (!hasSession) throw std::runtime_error("can't start a session for the editor");
    LastPlayedModeUILoader::Instance().RememberEditor();  // the lobby will then open the list of own maps
    Analytics::LogEvent("ov_on_enter_room", {{"level", EnumName(SceneType::LEVEL_EDITOR)}});
    GameSceneManager::SetGameScene(SceneType::LEVEL_EDITOR);  // sets the scene type to LOADING at once
    // Relies on SetGameScene having set LOADING already. Otherwise, the condition would hold at
    // once and the task would end too early.
    const auto hasLoaded = [] { return GameSceneManager::CurrentSceneType() != SceneType::LOADING; };
    co_await Until(hasLoaded);
}

}  // namespace Orvanta
