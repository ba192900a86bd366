#include "lobby/endless/EndlessRunUI.h"

#include "account/FrontendServiceClient.h"
#include "account/UserDataManager.h"
#include "calls/Rankings.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/PopupOnError.h"
#include "lobby/endless/EndlessRun.h"
#include "lobby/lives/LifePurchaseUI.h"
#include "presentation/UIManager.h"
#include "presentation/popups/CommonDialogUI.h"

namespace Orvanta {

REGISTER_COMPONENT(EndlessRunUI)

void EndlessRunUI::OpenTab(MatchType match) {
    UIManager& screens = UIManager::Instance();
    if (EndlessRunUI* runs = screens.GetUI<EndlessRunUI>()) runs->_match = match;
    screens.OpenUI<EndlessRunUI>();
}

void EndlessRunUI::OnCreated() {
    for (const auto& [match, tab] : _difficultyTabs)
        tab.Changed().Add([this, match = match](bool isOn) {
            if (isOn) SetTab(match);
        });
    _btnPurchase.Clicked().Add([this] { LifePurchaseUI::OpenTab(LifePurchaseTypeOf(_match)); });
    _btnNewGame.Clicked().Add(*this, &EndlessRunUI::OnClickNewGame);
    _btnSkip.Clicked().Add(*this, &EndlessRunUI::OnClickSkip);
    _btnContinue.Clicked().Add(*this, &EndlessRunUI::OnClickContinue);
    _btnClose.Clicked().Add([] { UIManager::Instance().CloseUI<EndlessRunUI>(); });
}

void EndlessRunUI::OnEnabled() {
    StartListening();
    _difficultyTabs[_match].SetOnSilently(true);
    SetTab(_match);
}

void EndlessRunUI::OnDisabled() {
    StopListening();
    _rankRequest.Stop();
}

void EndlessRunUI::SetTab(MatchType match) {
    _match = match;
    ShowCurrentProgress();
    _nextLife->Show(LifePurchaseTypeOf(match));
    _rankRequest.Stop();
    _rankRequest = UpdateRank();
}

void EndlessRunUI::ShowCurrentProgress() {
    const Challenge& challenge = UserDataManager::Instance().UserData.ChallengeOf(_match);
    const bool hasPlayedBefore = !challenge.Data.Records.empty();  // records stay until the next run begins
    const bool hasLives = challenge.LifeCount > 0;
    _progressBar->ShowEndlessRunProgress(challenge.Data);
    _txtRemainingLives.Set(Format("{0}", challenge.LifeCount));
    _txtRemainingSkips.Set(Format("{0}", challenge.SkipCount));
    _txtClearCounts.Set(Format("{0}", challenge.Data.Score));  // a point for each cleared map
    _txtHighScore.Set(Format("{0}", challenge.HighestScore));
    _btnSkip.SetInteractable(hasPlayedBefore && hasLives && challenge.SkipCount > 0);
    _btnContinue.SetInteractable(hasLives);
    _btnNewGame.SetActive(hasPlayedBefore);  // without lives, a click on this button offers to buy some
    _btnSkip.SetActive(hasPlayedBefore);
    _btnPurchase.SetActive(hasPlayedBefore);  // before the first run, the player still has all lives
    Text(_btnContinue.Object())
        .Set(LocalizationManager::Get(hasPlayedBefore ? "endless_continue" : "endless_begin"));
}

// Shows the player's rank. Before the player has cleared a map, the backend returns NotFound and "-" is
// shown.
Routine EndlessRunUI::UpdateRank() {
    _txtGlobalRank.Set("-");
    Frontend::GetRankingsRequest request;
    request.set_matchtype(Format("{0}", _match));
    const CancelSource cancelSource;  // cancels the call when the routine is stopped
    const auto call =
        FrontendServiceClient::Instance().Call(Calls::Rankings::GetRankings, request, cancelSource.Token());
    try {
        const Frontend::GetRankingsResponse response = co_await call;
        _txtGlobalRank.Set(Format("{0}", response.rank()));
    } catch (const RpcError& error) {
        if (error.Code == StatusCode::NotFound) co_return;
        LogCurrentException("Can't get the rank in endless runs");
        Screens->Announce(LocalizationManager::Get("endless_no_rank"));
    }
}

void EndlessRunUI::OnClickNewGame() {
    ConfirmNewRun(_match);
}

// Asks the player whether to give up the current run and start a new one. First checks whether the player has
// a life, because without one the new run couldn't start and the current run would be lost.
Task<> EndlessRunUI::ConfirmNewRun(MatchType match) {
    const Task<bool> lifeCheck = LifePurchaseUI::CheckLifeOrOfferPurchase(match);
    const bool hasLife = co_await lifeCheck;
    if (!hasLife) co_return;
    CommonDialogUI::Open(LocalizationManager::Get("endless_sure_to_reset"), [match] {
        Utils::PopupOnErrorAsync(
            EndlessRun::PlayFromStart(match), LocalizationManager::Get("endless_failed_to_reset"));
    });
}

void EndlessRunUI::OnClickSkip() {
    CommonDialogUI::Open(LocalizationManager::Get("endless_sure_to_skip"), [match = _match] {
        Utils::PopupOnErrorAsync(EndlessRun::Skip(match), LocalizationManager::Get("endless_failed_to_skip"));
    });
}

void EndlessRunUI::OnClickContinue() {
    const Challenge& challenge = UserDataManager::Instance().UserData.ChallengeOf(_match);
    const bool hasPlayedBefore = !challenge.Data.Records.empty();
    if (hasPlayedBefore)
        Utils::PopupOnErrorAsync(
            EndlessRun::Play(_match), LocalizationManager::Get("endless_failed_to_continue"));
    else
        Utils::PopupOnErrorAsync(
            EndlessRun::PlayFromStart(_match), LocalizationManager::Get("endless_failed_to_reset"));
}

}  // namespace Orvanta
