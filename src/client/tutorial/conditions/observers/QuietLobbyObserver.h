#pragma once

#include "app/GameWindow.h"
#include "events/EventBus.h"
#include "objects/Scenes.h"
#include "tutorial/conditions/TutorialConditionObserver.h"

namespace Orvanta {

// The player stands in the lobby, and nothing else wants their attention. Once a tutorial has begun there, they have peace until
// they come back from somewhere.
class QuietLobbyObserver final : public TutorialConditionObserver,
                                 Listeners<FrameEndedEvent, SceneLoadedEvent> {
public:
    QuietLobbyObserver() { StartListening(); }
    bool IsQuiet() const { return _quietFor > 2; }  // seconds

private:
    void OnEvent(const FrameEndedEvent& frame) override;
    void OnEvent(const SceneLoadedEvent& /*scene*/) override { _hasShownOne = false; }

    double _quietFor = 0;
    bool _hasShownOne = false;
};

}  // namespace Orvanta
