/*
 * Lets the player ask to skip a tutorial match, by a click on the button or by a ReadyKeyEvent.
 * The view listens to events only while it is enabled.
 */
#include "match/GameManager.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "presentation/IBaseUI.h"
#include "presentation/InputPlayerActions.h"
#include "tutorial/race/screens/TutorialSkip.h"

namespace Orvanta {

// The button with which new players can leave their first race. Hidden when the race is decided.
class InGameTutorialSkipButtonUI final : public IBaseUI, Listeners<GamePhaseChangedEvent, ReadyKeyEvent> {
    bool IsNeeded() const override { return GameManager::Room().MatchType == MatchType::Tutorial; }
    bool IsAlwaysThere() const override { return true; }
    void OnCreated() override {
        _btnSkip.Clicked().Add([] { AskToSkipTutorial(); });
    }
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    // Only hides the view; no later phase shows it again from here.
    void OnEvent(const GamePhaseChangedEvent& event) override {
        if (IsDecided(event.Phase)) Hide();
    }
    // Asks the same question as the button, so the key alone doesn't end the race.
    void OnEvent(const ReadyKeyEvent&) override { AskToSkipTutorial(); }

    Button _btnSkip;
    BIND(_btnSkip)
};
REGISTER_COMPONENT(InGameTutorialSkipButtonUI)

}  // namespace Orvanta
