/*
 * Presents the outcome of a solo stage: the time, the coins, whether the time is a new best and,
 * later, the place on the stage's leaderboard. Show copies the played stage into `_stage`, and the
 * texts, the coin animation and the buttons work from that copy. It must still hold the old record
 * when ShowRun compares the times; OnEvent replaces it afterwards. Retry and Next start a run
 * through Play, but Next leads to the lobby if there is no next stage to offer.
 */
#include "hud/solo/StageResultUI.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/constants/GameConfigData.h"
#include "data/maps/MapTitle.h"
#include "hosted/Analytics.h"
#include "hosted/AppRating.h"
#include "interfaces/PopupOnError.h"
#include "interfaces/Sounds.h"
#include "match/GameManager.h"
#include "match/players/PlayerManager.h"
#include "presentation/UIManager.h"
#include "presentation/popups/CommonDialogUI.h"
#include "race/PlayAlone.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(StageResultUI)

void StageResultUI::OnCreated() {
    _btnRetry.Clicked().Add(*this, &StageResultUI::Retry);
    _btnNext.Clicked().Add(*this, &StageResultUI::Next);
    _btnReturnToLobby.Clicked().Add(*this, &StageResultUI::OnClickLobby);
}

// Also ends a coin animation that is still running, so that it can't play sounds after the screen
// has closed.
void StageResultUI::OnDisabled() {
    StopListening();
    StopRoutines(*this);
}

static void AskForRating(StageTheme theme, int numberInTheme) {
    // An own string, because both dialog callbacks copy it and run after this function has
    // returned.
    const std::string themeName(EnumName(theme));
    if (!AppRating::ShouldAsk(themeName, numberInTheme)) return;
    CommonDialogUI::Open(
        LocalizationManager::Get("android_app_rating_msg"), [themeName] { AppRating::OpenReview(themeName); },
        [themeName] { AppRating::OnClickNo(themeName); });
}

// Returns the stage that was played, with the player's records if they are known.
static Commons::MapEntry PlayedStage() {
    const Commons::MapEntry& latestMap = MapOfLatestRun();
    const NetworkRoomInfo room = GameManager::Room();
    if (room.MapDocId == latestMap.docid()) return latestMap;
    // MapOfLatestRun doesn't know runs that were started from the command line, so this entry has no records.
    constexpr int coinsPerStage = 3;
    Commons::MapEntry stage;
    stage.set_docid(room.MapDocId);
    stage.set_creatorid(room.MapCreatorId);
    stage.set_mapname(room.MapName);
    stage.set_maxstars(coinsPerStage);  // in stages, "stars" are coins
    return stage;
}

// Needs the unlock state from before this run. Once UnlockContentsByStage returns true, finishing
// the same stage again gives false here.
static bool HasJustUnlockedOtherThemes(const Commons::MapEntry& stage) {
    const StageEntriesCache& stages = StageEntriesCache::Instance();
    const bool wereUnlocked = stages.UnlockContentsByStage();
    return !wereUnlocked && stage.docid() == stages.UnlockContentStageDocId();
}

void StageResultUI::Show(const Json& record) {
    const Participant* player = PlayerManager::Local();
    // Without a local player there is no time or coin count to show, so this leaves before the
    // screen opens.
    if (!player) return GoToLobby();
    IBaseUI::Show(record);
    PlayMusic();

    // Must come before ShowRun and NextStage, which both read `_stage`.
    _stage = PlayedStage();
    const int numberInTheme = StageEntriesCache::Instance().GetStageOrderOfCategory(_stage.docid());
    // Pads to two digits: stage 7 appears as "07".
    _txtStageName.Set(Format("{0:D2}", numberInTheme));
    _txtStageDesc.SetPlainText(MapTitle(_stage.creatorid(), _stage.mapname()));
    ShowRun(player->Score, player->SuperCoin);

    // Must be set before the next steps, which depend on it. If true, NextStage returns null, so
    // the button gets the category text, and of the three buttons only Next is enabled.
    _isNeedToAnnounceUnlockContent = HasJustUnlockedOtherThemes(_stage);
    const LocalizationKey nextText = NextStage() ? LocalizationKey::BTN_NEXT : LocalizationKey::BTN_CATEGORY;
    Text(_btnNext.Object()).Set(LocalizationManager::Get(nextText));
    SetInteractableAllButtons(true);

    Analytics::LogEvent("ov_stage_finish_" + Analytics::IdOf(_stage.docid()));
    AskForRating(StageEntriesCache::GetStageThemeFromDocId(_stage.docid()), numberInTheme);
}

