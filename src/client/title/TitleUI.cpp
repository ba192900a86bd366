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

const PerGame<bool> hasPassedGate;  // the server's status is checked only once per start of the game
const PerGame<bool> hasBeenOpen;    // the title was open before, since the game was started

// Closing the window cancels the task. This isn't an error, so the task that this function returns succeeds.
Task<> IgnoreClosedWindow(Task<> task) {
    try {
        co_await task;
    } catch (const Cancelled&) {
        if (HasWindow()) throw;
    }
}

// Signs out a player who has signed in but not reached the lobby. Another player may press a button next, and
// must not get this account.
void SignOutUnfinishedPlayer() {
    AuthManager& player = AuthManager::Instance();
    if (player.IsSignedIn()) player.SignOutOfDevice();
    Preferences().Delete(PlayerAccount::SigningIn);
}

// Stores that a sign-in has begun, see CloseUnfinishedSignIn. Saves the preferences at once, because the game
// may be killed before the next change of scenes saves them.
void BeginSignIn() {
    Preferences().Set(PlayerAccount::SigningIn, true);
    Preferences().Save();
}

void EndSignIn() {
    Preferences().Delete(PlayerAccount::SigningIn);
    Preferences().Save();
}

// Signs out a player whose sign-in wasn't finished when the game last ended.
void CloseUnfinishedSignIn() {
    if (!Preferences().Has(PlayerAccount::SigningIn)) return;
    AuthManager::Instance().SignOutOfDevice();
    Preferences().Delete(PlayerAccount::SigningIn);
}

// If the task fails, shows a message and then opens the title again. `waitedForPlayer` is true if
// the title has waited until the player pressed a button. The reopened title then waits again. Otherwise, it
// signs in at once.
void RunOrReloadTitle(Task<> task, bool waitedForPlayer) {
    const auto reloadTitle = [waitedForPlayer] {
        if (waitedForPlayer) SignOutUnfinishedPlayer();
        RegionsUI::AskAgain();
        AnnouncementUI::LoadTitleScene();
        if (waitedForPlayer) PlayerAccount::MarkTitleSeen();  // makes the title wait; see LoadTitleScene
    };
    constexpr bool forced = true;
    Utils::PopupOnErrorAsync(IgnoreClosedWindow(std::move(task)),
        LocalizationManager::Get("title_failed_to_connect"), reloadTitle, forced);
}

// Signs in with an external account. The account of this device may have progress, which can belong to this
// player or to another one. So this function first asks whether to link the two accounts.
Task<bool> SignInWith(const Pluggable<AccountProvider>& provider) {
    const Task<std::string> nicknameSearch = FindNicknameOfUnlinkedAccount();
    const std::string deviceNickname = co_await nicknameSearch;
    bool linksDeviceAccount = false;
    if (!deviceNickname.empty()) {
        const Task<bool> answer =
            CommonDialogUI::Ask(Format(LocalizationManager::Get("title_link_account"), deviceNickname));
        linksDeviceAccount = co_await answer;
    }
    AuthManager& player = AuthManager::Instance();
    if (linksDeviceAccount) {
        const Task<> deviceSignIn = player.AnonymousSignin();
        co_await deviceSignIn;
    }
    const Task<bool> signIn =
        SignInOrExplain(linksDeviceAccount ? player.LinkWith(provider) : player.SignInWith(provider),
            "error_msg_failed_to_sign_in", "title_link_taken");
    const bool isSignedIn = co_await signIn;
    if (linksDeviceAccount && !isSignedIn) player.SignOut();
    co_return isSignedIn;
}

// Tells the player if some files of the game are damaged. The game continues without these files, and the log
// lists all problems. If there is added content, the message is the first problem, so that the author of this
// content can correct it.
Task<> ShowContentProblems() {
    const std::vector<std::string>& problems = DataManager::Problems();
    if (problems.empty()) return {};
    const bool hasAddedContent = !AddedContentFolders().empty();
    return AnnounceAndWait(hasAddedContent ? problems.front() : LocalizationManager::Get("error_content"));
}

// Tells the player if the device account was lost because its file was damaged.
Task<> ShowLostAccount() {
    const std::string damagedFile = PopDamagedAccountFile();
    if (damagedFile.empty()) return {};
    return AnnounceAndWait(Format(LocalizationManager::Get("title_account_lost"), damagedFile));
}

// Signs in with the account of this device. `hasPlayerLeft` is true if the last player has signed out. The
// next player must not get that player's linked account, but older versions of the game could store it as the
// device account. This is only known after signing in, so this function then signs out and creates a new
// account.
Task<> SignInWithDevice(bool hasPlayerLeft) {
    AuthManager& player = AuthManager::Instance();
    const bool isStoredAsDeviceAccount = player.StaysOnDevice();
    const Task<> signIn = player.AnonymousSignin();
    co_await signIn;
    const bool hasTurnedOutLinked = isStoredAsDeviceAccount && !player.StaysOnDevice();
    const bool needsNewAccount = hasPlayerLeft && hasTurnedOutLinked;
    if (!needsNewAccount) co_return;
    player.SignOutOfDevice();
    const Task<> newSignIn = player.AnonymousSignin();
    co_await newSignIn;
}

