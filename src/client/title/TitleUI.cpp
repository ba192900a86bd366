#include "title/TitleUI.h"

#include "account/AuthManager.h"
#include "account/FrontendServiceClient.h"
#include "account/PlayerAccount.h"
#include "account/StageEntriesCache.h"
#include "app/ContentFonts.h"
#include "app/GameWindow.h"
#include "assets/ContentFolders.h"
#include "connection/AccountSecret.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "data/localization/LocalizationManager.h"
#include "foundations/Utils.h"
#include "hosted/Analytics.h"
#include "interfaces/Account.h"
#include "interfaces/PopupOnError.h"
#include "interfaces/Screens.h"
#include "interfaces/Sounds.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"
#include "presentation/popups/AnnouncementUI.h"
#include "presentation/popups/CommonDialogUI.h"
#include "scenes/GameSceneManager.h"
#include "settings/ExternalSignIn.h"
#include "settings/RegionsUI.h"
#include "signin/UnlinkedAccount.h"
#include "storage/Preferences.h"
#include "tasks/Waits.h"
#include "title/AgreementUI.h"
#include "title/AnnounceAndWait.h"
#include "title/FirstAccessSequenceUI.h"
#include "title/HomeServer.h"
#include "title/ServerContent.h"
#include "title/ServerStatus.h"

