#pragma once

#include "lobby/tiers/MMRTierInfoPageUI.h"
#include "presentation/IBaseUI.h"
#include "presentation/lists/OVPageScrollViewUI.h"
#include "screens/Pointer.h"

namespace Orvanta {

// Shows all tiers. Each page shows a main tier, such as the one with the sub-tiers "Pro 1" to "Pro 5". The
// screen opens at the page of the player's own tier.
class MMRTierUI final : public IBaseUI, public HandlesDrag {
public:
    void ShowMmrTierWithGrade(int grade);

private:
    void OnCreated() override;
    Task<> OnOpen() override;
    void OnBeginDrag(const Pointer& /*pointer*/) override { _hasTurnedPage = false; }
    void OnDrag(const Pointer& pointer) override;
    void OnMovePrevious() { ShowMmrTierWithGrade(_focusGrade - 1); }
    void OnMoveNext() { ShowMmrTierWithGrade(_focusGrade + 1); }

    int _focusGrade = 0;          // the grade of the main tier that is shown, from 1
    bool _hasTurnedPage = false;  // whether the current drag has turned the page

    Text _txtCurrentTrophies;
    Ref<MMRTierInfoPageUI> _tierInfoPageUI;
    Ref<OVPageScrollInidcator> _dots;
    Button _btnPrev, _btnNext, _btnClose;
    BIND(_txtCurrentTrophies, _tierInfoPageUI, _dots, _btnPrev, _btnNext, _btnClose)
};

}  // namespace Orvanta
