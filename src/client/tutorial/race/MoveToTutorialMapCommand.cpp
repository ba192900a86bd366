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

// Takes the player into a race of their own, where the commands after this one teach them.
class MoveToTutorialMapCommand final : public TutorialCommand, Listener<EverySceneLoadedEvent> {
    static constexpr const char* TUTORIAL_MAP_NAME = "Tutorial";

    void Execute() override {
        TutorialCommand::Execute();
        StartListening();
        Launch();
    }
    void Cancel() override {
        TutorialCommand::Cancel();
        StopListening();
    }
    void OnEvent(const EverySceneLoadedEvent&) override {
        StopListening();
        DebugPrint::Log("MoveToTutorialMapCommand", "Tutorial Map Loaded");
        EndWithSession();
        SetIsCompleted(true);
    }

    // However the player leaves, the teaching is over.
    static Task<> EndWithSession() {
        const Ref<NetworkRunner> session = NetworkRunner::Current();
        co_await Until([session] { return HasEnded(session); });
        EndLesson();
    }
    static void EndLesson() {
        if (TutorialInvoker::IsPlayingTutorial({TutorialStep::InGameControl}))
            TutorialInvoker::Instance()->CancelCurrentScenario();
    }

    Task<> Launch() const {
        const Task<> race = PlayRace({.Room = TutorialRoom(), .Hero = _overrideRunner, .HeroLevel = _overrideLevel});
        try {
            co_await race;
        } catch (...) {
            LogCurrentException("The tutorial's race can't begin");
            EndLesson();
        }
    }
    static NetworkRoomInfo TutorialRoom() {
        return {.Region = OVServiceEndpointFactory::CurrentStageInfo().NetRegion,
            .RoomName = TUTORIAL_MAP_NAME,
            .MapDocId = std::string("Orvanta-") + TUTORIAL_MAP_NAME,
            .MapCreatorId = OfficialCreatorId,
            .MapName = TUTORIAL_MAP_NAME,
            .MatchType = MatchType::Tutorial,
            .PreferCdn = true};
    }

    std::string _overrideRunner;  // instead of the one that the player has chosen; empty: that one
    int _overrideLevel = 1;
    TEMPLATE_FIELDS(_overrideRunner, _overrideLevel)
};
REGISTER_COMPONENT(MoveToTutorialMapCommand)

}  // namespace Orvanta
