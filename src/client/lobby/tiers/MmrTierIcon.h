#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// How good somebody is, at a glance. Where it can be pressed, it leads to all tiers.
class MmrTierIcon final : public View {
public:
    void RefreshTierIcon(double mmrOrdinal, bool ranked) const;
    void RefreshTrophies(int trophies) const;

private:
    void OnCreated() override;
    void SetUnRanked() const;

    Image _tierIcon, _tierSubIcon;
    BIND(_tierIcon, _tierSubIcon)
    Text _mmrTrophiesText;
    Button _btnOpenTierUI;
    BIND_OPTIONAL(_mmrTrophiesText, _btnOpenTierUI)
};

}  // namespace Orvanta