// Signs in with the account of this device. If the server can't accept the player now, shows the reason and
// returns false.
Task<bool> SignIn(bool hasPlayerLeft) {
    const Task<> signIn = SignInWithDevice(hasPlayerLeft);
    std::string textKey;
    try {
        co_await signIn;
        co_return true;
    } catch (const RpcError& error) {
        if (error.Code == StatusCode::ResourceExhausted) textKey = "title_too_many_players";
        if (error.Code == StatusCode::AlreadyExists) textKey = "title_port_taken";
        if (textKey.empty()) throw;
    }
    constexpr bool forced = true;
    Screens->Announce(LocalizationManager::Get(textKey), {}, forced);
    co_return false;
}

}  // namespace

void TitleUI::OnCreated() {
    _titlePicture.Set(AtlasManager::GetSprite("title"));
    const std::string version = Utils::GetAppVersion();
    const std::string versionNumber = version.substr(0, version.find('-'));
    _versionTxt.Set("Pub_" + versionNumber);
    _btnGoToLobby.Clicked().Add([this] { RunOrReloadTitle(OnGoToLobby(), _waitsForPlayer); });
    _btnGoogleSignin.Clicked().Add([this] {
        Analytics::LogEvent("ov_google_signin");
        RunOrReloadTitle(OnGoToLobby(&GoogleAccounts), _waitsForPlayer);
    });
    _btnAppleSignin.Clicked().Add([this] {
        Analytics::LogEvent("ov_apple_signin");
        RunOrReloadTitle(OnGoToLobby(&AppleAccounts), _waitsForPlayer);
    });
}

Task<> TitleUI::OnOpen() {
    if (*hasBeenOpen) Analytics::LogEvent("app_open");  // the player has returned to the title
    *hasBeenOpen = true;
    CloseUnfinishedSignIn();
    _waitsForPlayer = PlayerAccount::MustSignInAtTitle();
    RunOrReloadTitle(StartAsync(), _waitsForPlayer);
    return {};
}

Task<> TitleUI::StartAsync() {
    SetButtonStates(/*areVisible=*/false);
    SetProgress(LocalizationManager::Get("title_connecting"), 0.1f);
    Sounds->Play(SoundName::LobbyMusic, SameClipPlayType::Skip);
    if (!*hasPassedGate) {
        const Task<> problemsShown = ShowContentProblems();
        co_await problemsShown;
        const Task<bool> gate = PassServerGate();
        *hasPassedGate = co_await gate;
        if (!*hasPassedGate) co_return;
    }

    if (_waitsForPlayer) co_return SetButtonStates(/*areVisible=*/true);
    const bool isFirstLaunch = PlayerAccount::MarkTitleSeen();
    _layerAnnounceNotUseData.SetActive(isFirstLaunch);
    Analytics::LogEvent(isFirstLaunch ? "ov_first_launch_title_ui" : "ov_returning_user");
    if (isFirstLaunch) co_await UnscaledDelay(_firstSight);
    const Task<> entry = OnGoToLobby();
    co_await entry;
}

Task<> TitleUI::OnGoToLobby(const Pluggable<AccountProvider>* provider) {
    SetButtonStates(/*areVisible=*/false);
    SetProgress(LocalizationManager::Get("title_connecting"), 0.2f);
    Analytics::LogEvent(Account->IsSignedIn() ? "ov_go_to_lobby_signedin" : "ov_anonymous_signin");
    const Task<bool> server = PrepareServer();
    const bool isServerReady = co_await server;
    if (!isServerReady) co_return SetButtonStates(/*areVisible=*/true);
    const Task<bool> account = OpenAccount(provider);
    const bool isAccountOpen = co_await account;
    if (!isAccountOpen) {
        if (_waitsForPlayer) SignOutUnfinishedPlayer();
        co_return SetButtonStates(/*areVisible=*/true);
    }

    // The player may have opened another screen meanwhile, such as the question whether to quit.
    co_await Until([] { return UIManager::Instance().IsUIListEmpty(); });
    if (FirstAccessSequenceUI::TryOpenIfFirstAccess()) co_return;
    // If the game was closed during the first race, the player continues there.
    const Task<bool> lessons = FirstAccessSequenceUI::EnterLessons();
    const bool hasEnteredLessons = co_await lessons;
    if (!hasEnteredLessons) GameSceneManager::SetGameScene(SceneType::LOBBY);
}

Task<bool> TitleUI::PrepareServer() {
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
        RegionsUI::AskAgain();
        co_return false;
    }
    Analytics::LogEvent("ov_finish_download");
    UseContentFonts();
    co_return true;
}

Task<bool> TitleUI::OpenAccount(const Pluggable<AccountProvider>* provider) {
    SetProgress(LocalizationManager::Get("title_loading_account"), 0.8f);
    if (provider) BeginSignIn();
    const Task<bool> signIn = provider ? SignInWith(*provider) : SignIn(_waitsForPlayer);
    const bool isSignedIn = co_await signIn;
    if (!isSignedIn) co_return false;
    const Task<> lossShown = ShowLostAccount();
    co_await lossShown;
    SetProgress(LocalizationManager::Get("title_loading_account"), 0.9f);
    const Task<> account = FrontendServiceClient::Instance().Sync(),
                 stages = StageEntriesCache::Instance().GetStagesAsync();
    co_await Orvanta::All(account, stages);
    SetProgress(LocalizationManager::Get("title_loading_account"), 1);
    const Task<bool> agreement = AgreementUI::GetAgreement();
    const bool hasAgreed = co_await agreement;
    if (hasAgreed) EndSignIn();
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
