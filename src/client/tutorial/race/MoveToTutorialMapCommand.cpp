/*
 * Launches the tutorial's room and completes once its scene is initialized. From then on, a
 * separate task watches the network session and ends the lesson with it. A launch that fails ends
 * the lesson too.
 */
#include "account/OVServiceEndpointFactory.h"
#include "core/Log.h"
#include "foundations/DebugPrint.h"
#include "level/format/UserLevelMetaData.h"
#include "network/NetworkRunner.h"
#include "race/PlayRace.h"
#include "scenes/SceneLoadingEvents.h"
#include "tasks/Waits.h"
#include "tutorial/TutorialInvoker.h"

namespace Orvanta {

// Starts the tutorial's race, in which the following commands teach the player.
class MoveToTutorialMapCommand final : public TutorialCommand, Listener<SceneInitializedEvent> {
    static constexpr const char* TUTORIAL_MAP_NAME = "Tutorial";

    void Execute() override {
        TutorialCommand::Execute();
        // Listening starts before the launch, so that the scene's event can't be missed.
        StartListening();
        Launch();
    }
    void Cancel() override {
        TutorialCommand::Cancel();
        // Otherwise a scene that loads after the cancellation would still complete this command
        // and start the watch on the session.
        StopListening();
    }
    void OnEvent(const SceneInitializedEvent&) override {
        // Later scenes must not complete the command again or start a second watch.
        StopListening();
        DebugPrint::Log("MoveToTutorialMapCommand", "Tutorial Map Loaded");
        EndWithSession();
        SetIsCompleted(true);
    }

    // Cancels the tutorial when the session ends, however the player has left it.
    static Task<> EndWithSession() {
        // Keeps the session that is current now, so that the wait concerns this one even if
        // another session follows. Being static, the task needs nothing from the command, which
        // has completed by then.
        const Ref<NetworkRunner> session = NetworkRunner::Current();
        co_await Until([session] { return HasEnded(session); });
        EndLesson();
    }
    static void EndLesson() {
        // Leaves the tutorial alone if it's no longer at the step that takes place in the race.
        if (TutorialInvoker::IsPlayingTutorial({TutorialStep::InGameControl}))
            TutorialInvoker::Instance()->CancelCurrentScenario();
    }

    Task<> Launch() const {
        const Task<> race =
            PlayRace({.Room = TutorialRoom(), .Hero = _overrideRunner, .HeroLevel = _overrideLevel});
        // `Execute` drops the task that this method returns, so a failure has to be handled here.
        try {
            co_await race;
        } catch (...) {
            LogCurrentException("Can't start the tutorial's race");
            EndLesson();
        }
    }
    static NetworkRoomInfo TutorialRoom() {
        return {.Region = OVServiceEndpointFactory::CurrentStageInfo().NetRegion,
            .RoomName = TUTORIAL_MAP_NAME,
            .MapDocId = OfficialMapDocId(TUTORIAL_MAP_NAME),
            .MapCreatorId = OfficialCreatorId,
            .MapName = TUTORIAL_MAP_NAME,
            .MatchType = MatchType::Tutorial,
            .PreferCdn = true};
    }

    std::string _overrideRunner;  // replaces the runner that the player has chosen, unless this is empty
    int _overrideLevel = 1;
    TEMPLATE_FIELDS(_overrideRunner, _overrideLevel)
};
REGISTER_COMPONENT(MoveToTutorialMapCommand)

}  // namespace Orvanta
