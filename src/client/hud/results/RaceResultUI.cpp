#include "hud/results/RaceResultUI.h"

#include <algorithm>

#include "account/FrontendServiceClient.h"
#include "animation/Easing.h"
#include "calls/Lootbox.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/localization/LocalizationManager.h"
#include "data/rewards/MatchRewardData.h"
#include "interfaces/PopupOnError.h"
#include "lobby/rewards/LootBoxClaimableChecker.h"
#include "match/GameModeManager.h"
#include "match/players/PlayerManager.h"
#include "presentation/AtlasManager.h"
#include "presentation/popups/CommonLoadingUI.h"
#include "simulation/OV.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(RaceResultUI)

constexpr Color PositiveColor{0.651f, 1, 0.059f}, NegativeColor{1, 0, 0};

void RaceResultUI::OnCreated() {
    _btnLobby.Clicked().Add(*this, &RaceResultUI::OnClickLobby);
}

void RaceResultUI::Show(const Json& record) {
    const GameResultResponse result = ResultFromRecord(record);
    const GamePhase phase = OV::CurrentPhase();
    const bool isOver = phase == GamePhase::GameResult, isNew = !Self().ActiveSelf();
    if (isOver) PlayMusic();
    if (isNew) {
        Time().Scale = 1;
        IBaseUI::Show(record);
        SetRunner(result);
    }
    if (isOver && (isNew || _inProgress.Active())) ShowTrophies(result);
    _inProgress.SetActive(!isOver && phase != GamePhase::None);
}

std::string RaceResultUI::GetRankSuffix(int rank) {
    return LocalizationManager::Get(Format("place_{0}", rank >= 1 && rank <= 4 ? rank : 1));
}

void RaceResultUI::SetRunner(const GameResultResponse& result) {
    const auto players = PlayerManager::RankOrderedPlayers(GameModeManager::Instance().ModeType());
    const auto found = std::ranges::find(players, result.PlayerRef, &InactivePlayer::PlayerRef);
    const bool isKnown = found != players.end();
    _rankTxt.Set(Format("{0}", found - players.begin() + isKnown));
    _rankSuffix.Set(GetRankSuffix(isKnown ? found->LastRank : 0));
    _textTotalPlayer.Set(Format("/{0}", players.size()));

    const bool hasPaid = int(result.Exp) > 0;  // every place in a matched race brings some
    _hasBox = isKnown && hasPaid && LootBoxClaimableChecker::IsBoxTicketAvailable();
    _btnLobby.SetSetting("opensBox", _hasBox);
    Self().SetSetting("counts", hasPaid);
    ShowStanding(hasPaid);
    ShowAccount(result, isKnown ? found->HeroID : 0);
    const CharacterSkinData* skin = isKnown ? DataManager::GetSkin(found->SkinID, found->HeroID) : nullptr;
    _heroPictureImg.Set(skin ? AtlasManager::GetSprite(skin->RunnerBgPath) : "");
}

// Shows the account as it was before the race, and what the race has added. The current account may already
// contain that.
void RaceResultUI::ShowAccount(const GameResultResponse& result, int heroId) {
    const UserData::HeroData* hero = _accountBefore.GetHeroData(heroId);
    ShowGain(_currentExpTxt, int(_accountBefore.Exp), _acquiredExpTxt, int(result.Exp));
    ShowGain(_currentMasteryTxt, hero ? int(hero->MasteryExp) : 0, _acquiredMasteryTxt, result.Mastery);
    ShowGain(_currentGoldTxt, _accountBefore.Gold, _acquiredGoldTxt, result.Gold);
    ShowGain(
        _currentPassPointTxt, _accountBefore.BattlePass.PassPoints, _acquiredPassPointsTxt, result.PassPoint);
}

static int CountRatedRaces(const UserData& account) {
    const auto counted = account.LifetimePlayData.find(MissionType::MatchCount);
    if (counted == account.LifetimePlayData.end()) return 0;
    int races = 0;
    for (const auto& record : counted->second) {
        const auto match = record.Properties.find(MissionPropertyType::MatchType);
        const bool isRated = match != record.Properties.end() && match->second == int(MatchType::Matchmake);
        if (isRated) races += record.MeasureValue;
    }
    return races;
}

// Shows the player's tier and trophies. Players without a tier see after how many more races they get one.
void RaceResultUI::ShowStanding(bool isRated) {
    const UserData& account = UserDataManager::Instance().UserData;
    _mmrTierIcon->RefreshTierIcon(account.Mmr, account.Ranked);
    _trophies.SetActive(account.Ranked);
    _currentMmrTxt.Set("");
    _acquiredMmrTxt.Set("");
    if (!isRated) return _mmrText.Set("");
    if (account.Ranked) return _mmrText.Set(MmrTierIcon::MmrName(account.Mmr, /*ranked=*/true));
    const int left = DataManager::RatingConsts->FirstMatches - CountRatedRaces(account) - 1;
    _mmrText.Set(Format(LocalizationManager::Get(left > 1    ? "race_tier_after"
                                                 : left == 1 ? "race_tier_after_one"
                                                             : "race_tier_now"),
        left));
}

// Shows how the race has changed the trophies. That is known when the race is over, also for players who were
// out earlier.
void RaceResultUI::ShowTrophies(const GameResultResponse& result) {
    const UserData& account = UserDataManager::Instance().UserData;
    if (!account.Ranked) return;
    ShowGain(_currentMmrTxt, account.Trophies(), _acquiredMmrTxt,
        UserData::GetTrophiesDiff(account.Mmr, result.Mmr));
}

void RaceResultUI::ShowGain(Text total, int before, Text gain, int amount) {
    total.Set(Format("{0:N0}", before));
    gain.Set("");
    if (amount == 0) return;
    gain.SetColor(amount > 0 ? PositiveColor : NegativeColor);
    CountUp(gain, amount);
}

Routine RaceResultUI::CountUp(Text gain, int amount) {
    constexpr float seconds = 2;
    const auto show = [&](int part) { gain.Set(Format(amount > 0 ? "+{0:N0}" : "{0:N0}", part)); };
    for (float passed = 0; passed < seconds; passed += Time().Delta()) {
        show(int(float(amount) * Eased(Ease::OutCubic, passed / seconds)));
        co_await NextFrame();
    }
    show(amount);
}

// Claims the player's loot box. The lobby opens it, and is loaded even if the claim fails.
static Task<> ClaimLootBox() {
    const CommonLoadingUI::Shown waiting;
    const auto claim = FrontendServiceClient::Instance().Call(Calls::Lootbox::ClaimMatchLootbox);
    try {
        co_await claim;
    } catch (...) {
        ResultUI::GoToLobby();
        throw;
    }
    ResultUI::GoToLobby();
}

void RaceResultUI::OnClickLobby() {
    if (!_btnLobby.Interactable()) return;
    _btnLobby.SetInteractable(false);
    _mapVoteUI->VoteCurrentMap();
    if (!_hasBox) return GoToLobby();
    Utils::PopupOnErrorAsync(
        ClaimLootBox(), LocalizationManager::Get(LocalizationKey::ERROR_MSG_FAILED_TO_GET_MATCH_LOOT_BOX));
}

}  // namespace Orvanta
