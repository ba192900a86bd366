#include "title/FirstAccessSequenceUI.h"

#include "account/FrontendServiceClient.h"
#include "account/StageEntriesCache.h"
#include "account/UserDataManager.h"
#include "assets/Assets.h"
#include "core/Log.h"
#include "data/localization/LocalizationManager.h"
#include "hosted/Analytics.h"
#include "interfaces/PopupOnError.h"
#include "interfaces/Sounds.h"
#include "objects/templates/Template.h"
#include "presentation/UIManager.h"
#include "presentation/popups/AnnouncementUI.h"
#include "race/PlayAlone.h"
#include "scenes/GameSceneManager.h"
#include "tasks/Waits.h"
#include "tutorial/TutorialInvoker.h"

namespace Orvanta {

REGISTER_COMPONENT(FirstAccessSequenceUI)

namespace {

constexpr const char* FIRST_ACCESS_TASK_KEY = "event_first_access";

bool HasLeftTitle() {
    return GameSceneManager::NextOrCurrentSceneType() != SceneType::TITLE;
}

}  // namespace

bool FirstAccessSequenceUI::TryOpenIfFirstAccess() {
    if (!UserDataManager::Instance().UserData.HasClaimable(FIRST_ACCESS_TASK_KEY)) return false;
    Analytics::LogEvent(FIRST_ACCESS_TASK_KEY);
    return UIManager::Instance().OpenUI<FirstAccessSequenceUI>();
}

void FirstAccessSequenceUI::OnCreated() {
    _btnSkip.Clicked().Add(*this, &FirstAccessSequenceUI::OnClickSkip);
    _actions.Jump.Started.Add([this](const InputContext&) { Press(); });
    _actions.Jump.Canceled.Add([this](const InputContext&) { Release(); });
    _actions.Disconnect.Started.Add([this](const InputContext&) { OnVideoSkip(); });
}

// ------------------------------------------------------------------------------------------- the film

Task<> FirstAccessSequenceUI::OnOpen() {
    // The back key skips the film here, so it must not open the pause menu. The lock ends with the scene.
    UIManager::Instance().IsEscapeLocked = true;
    try {
        _film = Assets().Load<Template>("templates/films/intro")->Create().Get<Film>();
        _film->ShotBegan.Add(*this, &FirstAccessSequenceUI::OnShotBegan);
        _film->Ended.Add(*this, &FirstAccessSequenceUI::OnVideoEnded);
        _film->Play();
    } catch (...) {
        LogCurrentException("Failed to open first access sequence..");
        LeaveFilm();
        return {};
    }
    Sounds->StopAllMusic();
    Sounds->Play(SoundName::IntroMusic, SameClipPlayType::StopAndPlay);
    Analytics::LogEvent("ov_intro_video_play");
    _actions.Enable();
    StartListening();  // to MenuBackEvent
    return {};
}

void FirstAccessSequenceUI::OnShotBegan(const FilmShot& shot) {
    _caption.Set(LocalizationManager::Get(shot.Caption));
    Self().Play("Caption");
}

void FirstAccessSequenceUI::OnUpdate() {
    const bool isFast = _pressedAt && Time().UnscaledNow() - *_pressedAt > _holdTime;
    const bool wasFast = _layerHold.ActiveSelf();
    if (!_film || isFast == wasFast) return;
    _layerHold.SetActive(isFast);
    _film->SetSpeed(isFast ? 2 : 1);
}

void FirstAccessSequenceUI::OnVideoEnded() {
    Analytics::LogEvent("ov_intro_video_ended");
    LeaveFilm();
}

// The release of this button counts as a click, which usually skips the film. But if the player has held the
// button down to play the film faster, the release doesn't skip it.
void FirstAccessSequenceUI::OnClickSkip() {
    const bool wasHeld = _layerHold.ActiveSelf();
    if (!wasHeld) OnVideoSkip();
}

void FirstAccessSequenceUI::OnVideoSkip() {
    Analytics::LogEvent("ov_intro_video_skip");
    LeaveFilm();
}

// -------------------------------------------------------------------------------------- the first race

void FirstAccessSequenceUI::LeaveFilm() {
    _actions.Disable();
    StopListening();
    _btnSkip.SetActive(false);
    if (_film) _film->Stop();
    Utils::PopupOnErrorAsync(
        EnterFirstRace(), LocalizationManager::Get("title_failed_to_begin"), AnnouncementUI::LoadLobbyScene);
}

Task<bool> FirstAccessSequenceUI::TryEnterTutorialRace() {
    if (!TutorialInvoker::TryStartTutorial(TutorialStep::InGameControl)) co_return false;
    // The game leaves the title when the race loads. If the race can't begin, the tutorial ends instead.
    co_await Until([] { return !TutorialInvoker::IsPlayingTutorial() || HasLeftTitle(); });
    co_return HasLeftTitle();
}

// Starts the tutorial's race or, if that isn't possible, the first stage of the prologue. This screen is
// destroyed when the race loads, so the function is static.
Task<> FirstAccessSequenceUI::EnterFirstRace() {
    // The claimed reward marks the introduction as seen, so that TryOpenIfFirstAccess doesn't open it again.
    const auto claim = FrontendServiceClient::Instance().ClaimRewards({FIRST_ACCESS_TASK_KEY});
    co_await claim;
    const Task<bool> tutorialRace = TryEnterTutorialRace();
    const bool hasEnteredTutorialRace = co_await tutorialRace;
    if (hasEnteredTutorialRace) co_return;
    const std::vector<Commons::MapEntry> stages =
        StageEntriesCache::Instance().GetStageMapEntriesOfTheme(StageTheme::Prologue);
    if (stages.empty()) throw std::runtime_error("the prologue has no stage");
    const Task<> run = PlayAlone(MatchType::Stage, stages.front());
    co_await run;
    // After the run, the player is usually in the lobby. But if the session has ended before the race was
    // loaded, the title is still open, and PlayAlone has thrown no error.
    const bool isStillAtTitle = !HasLeftTitle();
    if (isStillAtTitle) throw std::runtime_error("the session has ended before the first stage was loaded");
}

}  // namespace Orvanta
