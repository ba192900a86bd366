#include "lobby/deck/DeckUI.h"
#include "presentation/UIManager.h"
#include "tasks/Waits.h"
#include "tutorial/TutorialCommand.h"
#include "tutorial/lobby/deck/UpgradeAvailablePowerUpUITarget.h"

namespace Orvanta {

// Brings the item that can be upgraded into sight, and opens its menu. Presses on what the tutorial says don't close that.
class FocusUpgradableItemCommand final : public LongTutorialAction {
    void Init() override {
        LongTutorialAction::Init();
        *DeckItemSlotUI::IsHeldOpen = false;
    }
    Task<> Do() override {
        const DeckUI* deck = UIManager::Instance().GetUI<DeckUI>();
        const std::optional<DeckItem> item = _upgradableItemTarget->GetUpgradeAvailableDeckItem();
        if (deck && item && !item->Equipped) {
            constexpr double longest = 2;  // seconds; the player may have left the screen
            const Task<> scroll =
                deck->Object().GetInChildren<DeckScrollListUI>()->ScrollToItem(item->ItemId);
            co_await FirstOf(scroll, UnscaledDelay(longest), WhileExecuted());
        }
        if (const DeckItemSlotUI* slot = deck && item ? deck->SlotOf(item->ItemId) : nullptr)
            slot->Expand(true);
        *DeckItemSlotUI::IsHeldOpen = true;
    }

    Ref<UpgradeAvailablePowerUpUITarget> _upgradableItemTarget;
    TEMPLATE_FIELDS(_upgradableItemTarget)
};
REGISTER_COMPONENT(FocusUpgradableItemCommand)

}  // namespace Orvanta
