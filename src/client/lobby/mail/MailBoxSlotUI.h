#pragma once

#include "account/UserData.h"
#include "events/EventBus.h"
#include "presentation/lists/OVScrollListUIBase.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Posted when the player selects a letter.
struct MailBoxUIEvent {
    std::string MailId;
};

// A letter, and how the list shows it.
struct MailBoxSlotData {
    Orvanta::Mail Mail;
    bool IsSelected = false;
    bool IsClaimable = false;  // whether the player can claim the letter's rewards
};

class MailBoxSlotUI final : public View {
public:
    using Record = MailBoxSlotData;
    void ApplyData(const MailBoxSlotData& letter);

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { _countdown.Stop(); }
    void ShowReward() const;
    void ShowExpireTime(double secondsLeft) const;

    MailBoxSlotData _slotData;
    Routine _countdown;

    Button _btnSlot;
    Text _txtSubject, _txtSender, _txtExpireTime, _txtRewardCount;
    Image _imgRewardIcon;
    Widget _objImportant;
    BIND(_btnSlot, _txtSubject, _txtSender, _txtExpireTime, _txtRewardCount, _imgRewardIcon, _objImportant)
};

class MailBoxScrollListUI final : public OVScrollListUI<MailBoxSlotUI> {};

}  // namespace Orvanta
