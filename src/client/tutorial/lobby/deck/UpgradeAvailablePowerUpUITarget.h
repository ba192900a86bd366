#pragma once

#include <optional>

#include "simulation/deck/DeckItem.h"
#include "tutorial/ui/UITarget.h"

namespace Orvanta {

// On the deck screen, the item that can be upgraded now: one that the player takes into races, if there is such a one.
class UpgradeAvailablePowerUpUITarget final : public UITarget {
public:
    std::optional<DeckItem> GetUpgradeAvailableDeckItem() const;
    Widget GetUIElement() const override;

private:
    std::string _additionalPath;  // to a part of its card
    TEMPLATE_FIELDS(_additionalPath)
};

}  // namespace Orvanta
