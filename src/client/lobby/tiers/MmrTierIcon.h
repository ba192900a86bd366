#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// The icon of a player's tier. The button `_btnOpenTierUI`, which is optional, opens the list of all tiers.
class MmrTierIcon final : public View {
public:
    // Shows the tier of the rating `mmrOrdinal`. Players who aren't ranked yet get an icon without a tier.
    void RefreshTierIcon(double mmrOrdinal, bool ranked) const;
    static std::string MmrName(double mmrOrdinal, bool ranked);  // such as "Semi-pro 2"

private:
    void OnCreated() override;
    void SetUnRanked() const;

    Image _tierIcon, _tierSubIcon;
    BIND(_tierIcon, _tierSubIcon)
    Button _btnOpenTierUI;
    BIND_OPTIONAL(_btnOpenTierUI)
};

}  // namespace Orvanta
