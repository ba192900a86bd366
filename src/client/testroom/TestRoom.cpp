#include "testroom/TestRoom.h"

#include "core/Log.h"
#include "loop/MainLoop.h"
#include "match/launch/GameLauncher.h"
#include "presentation/UIManager.h"
#include "presentation/popups/AnnouncementUI.h"
#include "scenes/GameSceneManager.h"
#include "tasks/Waits.h"

namespace Orvanta {

Task<> StayInTestRoom() {
    const NetworkRoomInfo room{
        .RoomName = "TestRoom", .MapName = "Test Room", .MatchType = MatchType::HostJoin};
    const Task<bool> entry = GameLauncher::Instance().OnEnterRoom(room, SessionMode::Single);
    const bool isIn = co_await entry;
    if (isIn) GameSceneManager::SetGameScene(SceneType::TEST_ROOM);
    const auto hasLeft = [] { return !GameSceneManager::IsGameScene(GameSceneManager::NextSceneType()); };
    co_await Until(hasLeft);
    const auto hasRead = [] {
        return !UIManager::IsThere() || !UIManager::Instance().IsOpenedUI<AnnouncementUI>();
    };
    co_await Until(hasRead);
    RequestQuit();
}

}  // namespace Orvanta