void StageResultUI::ShowRun(float time, int coins) {
    // In a stage with 3 coins, 3 give "stage_perfect" and 2 give "stage_clear".
    const bool hasAllCoins = coins >= StageEntriesCache::CoinsIn(_stage);
    _txtTitle.Set(LocalizationManager::Get(hasAllCoins ? "stage_perfect" : "stage_clear"));
    _txtClearTime.Set(Format("{0:F3}", time));
    const float bestTime = _stage.myentry().score();  // before this run; 0 if the stage was never cleared
    // With an old best of 41.2, a run of 40.9 shows the layer, but an equal 41.2 doesn't.
    _layerBest.SetActive(bestTime <= 0 || time < bestTime);
    _txtPlace.Set("");  // until the backend has received the run
    Self().SetSetting("allCoins", StageEntriesCache::CoinsIn(_stage));
    ShowCoins(coins);
}

// Shows the coins one after the other, and celebrates if the player has found all of them.
Routine StageResultUI::ShowCoins(int coins) {
    // With 3 coins, they appear after about 0.45, 0.9 and 1.35 seconds, and the celebration
    // follows at 1.8.
    constexpr double delay = 0.45;  // seconds before each step
    Self().SetSetting("coins", 0);
    for (int shown = 1; shown <= coins; ++shown) {
        co_await UnscaledDelay(delay);
        Self().SetSetting("coins", shown);
        Sounds->Play(SoundName::Coin, SameClipPlayType::StopAndPlay);
    }
    // Reads `_stage` after the waits, so it sees the entry that OnEvent may have stored in the
    // meantime.
    if (coins < StageEntriesCache::CoinsIn(_stage)) co_return;
    co_await UnscaledDelay(delay);
    Self().Play("Perfect");
    Sounds->Play(SoundName::Reward, SameClipPlayType::StopAndPlay);
}

// Shows the player's place on the stage's leaderboard when the backend has received the run.
void StageResultUI::OnEvent(const StagesChangedEvent& event) {
    const Commons::MapEntry* updatedStage = StageEntriesCache::Instance().GetStageMapEntry(event.DocId);
    // The event can concern another stage, or one without an entry in the cache. Both leave the
    // screen as it is.
    if (!updatedStage || event.DocId != _stage.docid()) return;
    _stage = *updatedStage;  // if the player retries the stage, that run is compared with the new record
    const auto& board = _stage.leaderboard();
    const std::string& userId = UserDataManager::Instance().UserData.UserId;
    const auto ownRow = std::ranges::find(board, userId, [](const auto& row) { return row.userid(); });
    // A player without a row on the board gets no place, and the text stays empty.
    if (ownRow == board.end()) return;
    // The index starts at 0, so the first row gives place 1.
    const auto place = ownRow - board.begin() + 1;
    _txtPlace.Set(Format(LocalizationManager::Get("stage_place"), place));
}

void StageResultUI::SetInteractableAllButtons(bool interactable) const {
    _btnNext.SetInteractable(interactable);
    _btnRetry.SetInteractable(interactable && !_isNeedToAnnounceUnlockContent);
    _btnReturnToLobby.SetInteractable(interactable && !_isNeedToAnnounceUnlockContent);
}

void StageResultUI::OnClickLobby() {
    Analytics::LogEvent("ov_stage_return_to_lobby", {{"doc_id", Analytics::IdOf(_stage.docid())}});
    GoToLobby();
}

void StageResultUI::Retry() {
    Analytics::LogEvent("ov_stage_retry", {{"doc_id", Analytics::IdOf(_stage.docid())}});
    Play(_stage, LocalizationKey::ERROR_MSG_FAILED_TO_RETRY);
}

// Null means that Next leads to the lobby. Show picks the button's text with the same method, so
// text and action follow the same rule.
const Commons::MapEntry* StageResultUI::NextStage() const {
    if (_isNeedToAnnounceUnlockContent) return nullptr;
    return StageEntriesCache::Instance().GetNextStageMapEntry(_stage.docid());
}

void StageResultUI::Next() {
    Analytics::LogEvent("ov_stage_next", {{"doc_id", Analytics::IdOf(_stage.docid())}});
    const Commons::MapEntry* next = NextStage();
    if (!next) return GoToLobby();
    Play(*next, LocalizationKey::ERROR_MSG_FAILED_TO_NEXT_STAGE);
}

void StageResultUI::Play(const Commons::MapEntry& stage, LocalizationKey failure) const {
    // Locks the buttons before the task starts, so that a second click can't start another run.
    // The failure callback finds the screen by its type and keeps no pointer to it.
    SetInteractableAllButtons(false);
    Utils::PopupOnErrorAsync(PlayAlone(MatchType::Stage, stage), LocalizationManager::Get(failure),
        [] { UIManager::Instance().RefreshUI<StageResultUI>(); });
}

}  // namespace Orvanta
