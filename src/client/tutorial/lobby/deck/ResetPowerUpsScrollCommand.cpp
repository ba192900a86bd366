#include "lobby/deck/DeckCardInformationUI.h"
#include "lobby/deck/DeckUI.h"
#include "presentation/UIManager.h"
#include "tutorial/TutorialCommand.h"

namespace Orvanta {

// Scrolls the deck screen's list to its start, and closes the menus and the popup of a card.
class ResetPowerUpsScrollCommand final : public TutorialAction {
    void Do() override {
        const DeckUI* deck = UIManager::Instance().GetUI<DeckUI>();
        if (deck && _forceScrollToTop)
            deck->Object().GetInChildren<DeckScrollListUI>(Inactive::Include)->ScrollToStart();
        DeckListUIEvent::Trigger(DeckListUIEvent::E::CancelFocus);
        UIManager::Instance().CloseUI<DeckCardInformationUI>();
    }

    bool _forceScrollToTop = true;
    TEMPLATE_FIELDS(_forceScrollToTop)
};
REGISTER_COMPONENT(ResetPowerUpsScrollCommand)

}  // namespace Orvanta
