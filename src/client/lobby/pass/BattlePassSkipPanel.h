#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// Lets the player complete the next step at once, for gems.
class BattlePassSkipPanel final : public View {
    void OnCreated() override;
    void OnEnabled() override { SetPanel(); }
    void SetPanel() const;

    Button _btnSkip;
    Image _imgCurrency;
    Text _txtSkipCost;
    BIND(_btnSkip, _imgCurrency, _txtSkipCost)
};

}  // namespace Orvanta
