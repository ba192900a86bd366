#pragma once

#include "data/room/SponsorshipData.h"
#include "screens/Screen.h"

namespace Orvanta {

// Shows the progress of the room's sponsorship. A click opens the popup about sponsorships, or claims the
// rewards if the sponsorship is complete.
class RoomSponsorshipButton final : public View {
private:
    void OnCreated() override;
    void OnUpdate() override;
    void ShowSponsorship(const SponsorshipData& sponsorship) const;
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
