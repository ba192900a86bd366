#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// How good somebody is, at a glance. Where it can be pressed, it leads to all tiers.
class MmrTierIcon final : public View {
public:
    void RefreshTierIcon(double mmrOrdinal, bool ranked) const;
    static std::string MmrName(double mmrOrdinal, bool ranked);  // "Semi-pro 2"

private:
    void OnCreated() override;
    void SetUnRanked() const;

    Image _tierIcon, _tierSubIcon;
    BIND(_tierIcon, _tierSubIcon)
    Button _btnOpenTierUI;
    BIND_OPTIONAL(_btnOpenTierUI)
};

}  // namespace Orvanta
