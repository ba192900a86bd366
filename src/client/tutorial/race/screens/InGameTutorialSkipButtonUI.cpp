#include "match/GameManager.h"
#include "presentation/IBaseUI.h"
#include "tutorial/race/screens/TutorialSkip.h"

namespace Orvanta {

// In a new player's first race he can leave at any time.
class InGameTutorialSkipButtonUI final : public IBaseUI {
    bool IsNeeded() const override { return GameManager::Room().MatchType == MatchType::Tutorial; }
    bool IsAlwaysThere() const override { return true; }
    void OnCreated() override {
        _btnSkip.Clicked().Add([] { AskToSkipTutorial(); });
    }

    Button _btnSkip;
    BIND(_btnSkip)
};
REGISTER_COMPONENT(InGameTutorialSkipButtonUI)

}  // namespace Orvanta
