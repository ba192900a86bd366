#include "lobby/AccountInfoUI.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "app/Desktop.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/progression/AccountLevelData.h"
#include "foundations/Utils.h"
#include "lobby/LobbyUI.h"
#include "lobby/rankings/RankLeaderboardSlotUI.h"
#include "ports/Screens.h"

namespace Orvanta {

REGISTER_COMPONENT(AccountInfoUI)

void AccountInfoUI::OnCreated() {
    _btnPlayerName.Clicked().Add(*this, &AccountInfoUI::OnClickPlayerNameButton);
    _btnOpenAccountLevelReward.Clicked().Add(&LobbyUI::SayLater);
}

void AccountInfoUI::RefreshAccountInfo() {
    _txtPlayerName.Set(Utils::RunnerTagToRichText(UserDataManager::Instance().UserData.RunnerTag, TagColor));
    _btnOpenAccountLevelReward.SetActive(IsRewardAvailable());
}

bool AccountInfoUI::IsRewardAvailable() {
    const UserData& player = UserDataManager::Instance().UserData;
    return std::ranges::any_of(*DataManager::AccountLevelData, [&player](const auto& level) {
        return level.second.HasReward() && player.HasClaimable(level.second.TaskId);
    });
}

void AccountInfoUI::OnClickPlayerNameButton() {
    const std::string& tag = UserDataManager::Instance().UserData.RunnerTag;
    CopyToClipboard(tag);
    Screens->Announce(Format(LocalizationManager::Get("copied_to_clipboard"), tag));
}

}  // namespace Orvanta
