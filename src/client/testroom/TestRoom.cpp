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
    const NetworkRoomInfo room{.RoomName = "TestRoom", .MapName = "Test Room"};
    const Task<bool> entry = GameLauncher::Instance().OnEnterRoom(room, SessionMode::Single);
    const bool hasEntered = co_await entry;
    if (hasEntered) {
        GameSceneManager::SetGameScene(SceneType::TEST_ROOM);
        const auto hasLeftRoom = [] {
            return !GameSceneManager::IsGameScene(GameSceneManager::NextOrCurrentSceneType());
        };
        co_await Until(hasLeftRoom);
    }
    // If an error has closed the room, a message tells the player why. Wait until the player has closed the
    // message.
    const auto hasClosedMessage = [] {
        return !UIManager::Exists() || !UIManager::Instance().IsOpenedUI<AnnouncementUI>();
    };
    co_await Until(hasClosedMessage);
    RequestQuit();
}

}  // namespace Orvanta
