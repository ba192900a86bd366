/*
 * Declares the track page, which joins the scrolling steps, the tier widgets, the advertised
 * reward and the tip. It reacts to two events: the base class refreshes it on account changes, and
 * a focus event opens the tip.
 */
#pragma once

#include "lobby/pass/BattlePassAdvertiseReward.h"
#include "lobby/pass/BattlePassExtraTrackTip.h"
#include "lobby/pass/BattlePassPageUI.h"
#include "lobby/pass/BattlePassTierUI.h"
#include "lobby/pass/BattlePassTrackSlotUI.h"
#include "tasks/Routine.h"

namespace Orvanta {

// The page of the pass that shows the season's steps with their rewards.
class BattlePassTrackPageUI final : public BattlePassPageUI, Listener<BattlePassRewardFocusEvent> {
public:
    // Does nothing while the list is empty, so Refresh must have filled it before.
    void MoveToCurrentSlot() { _scroll->MoveToCurrentSlot(); }

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void Refresh() override;
    void OnEvent(const BattlePassRewardFocusEvent& focus) override { _tip->Show(focus); }
    void OnClickClaimAll();

    // Runs only between OnEnabled and OnDisabled, as its callback writes to this page's text.
    Routine _countdown;

    Ref<BattlePassTrackScrollListUI> _scroll;
    Ref<BattlePassAdvertiseReward> _advertiseReward;
    // Each widget knows its own tier, so Refresh passes only the player's.
    std::vector<Ref<BattlePassTierUI>> _tiers;
    Ref<BattlePassExtraTrackTip> _tip;
    Button _btnClaimAll;
    Text _txtRemainingSeasonTime;
    BIND(_scroll, _advertiseReward, _tiers, _tip, _btnClaimAll, _txtRemainingSeasonTime)
};

}  // namespace Orvanta