namespace Orvanta {

REGISTER_COMPONENT(TitleUI)

namespace {

PerGameInstance<bool> hasPassedServerCheck;  // after that, the server's status isn't checked again
PerGameInstance<bool> hasBeenOpen;           // the title was open before, since the game was started

// Closing the window cancels the task. This isn't an error, so the task that this function returns succeeds.
Task<> IgnoreClosedWindow(Task<> task) {
    try {
        co_await task;
    } catch (const Cancelled&) {
        const bool isWindowClosed = !HasWindow();
        if (!isWindowClosed) throw;
    }
}

// Signs out a player who has signed in but not reached the lobby. Another player may press a button next, and
// must not get this account.
void UndoSignIn() {
    AuthManager& auth = AuthManager::Instance();
    if (auth.IsSignedIn()) auth.SignOutOfDevice();
    Preferences().Delete(PlayerAccount::SigningIn);
}

// Stores that a sign-in isn't finished yet, see CloseUnfinishedSignIn. Saves the preferences at once, because
// the game may be killed before the next change of scenes saves them.
void MarkSignInUnfinished() {
    Preferences().Set(PlayerAccount::SigningIn, true);
    Preferences().Save();
}

void MarkSignInFinished() {
    Preferences().Delete(PlayerAccount::SigningIn);
    Preferences().Save();
}

// Signs out a player whose sign-in wasn't finished when the game last ended.
void CloseUnfinishedSignIn() {
    if (!Preferences().Has(PlayerAccount::SigningIn)) return;
    AuthManager::Instance().SignOutOfDevice();
    Preferences().Delete(PlayerAccount::SigningIn);
}

// Opens the title again after an error. If `waitsForButton` is true, the title waits until a player presses a
// button. Otherwise, the title signs in at once.
void ReloadTitle(bool waitsForButton) {
    if (waitsForButton) UndoSignIn();
    RegionsUI::ClearSelection();                             // the error may come from the selected region
    AnnouncementUI::LoadTitleScene();                        // deletes the preference AutoSignInDisabled
    if (waitsForButton) PlayerAccount::DisableAutoSignIn();  // sets this preference again
}

// If the task fails, shows a message and then opens the title again.
void ReloadTitleOnError(Task<> task, bool waitsForButton) {
    const auto reloadTitle = [waitsForButton] { ReloadTitle(waitsForButton); };
    constexpr bool replacesOthers = true;
    Utils::PopupOnErrorAsync(IgnoreClosedWindow(std::move(task)),
        LocalizationManager::Get("title_failed_to_connect"), reloadTitle, replacesOthers);
}

// Returns whether the player wants to link the device account to an external account. Only asks if the device
// account has progress, which can belong to this player or to another one.
Task<bool> WantsToLinkDeviceAccount() {
    const Task<std::string> nicknameSearch = FindNicknameOfUnlinkedAccount();
    const std::string nickname = co_await nicknameSearch;
    const bool hasProgress = !nickname.empty();
    if (!hasProgress) co_return false;
    const Task<bool> answer =
        CommonDialogUI::Ask(Format(LocalizationManager::Get("title_link_account"), nickname));
    co_return co_await answer;
}

// Signs in with an external account. If the device account has progress, the player can link it to the
// external account, and then continues with this progress.
//
// If the external account can't be used, shows the reason and returns false. Throws if the backend can't open
// the device account; the title then shows a message and opens again, see ReloadTitleOnError.
Task<bool> SignInWithExternalAccount(const Pluggable<AccountProvider>& provider) {
    constexpr std::string_view textForUnknownError = "error_msg_failed_to_sign_in";
    constexpr std::string_view textIfLinkedToOtherPlayer = "title_link_taken";
    const Task<bool> choice = WantsToLinkDeviceAccount();
    const bool linksDeviceAccount = co_await choice;
    AuthManager& auth = AuthManager::Instance();
    if (!linksDeviceAccount) {
        const Task<bool> signIn =
            SignInOrExplain(auth.SignInWith(provider), textForUnknownError, textIfLinkedToOtherPlayer);
        co_return co_await signIn;
    }
    const Task<> deviceSignIn = auth.AnonymousSignin();  // LinkWith links the account that is signed in
    co_await deviceSignIn;
    const Task<bool> link =
        SignInOrExplain(auth.LinkWith(provider), textForUnknownError, textIfLinkedToOtherPlayer);
    const bool isLinked = co_await link;
    if (!isLinked) auth.SignOut();  // undoes `deviceSignIn`
    co_return isLinked;
}

// Tells the player if some files of the game are damaged. The game continues without these files, and the log
// lists all problems. If the game uses added content (see AddedContentFolders), the message describes the
// first problem, so that the author of this content can correct it.
Task<> ShowContentProblems() {
    const std::vector<std::string>& problems = DataManager::Problems();
    if (problems.empty()) return {};
    const bool hasAddedContent = !AddedContentFolders().empty();
    return AnnounceAndWait(hasAddedContent ? problems.front() : LocalizationManager::Get("error_content"));
}

// Tells the player if the device account was lost because its file was damaged.
Task<> ShowMessageIfAccountWasLost() {
    const std::string damagedFile = PopDamagedAccountFile();
    if (damagedFile.empty()) return {};
    return AnnounceAndWait(Format(LocalizationManager::Get("title_account_lost"), damagedFile));
}

// Signs in with the account that is stored on this device. `mayBeOtherPlayer` says whether another player
// than the last one may be signing in.
//
// A sign-out usually removes a linked account from this device, so that the next player doesn't get it. But
// older versions of the game could store a linked account as the device account, which a sign-out keeps. If
// another player may get such an account, this function removes it and signs in with a new one.
Task<> SignInWithDevice(bool mayBeOtherPlayer) {
    AuthManager& auth = AuthManager::Instance();
    const bool hasStayedOnDevice = auth.AccountStaysOnDevice();
    const Task<> signIn = auth.AnonymousSignin();
    co_await signIn;
    if (!mayBeOtherPlayer) co_return;
    // The backend has now said whether the account is linked, so this result can differ from the first one.
    const bool mayStayOnDevice = auth.AccountStaysOnDevice();
    if (!hasStayedOnDevice || mayStayOnDevice) co_return;
    auth.SignOutOfDevice();  // removes the linked account
    const Task<> signInWithNewAccount = auth.AnonymousSignin();
    co_await signInWithNewAccount;
}

// Calls SignInWithDevice. If there are too many players, or if another program uses the port of the game's
// own backend, shows that and returns false. Throws other errors.
Task<bool> TrySignInWithDevice(bool mayBeOtherPlayer) {
    const Task<> signIn = SignInWithDevice(mayBeOtherPlayer);
    std::string_view textKey;
    try {
        co_await signIn;
        co_return true;
    } catch (const RpcError& error) {
        switch (error.Code) {
            case StatusCode::ResourceExhausted:
                textKey = "title_too_many_players";
                break;
            case StatusCode::AlreadyExists:  // another program uses the port of the game's own backend
                textKey = "title_port_taken";
                break;
            default:
                throw;
        }
    }
    constexpr bool replacesOthers = true;
    Screens->Announce(LocalizationManager::Get(textKey), {}, replacesOthers);
    co_return false;
}

// Opens the lobby. But a new player first gets the introduction, and a player who has closed the game during
// the first race continues there.
Task<> LeaveTitle() {
    // Waits until the player has closed any other screen, such as the question whether to quit.
    co_await Until([] { return UIManager::Instance().IsUIListEmpty(); });
    if (FirstAccessSequenceUI::TryOpenIfFirstAccess()) co_return;
    const Task<bool> tutorialRace = FirstAccessSequenceUI::TryEnterTutorialRace();
    const bool hasEnteredTutorialRace = co_await tutorialRace;
    if (!hasEnteredTutorialRace) GameSceneManager::SetGameScene(SceneType::LOBBY);
}

}  // namespace

void TitleUI::OnCreated() {
    _titlePicture.Set(AtlasManager::GetSprite("title"));
    const std::string version = Utils::GetAppVersion();
    const std::string versionNumber = version.substr(0, version.find('-'));
    _versionTxt.Set("Pub_" + versionNumber);
    const auto signInAndEnterLobby = [this](const Pluggable<AccountProvider>* provider) {
        // After an error, the title opens again. It then waits for a button only if it has waited this time.
        ReloadTitleOnError(OnGoToLobby(provider), _waitsForButton);
    };
    _btnGoToLobby.Clicked().Add([signInAndEnterLobby] {
        constexpr const Pluggable<AccountProvider>* deviceAccount = nullptr;
        signInAndEnterLobby(deviceAccount);
    });
    _btnGoogleSignin.Clicked().Add([signInAndEnterLobby] {
        Analytics::LogEvent("ov_google_signin");
        signInAndEnterLobby(&GoogleAccounts);
    });
    _btnAppleSignin.Clicked().Add([signInAndEnterLobby] {
        Analytics::LogEvent("ov_apple_signin");
        signInAndEnterLobby(&AppleAccounts);
    });
}

Task<> TitleUI::OnOpen() {
    if (*hasBeenOpen) Analytics::LogEvent("app_open");  // the player has returned to the title
    *hasBeenOpen = true;
    CloseUnfinishedSignIn();
    _waitsForButton = PlayerAccount::CanOnlySignInAtTitle();
    ReloadTitleOnError(StartAsync(), _waitsForButton);
    return {};
}

Task<> TitleUI::StartAsync() {
    SetButtonStates(/*areVisible=*/false);
    SetProgress(LocalizationManager::Get("title_connecting"), 0.1f);
    Sounds->Play(SoundName::LobbyMusic, SameClipPlayType::Skip);
    if (!*hasPassedServerCheck) {
        const Task<> problemsShown = ShowContentProblems();
        co_await problemsShown;
        const Task<bool> serverCheck = CheckServerStatus();
        *hasPassedServerCheck = co_await serverCheck;
        if (!*hasPassedServerCheck) co_return;  // a message tells the player why
    }

    if (_waitsForButton) co_return SetButtonStates(/*areVisible=*/true);
    // The first launch sets this preference, but still signs in at once. From then on, the title waits for a
    // button if the player has signed out.
    const bool isFirstLaunch = !Preferences().Has(PlayerAccount::AutoSignInDisabled);
    PlayerAccount::DisableAutoSignIn();
    _layerAnnounceNotUseData.SetActive(isFirstLaunch);  // "No account needed. Just run!"
    Analytics::LogEvent(isFirstLaunch ? "ov_first_launch_title_ui" : "ov_returning_user");
    if (isFirstLaunch) co_await UnscaledDelay(_firstLaunchDelay);
    const Task<> entry = OnGoToLobby();
    co_await entry;
}

Task<> TitleUI::OnGoToLobby(const Pluggable<AccountProvider>* provider) {
    SetButtonStates(/*areVisible=*/false);
    SetProgress(LocalizationManager::Get("title_connecting"), 0.2f);
    const bool usesDeviceAccount = !provider;
    if (Account->IsSignedIn())
        Analytics::LogEvent("ov_go_to_lobby_signedin");
    else if (usesDeviceAccount)  // the buttons of external accounts log events of their own
        Analytics::LogEvent("ov_anonymous_signin");
    const Task<bool> contentLoad = ChooseRegionAndLoadContent();
    const bool isContentLoaded = co_await contentLoad;
    if (!isContentLoaded) co_return SetButtonStates(/*areVisible=*/true);
    const Task<bool> account = OpenAccount(provider);
    const bool isAccountOpen = co_await account;
    if (!isAccountOpen) {
        // The player may have signed in, but not agreed to the terms. If the title waits for a button,
        // another player may press it next, and must not get this account.
        if (_waitsForButton) UndoSignIn();
        co_return SetButtonStates(/*areVisible=*/true);
    }
    const Task<> departure = LeaveTitle();
    co_await departure;
}

Task<bool> TitleUI::ChooseRegionAndLoadContent() {
    const Task<> region = RegionsUI::Decide();
    co_await region;
    const Task<bool> confirmation = ConfirmHomeServer();
    const bool isTrusted = co_await confirmation;
    if (!isTrusted) co_return false;
    // The download can take minutes, so it gets most of the progress bar.
    constexpr float progressAtStart = 0.2f, progressOfDownload = 0.6f;
    const auto showProgress = [this](float downloadedFraction) {
        const float percentage = 100 * downloadedFraction;
        SetProgress(Format("{0} {1:F0}%", LocalizationManager::Get("title_new_content"), percentage),
            progressAtStart + progressOfDownload * downloadedFraction);
    };
    Analytics::LogEvent("ov_start_download");
    const Task<bool> content = LoadServerContent(showProgress);
    const bool isContentReady = co_await content;
    if (!isContentReady) {
        RegionsUI::ClearSelection();  // the next try asks for a region again
        co_return false;
    }
    Analytics::LogEvent("ov_finish_download");
    UseContentFonts();
    co_return true;
}

Task<bool> TitleUI::OpenAccount(const Pluggable<AccountProvider>* provider) {
    SetProgress(LocalizationManager::Get("title_loading_account"), 0.8f);
    // If the game ends before this sign-in is finished, the next start signs out of the external account.
    if (provider) MarkSignInUnfinished();
    // If the title has waited for a button, another player than the last one may have pressed it.
    const bool mayBeOtherPlayer = _waitsForButton;
    const Task<bool> signIn =
        provider ? SignInWithExternalAccount(*provider) : TrySignInWithDevice(mayBeOtherPlayer);
    const bool isSignedIn = co_await signIn;
    if (!isSignedIn) co_return false;
    const Task<> messageClosed = ShowMessageIfAccountWasLost();
    co_await messageClosed;
    SetProgress(LocalizationManager::Get("title_loading_account"), 0.9f);
    const Task<> account = FrontendServiceClient::Instance().Sync(),
                 stages = StageEntriesCache::Instance().GetStagesAsync();
    co_await Orvanta::All(account, stages);
    SetProgress(LocalizationManager::Get("title_loading_account"), 1);
    const Task<bool> agreement = AgreementUI::GetAgreement();
    const bool hasAgreed = co_await agreement;
    if (hasAgreed) MarkSignInFinished();
    co_return hasAgreed;
}

void TitleUI::SetButtonStates(bool areVisible) const {
    _btnGoToLobby.SetActive(areVisible);
    _btnGoogleSignin.SetActive(areVisible && GoogleAccounts->IsAvailable());
    _btnAppleSignin.SetActive(areVisible && AppleAccounts->IsAvailable());
    _loadingProgressBar.SetActive(!areVisible);
    _loadingTxt.SetActive(!areVisible);
}

void TitleUI::SetProgress(std::string_view text, float fraction) const {
    _loadingTxt.Set(text);
    _loadingProgressBar.SetValueSilently(fraction);
}

}  // namespace Orvanta
