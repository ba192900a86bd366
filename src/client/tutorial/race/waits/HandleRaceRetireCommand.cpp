#include "match/players/PlayerManager.h"
#include "match/results/InGameRaceResultSyncEvent.h"
#include "scenes/GameSceneManager.h"
#include "tasks/Waits.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// Waits until the player is out of the race, and then offers to leave it or to watch the others.
class HandleRaceRetireCommand final : public LongTutorialAction {
    static bool IsPlayerRetired() {
        const Participant* player = PlayerManager::Local();
        return GameSceneManager::CurrentSceneType() != SceneType::IN_GAME || !player || player->Life == 0;
    }
    Task<> Do() override {
        if (!IsPlayerRetired()) co_await Until(&IsPlayerRetired, WhileExecuted());
        InGameRaceResultSyncEvent::Trigger(InGameRaceResultSyncEvent::E::Retire);
    }
};
REGISTER_COMPONENT(HandleRaceRetireCommand)

}  // namespace Orvanta
