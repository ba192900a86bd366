#pragma once

#include "screens/Screen.h"

namespace Orvanta {

// The progress of the room's sponsorship, which depends on the room's performance.
class RoomSponsorshipButton final : public View {
private:
    void OnCreated() override;
    void OnUpdate() override;
    void ShowProgress(double current, double target) const;

    Button _btnSponsorship;
    Widget _panelNone, _panelProgress, _panelComplete;
    Image _imageSponsorship;
    Text _textName, _textTier, _textRemainingTime, _textPercentage;
    Slider _imageGauge;
    BIND(_btnSponsorship, _panelNone, _panelProgress, _panelComplete, _imageSponsorship, _textName, _textTier,
        _textRemainingTime, _textPercentage, _imageGauge)
};

}  // namespace Orvanta
