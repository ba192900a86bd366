/*
 * Feeds an out-of-game dialog with data that depends on the player's deck. The dialog reads
 * everything through `Parameter()`, and the data object asks its target for the item again at each
 * call instead of storing an answer. Widget, direction and position therefore follow the deck if
 * it changes while the dialog is in use.
 */
#include "tutorial/lobby/deck/UpgradeAvailablePowerUpUITarget.h"
#include "tutorial/ui/OutGameDialogData.h"
#include "tutorial/ui/OutGameDialogUI.h"

namespace Orvanta {

// Shows a dialog beside the item that can be upgraded. Equipped items are in another part of the screen, so
// the dialog has another position for them.
class UpgradeAvailablePowerUpDialogCommand final
    : public UIControlCommand<OutGameDialogUI, IOutGameDialogData> {
    struct PowerUpTargetData final : OutGameDialogData {
        Ref<UpgradeAvailablePowerUpUITarget> target;
        DialogDirection directionOnEquipped{}, directionOnUnequipped{};
        Vector2 relativePositionOnEquipped, relativePositionOnUnequipped;

        Widget GetUIElement() const override { return target->GetUIElement(); }
        DialogDirection Direction() const override {
            return IsEquipped() ? directionOnEquipped : directionOnUnequipped;
        }
        Vector2 RelativePosition() const override {
            return IsEquipped() ? relativePositionOnEquipped : relativePositionOnUnequipped;
        }
        // Without an upgradable item this is false, so direction and position then fall back to
        // the values for unequipped items.
        bool IsEquipped() const {
            const std::optional<DeckItem> item = target->GetUpgradeAvailableDeckItem();
            return item && item->Equipped;
        }
        // The last three fields are inherited from OutGameDialogData, and are listed here so that
        // they're handled together with the fields of this struct.
        TEMPLATE_FIELDS(target, directionOnEquipped, relativePositionOnEquipped, directionOnUnequipped,
            relativePositionOnUnequipped, dialogKeys, blockRaycast, finishImmediatelyOnLastLog)
    };

    const IOutGameDialogData& Parameter() const override { return _dialogData; }

    PowerUpTargetData _dialogData;
    TEMPLATE_FIELDS(_dialogData)
};
REGISTER_COMPONENT(UpgradeAvailablePowerUpDialogCommand)

}  // namespace Orvanta
