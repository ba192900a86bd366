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
#include "presentation/RunnerPicture.h"
#include "presentation/popups/CommonLoadingUI.h"
#include "simulation/OV.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(RaceResultUI)

constexpr Color PositiveColor{0.651f, 1, 0.059f}, NegativeColor{1, 0, 0};

void RaceResultUI::OnCreated() {
    _btnLobby.Clicked().Add(*this, &RaceResultUI::OnClickLobby);
}

// Called when the local player leaves the race early, and when the race is over.
void RaceResultUI::Show(const Json& record) {
    const GameResultResponse result = ResultFromScreenData(record);
    const GamePhase phase = OV::CurrentPhase();
    const bool isRaceOver = phase == GamePhase::GameResult;
    const bool isRaceStillRunning = !isRaceOver && phase != GamePhase::None;  // None: the session has ended
    if (isRaceOver) PlayMusic();
    const bool isAlreadyShown = Self().ActiveSelf();
    if (!isAlreadyShown) {
        Time().Scale = 1;  // ends slow motion
        IBaseUI::Show(record);
        SetRunner(result);
        _areTrophiesShown = false;
    }
    if (isRaceOver && !_areTrophiesShown) {
        ShowTrophies(result);
        _areTrophiesShown = true;
    }
    _inProgress.SetActive(isRaceStillRunning);
}

std::string RaceResultUI::GetRankSuffix(int rank) {
    const bool hasOwnText = rank >= 1 && rank <= 4;
    return LocalizationManager::Get(Format("place_{0}", hasOwnText ? rank : 1));
}

// Shows the player's rank, the hero, and the rewards that are known before the race is over.
void RaceResultUI::SetRunner(const GameResultResponse& result) {
    const auto players = PlayerManager::RankOrderedPlayers(GameModeManager::Instance().ModeType());
    const auto player = std::ranges::find(players, result.PlayerRef, &InactivePlayer::PlayerRef);
    const bool isKnown = player != players.end();
    const size_t lastPlace = players.size();
    const size_t rank = isKnown ? size_t(player - players.begin()) + 1 : lastPlace;
    ShowRank(rank, players.size());

    // Only matched races have rewards and count for the tier. The rewards of each rank include experience.
    const bool hasRewards = int(result.Exp) > 0;
    _hasLootBox = isKnown && hasRewards && LootBoxClaimableChecker::IsBoxTicketAvailable();
    _btnLobby.SetSetting("opensBox", _hasLootBox);
    Self().SetSetting("hasRewards", hasRewards);
    ShowTier(/*countsForTier=*/hasRewards);
    ShowAccount(result, isKnown ? player->HeroID : 0);
    const CharacterSkinData* skin = isKnown ? DataManager::GetSkin(player->SkinID, player->HeroID) : nullptr;
    _heroPictureImg.Set(RunnerPicturePath(skin));
}

// Shows the rank in three texts, for example "2", "ND" and "/4".
void RaceResultUI::ShowRank(size_t rank, size_t playerCount) {
    _rankTxt.Set(Format("{0}", rank));
    _rankSuffix.Set(GetRankSuffix(int(rank)));
    _textTotalPlayer.Set(Format("/{0}", playerCount));
}

// Shows the account as it was before the race, and what the race has added. Doesn't use the current account,
// because it may already contain the rewards of the race.
void RaceResultUI::ShowAccount(const GameResultResponse& result, int heroId) {
    const UserData::HeroData* hero = _accountBeforeRace.GetHeroData(heroId);
    ShowGain(_currentExpTxt, int(_accountBeforeRace.Exp), _acquiredExpTxt, int(result.Exp));
    ShowGain(_currentMasteryTxt, hero ? int(hero->MasteryExp) : 0, _acquiredMasteryTxt, result.Mastery);
    ShowGain(_currentGoldTxt, _accountBeforeRace.Gold, _acquiredGoldTxt, result.Gold);
    ShowGain(_currentPassPointTxt, _accountBeforeRace.BattlePass.PassPoints, _acquiredPassPointsTxt,
        result.PassPoint);
}

