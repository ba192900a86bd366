#pragma once

#include <optional>

#include "simulation/deck/DeckItem.h"
#include "tutorial/ui/UITarget.h"

namespace Orvanta {

// Finds an item on the deck screen that can be upgraded now. Prefers equipped items.
class UpgradeAvailablePowerUpUITarget final : public UITarget {
public:
    std::optional<DeckItem> GetUpgradeAvailableDeckItem() const;
    Widget GetUIElement() const override;

private:
    std::string _additionalPath;  // of a part of the item's card; empty for the whole card
    TEMPLATE_FIELDS(_additionalPath)
};

}  // namespace Orvanta
