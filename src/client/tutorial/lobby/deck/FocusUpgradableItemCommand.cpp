#include "lobby/deck/DeckUI.h"
#include "presentation/UIManager.h"
#include "tasks/Waits.h"
#include "tutorial/TutorialCommand.h"
#include "tutorial/lobby/deck/UpgradeAvailablePowerUpUITarget.h"

namespace Orvanta {

// Scrolls to an item that can be upgraded, and opens its menu. The menu stays open if the player clicks
// elsewhere, for example on the tutorial's dialog.
class FocusUpgradableItemCommand final : public LongTutorialAction {
    void Init() override {
        LongTutorialAction::Init();
        *DeckItemSlotUI::IsHeldOpen = false;
    }
    Task<> Do() override {
        const DeckUI* deck = UIManager::Instance().GetUI<DeckUI>();
        const std::optional<DeckItem> item = _upgradableItemTarget->GetUpgradeAvailableDeckItem();
        const bool isInScrollList = item && !item->Equipped;
        if (deck && isInScrollList) {
            // Limits the wait, because the scrolling never ends if the player has left the screen.
            constexpr double maxScrollTime = 2;  // seconds
            const Task<> scroll =
                deck->Object().GetInChildren<DeckScrollListUI>()->ScrollToItem(item->ItemId);
            co_await FirstOf(scroll, UnscaledDelay(maxScrollTime), WhileExecuted());
        }
        if (const DeckItemSlotUI* slot = deck && item ? deck->SlotOf(item->ItemId) : nullptr)
            slot->Expand(/*expand=*/true);
        *DeckItemSlotUI::IsHeldOpen = true;
    }

    Ref<UpgradeAvailablePowerUpUITarget> _upgradableItemTarget;
    TEMPLATE_FIELDS(_upgradableItemTarget)
};
REGISTER_COMPONENT(FocusUpgradableItemCommand)

}  // namespace Orvanta
