#pragma once

#include "app/GameWindow.h"
#include "events/EventBus.h"
#include "objects/Scenes.h"
#include "tutorial/conditions/TutorialConditionObserver.h"

namespace Orvanta {

// Observes whether the player has been in the lobby for a moment, with no other screen open and not in a
// party. After a tutorial, the lobby doesn't count as quiet until the next scene has loaded.
class QuietLobbyObserver final : public TutorialConditionObserver,
                                 Listeners<FrameEndedEvent, SceneLoadedEvent> {
public:
    QuietLobbyObserver() { StartListening(); }
    bool IsQuietLongEnough() const { return _quietTime > MinQuietTime; }

private:
    static constexpr double MinQuietTime = 2;  // seconds

    void OnEvent(const FrameEndedEvent& frame) override;
    void OnEvent(const SceneLoadedEvent& /*scene*/) override { _hasPlayedTutorialInScene = false; }

    double _quietTime = 0;
    bool _hasPlayedTutorialInScene = false;
};

}  // namespace Orvanta