// Returns the number of matched races in the player's records. Other races don't count for the tier.
static int CountMatchedRaces(const UserData& account) {
    const auto records = account.LifetimePlayData.find(MissionType::MatchCount);
    if (records == account.LifetimePlayData.end()) return 0;
    // Each record contains the number of matches with certain properties, such as the match type.
    int matchedRaces = 0;
    for (const auto& record : records->second) {
        const auto matchType = record.Properties.find(MissionPropertyType::MatchType);
        const bool countsMatchedRaces =
            matchType != record.Properties.end() && matchType->second == int(MatchType::Matchmake);
        if (countsMatchedRaces) matchedRaces += record.MeasureValue;
    }
    return matchedRaces;
}

// Returns a text for players without a tier, which says how many more races they need to get one.
static std::string TextUntilTier(const UserData& account) {
    constexpr int thisRace = 1;  // the account doesn't contain it yet
    const int racesLeft = DataManager::RatingConsts->FirstMatches - CountMatchedRaces(account) - thisRace;
    if (racesLeft <= 0) return LocalizationManager::Get("race_tier_now");
    const std::string text =
        LocalizationManager::Get(racesLeft == 1 ? "race_tier_after_one" : "race_tier_after");
    return Format(text, racesLeft);
}

// Shows the player's tier, which depends on the rating `Mmr`. Players without a tier see how many more races
// they need to get one. The text stays empty if the race doesn't count for the tier.
void RaceResultUI::ShowTier(bool countsForTier) {
    const UserData& account = UserDataManager::Instance().UserData;
    const bool hasTier = account.Ranked;
    _mmrTierIcon->RefreshTierIcon(account.Mmr, hasTier);
    std::string tierText;
    if (countsForTier && hasTier) tierText = MmrTierIcon::MmrName(account.Mmr, /*ranked=*/true);
    if (countsForTier && !hasTier) tierText = TextUntilTier(account);
    _mmrText.Set(tierText);

    _trophies.SetActive(hasTier);  // only players with a tier have trophies
    // These texts show the number of trophies. ShowTrophies sets them when the race is over.
    _currentMmrTxt.Set("");
    _acquiredMmrTxt.Set("");
}

// Shows how the race has changed the trophies. This is only known when the race is over, even for players who
// were out earlier.
void RaceResultUI::ShowTrophies(const GameResultResponse& result) {
    const UserData& account = UserDataManager::Instance().UserData;
    if (!account.Ranked) return;
    ShowGain(_currentMmrTxt, account.Trophies(), _acquiredMmrTxt,
        UserData::GetTrophiesDiff(account.Mmr, result.Mmr));
}

void RaceResultUI::ShowGain(Text totalText, int previousTotal, Text gainText, int gain) {
    totalText.Set(Format("{0:N0}", previousTotal));
    gainText.Set("");
    if (gain == 0) return;
    gainText.SetColor(gain > 0 ? PositiveColor : NegativeColor);
    CountUp(gainText, gain);
}

// Counts from 0 to the gain, which can be negative.
Routine RaceResultUI::CountUp(Text gainText, int gain) {
    constexpr float duration = 2;  // seconds
    const auto show = [&](int value) { gainText.Set(Format(gain > 0 ? "+{0:N0}" : "{0:N0}", value)); };
    for (float elapsed = 0; elapsed < duration; elapsed += Time().Delta()) {
        show(int(float(gain) * Eased(Ease::OutCubic, elapsed / duration)));
        co_await NextFrame();
    }
    show(gain);
}

// Claims the player's loot box, and then loads the lobby, which opens the box. If the claim fails, loads the
// lobby too.
static Task<> ClaimLootBox() {
    const CommonLoadingUI::Shown loadingScreen;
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
    if (!_hasLootBox) return GoToLobby();
    Utils::PopupOnErrorAsync(
        ClaimLootBox(), LocalizationManager::Get(LocalizationKey::ERROR_MSG_FAILED_TO_GET_MATCH_LOOT_BOX));
}

}  // namespace Orvanta
