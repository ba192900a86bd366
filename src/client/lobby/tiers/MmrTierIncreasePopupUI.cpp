#include "lobby/tiers/MmrTierIncreasePopupUI.h"

#include "account/UserDataManager.h"
#include "data/progression/MmrTierData.h"
#include "events/EventBus.h"
#include "interfaces/Sounds.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"
#include "race/PlayedElsewhere.h"

namespace Orvanta {

REGISTER_COMPONENT(MmrTierIncreasePopupUI)

// Sets IsMmrIncreased when the player gets a first or a higher tier, unless this happened on another device.
// Falling to a lower tier afterwards doesn't reset IsMmrIncreased.
static const PermanentListener<UserDataSyncEvent> checkMmrDiff([](const UserDataSyncEvent& account) {
    const UserData &previous = *account.Previous, &current = *account.NewSyncedOne;
    if (previous.UserId != current.UserId) {
        *MmrTierIncreasePopupUI::IsMmrIncreased = false;
        return;
    }
    if (!current.Ranked || WasPlayedElsewhere(account)) return;
    const bool isFirstTier = !previous.Ranked;
    const bool hasTierChanged =
        &MmrTierData::GetTierData(current.Mmr) != &MmrTierData::GetTierData(previous.Mmr);
    const bool hasRisen = hasTierChanged && current.Mmr > previous.Mmr;
    if (isFirstTier || hasRisen) *MmrTierIncreasePopupUI::IsMmrIncreased = true;
});

void MmrTierIncreasePopupUI::OnCreated() {
    _btnCanvas.Clicked().Add([] { UIManager::Instance().CloseUI<MmrTierIncreasePopupUI>(); });
}

void MmrTierIncreasePopupUI::Open(std::function<void()> onClose) {
    if (auto* popup = UIManager::Instance().OpenUI<MmrTierIncreasePopupUI>())
        popup->_onClose = std::move(onClose);
}

Task<> MmrTierIncreasePopupUI::OnOpen() {
    *IsMmrIncreased = false;  // so that the lobby doesn't open this popup again for the same increase
    const MmrTierData& tier = MmrTierData::GetTierData(UserDataManager::Instance().UserData.Mmr);
    Self().SetSetting("grade", tier.MainTierGrade);
    _imgTierIcon.Set(AtlasManager::GetSprite(tier.IconPath));
    _imgSubTierIcon.Set(AtlasManager::GetSprite(tier.SubTierIconPath));
    _txtTierName.Set(tier.Name());
    Sounds->Play(SoundName::Reward, SameClipPlayType::StopAndPlay);
    Self().Play("Appear");
    return {};
}

}  // namespace Orvanta
