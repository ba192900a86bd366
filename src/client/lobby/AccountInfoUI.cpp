#include "lobby/AccountInfoUI.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "app/Desktop.h"
#include "core/Text.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/localization/LocalizationManager.h"
#include "data/progression/AccountLevelData.h"
#include "foundations/Utils.h"
#include "interfaces/Screens.h"
#include "interfaces/Sounds.h"
#include "lobby/levels/AccountLevelRewardUI.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(AccountInfoUI)

constexpr Color NumberColor{0.78f, 0.75f, 0.88f};  // of the number that follows the name

void AccountInfoUI::OnCreated() {
    _currency = Currency::Exp;
    _btnPlayerName.Clicked().Add(*this, &AccountInfoUI::OnClickPlayerNameButton);
    _btnOpenAccountLevelReward.Clicked().Add([] { UIManager::Instance().OpenUI<AccountLevelRewardUI>(); });
}

void AccountInfoUI::OnDisabled() {
    CurrencyCounter::OnDisabled();
    _shownExp.reset();  // next time, the new experience appears at once, without counting up
}

void AccountInfoUI::RefreshAccountInfo() {
    const UserData& player = UserDataManager::Instance().UserData;
    const bool isOtherAccount = player.UserId != _userId;
    _userId = player.UserId;
    // The runner tag is the nickname and a number. New players haven't chosen a nickname yet, so their tag is
    // only the number and isn't shown.
    _txtPlayerName.Set(
        player.Nickname.empty() ? "" : Utils::RunnerTagToRichText(player.RunnerTag, NumberColor));
    const CharacterSkinData* skin = DataManager::GetSkin(player.GetHeroEquippedSkin(player.SelectedHeroId));
    _imgAccountProfile.Set(skin ? AtlasManager::GetSprite(skin->PortraitPath) : "");
    _alarmLayer.SetActive(IsRewardAvailable());
    if (isOtherAccount) _shownExp.reset();  // the other account's experience appears at once
    Refresh();
}

// Shows the experience if none is shown yet. Otherwise, OnUpdate counts up to the new experience.
void AccountInfoUI::Refresh() {
    if (!_shownExp) ShowAccountInfo(float(AmountToShow()));
}

// Lets the displayed experience approach AmountToShow(), more and more slowly.
void AccountInfoUI::OnUpdate() {
    const auto targetExp = float(AmountToShow());
    if (!_shownExp || *_shownExp == targetExp) return;
    constexpr float minExpPerSecond = 20;
    constexpr float speedPerMissingExp = 4;
    const float missingExp = targetExp - *_shownExp;  // can be negative
    const float expPerSecond = std::max(std::abs(missingExp) * speedPerMissingExp, minExpPerSecond);
    const float step = expPerSecond * float(Time().UnscaledDelta());
    if (std::abs(missingExp) <= step)
        ShowAccountInfo(targetExp);
    else
        ShowAccountInfo(*_shownExp + std::copysign(step, missingExp));
}

void AccountInfoUI::ShowAccountInfo(float exp) {
    const AccountLevelData& level = AccountLevelData::At(exp);
    const auto expAtLevelStart = float(level.RequiredExp);
    const LevelProgress progress{.Exp = exp - expAtLevelStart,
        .ExpBetweenLevels = DataManager::GetRequiredExpOfAccountLevelSection(level.AccountLevel)};
    _txtLevel.Set(Format("{0}", level.AccountLevel));
    _txtExp.Set(progress.Text());
    _expBar.SetValue(progress.Fraction());

    const bool isFirstDisplay = !_shownExp;
    const bool isLevelUp = !isFirstDisplay && level.AccountLevel > _shownLevel;
    _shownExp = exp;
    _shownLevel = level.AccountLevel;
    if (!isLevelUp) return;
    Sounds->Play(SoundName::Reward, SameClipPlayType::StopAndPlay);
    Self().Play("LevelUp");
}

bool AccountInfoUI::IsRewardAvailable() {
    return RewardTrack::OfAccount(UserDataManager::Instance().UserData).IsClaimableRewardExist();
}

void AccountInfoUI::OnClickPlayerNameButton() {
    const std::string& tag = UserDataManager::Instance().UserData.RunnerTag;
    CopyToClipboard(tag);
    Screens->Announce(Format(LocalizationManager::Get("copied_to_clipboard"), tag));
}

}  // namespace Orvanta
