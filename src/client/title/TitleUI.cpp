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
#include "tasks/TaskSource.h"
#include "tasks/Waits.h"
#include "title/AgreementUI.h"
#include "title/FirstAccessSequenceUI.h"
#include "title/HomeServer.h"
#include "title/ServerContent.h"
#include "title/ServerStatus.h"

namespace Orvanta {

REGISTER_COMPONENT(TitleUI)

namespace {

const PerGame<bool> hasPassedGate;  // the server status is checked only once per start
const PerGame<bool> hasBeenOpen;

// Ignores that the task is cancelled when the player closes the window.
Task<> IgnoreClosedWindow(Task<> task) {
    try {
        co_await task;
    } catch (const Cancelled&) {
        if (HasWindow()) throw;
    }
}

// Signs out a player who has signed in but not reached the lobby. Somebody else may press a button next, and
// must not get that account.
void SignOutUnfinishedPlayer() {
    AuthManager& player = AuthManager::Instance();
    if (player.IsSignedIn()) player.SignOutOfDevice();
    Preferences().Delete(PlayerAccount::SigningIn);
}

// BeginSignIn and EndSignIn save the preferences at once, because the game may be killed before the next
// change of scenes saves them.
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

// Shows a message and opens the title again if the task fails. `waitedForPlayer` is true if the title has
// waited until a player pressed a button. Then it does so again, instead of signing in by itself.
void RunOrReloadTitle(Task<> task, bool waitedForPlayer) {
    const auto reloadTitle = [waitedForPlayer] {
        if (waitedForPlayer) SignOutUnfinishedPlayer();
        RegionsUI::AskAgain();
        AnnouncementUI::LoadTitleScene();
        if (waitedForPlayer) PlayerAccount::MarkTitleSeen();
    };
    constexpr bool forced = true;
    Utils::PopupOnErrorAsync(IgnoreClosedWindow(std::move(task)),
        LocalizationManager::Get("title_failed_to_connect"), reloadTitle, forced);
}

// Signs in with an external account. If the device account has progress, asks whether to link it, because it
// may belong to this player or to somebody else.
Task<bool> SignInWith(const Pluggable<AccountProvider>& provider) {
    const Task<std::string> own = FindNicknameOfUnlinkedAccount();
    const std::string name = co_await own;
    AuthManager& player = AuthManager::Instance();
    bool isLink = false;
    if (!name.empty()) {
        const Task<bool> asked =
            CommonDialogUI::Ask(Format(LocalizationManager::Get("title_link_account"), name));
        isLink = co_await asked;
    }
    const Task<> deviceSignIn = isLink ? player.AnonymousSignin() : Task<>();
    co_await deviceSignIn;
    const Task<bool> signIn =
        SignInOrExplain(isLink ? player.LinkWith(provider) : player.SignInWith(provider),
            LocalizationKey::ERROR_MSG_FAILED_TO_SIGN_IN, "title_link_taken");
    const bool isSignedIn = co_await signIn;
    if (isLink && !isSignedIn) player.SignOut();
    co_return isSignedIn;
}

// Tells the player if some of the game's files are damaged. The game continues without them, and the log
// lists all problems. With added content, the message is the first problem, for the author of that content.
Task<> ShowContentProblems() {
    const std::vector<std::string>& problems = DataManager::Problems();
    if (problems.empty()) return {};
    const TaskSource<> read;
    Screens->Announce(
        AddedContentFolders().empty() ? LocalizationManager::Get("error_content") : problems.front(),
        [read] { read.Set(); });
    return read;
}

// Tells the player if the device account was lost because its file was damaged.
Task<> ShowLostAccount() {
    const std::string damagedFile = PopDamagedAccountFile();
    if (damagedFile.empty()) return {};
    const TaskSource<> read;
    Screens->Announce(
        Format(LocalizationManager::Get("title_account_lost"), damagedFile), [read] { read.Set(); });
    return read;
}

// Signs in with this device's account. In an older version of the game, that could be a linked account, which
// is only known after signing in. It then belongs to the last player. So if that player has signed out
// (`hasPlayerLeft`), the next one gets a new account.
Task<> SignInWithDevice(bool hasPlayerLeft) {
    AuthManager& player = AuthManager::Instance();
    const bool seemedDeviceAccount = player.StaysOnDevice();
    const Task<> signIn = player.AnonymousSignin();
    co_await signIn;
    if (!hasPlayerLeft || !seemedDeviceAccount || player.StaysOnDevice()) co_return;
    player.SignOutOfDevice();
    const Task<> own = player.AnonymousSignin();
    co_await own;
}

// Returns false if the server can't accept the player now, after a message has said why.
Task<bool> SignIn(bool hasPlayerLeft) {
    const Task<> asked = SignInWithDevice(hasPlayerLeft);
    std::string textKey;
    try {
        co_await asked;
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
    _versionTxt.Set("Pub_" + version.substr(0, version.find('-')));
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
    // The player has returned to the title.
    if (*hasBeenOpen) Analytics::LogEvent("app_open");
    *hasBeenOpen = true;
    CloseUnfinishedSignIn();
    _waitsForPlayer = PlayerAccount::MustSignInAtTitle();
    RunOrReloadTitle(StartAsync(), _waitsForPlayer);
    return {};
}

Task<> TitleUI::StartAsync() {
    SetButtonStates(false);
    SetProgress(LocalizationManager::Get("title_connecting"), 0.1f);
    Sounds->Play(SoundName::LobbyMusic, SameClipPlayType::Skip);
    if (!*hasPassedGate) {
        const Task<> damage = ShowContentProblems();
        co_await damage;
        const Task<bool> gate = PassServerGate();
        *hasPassedGate = co_await gate;
        if (!*hasPassedGate) co_return;
    }

    if (_waitsForPlayer) {
        SetButtonStates(true);
        co_return;
    }
    const bool isFirstLaunch = PlayerAccount::MarkTitleSeen();
    _layerAnnounceNotUseData.SetActive(isFirstLaunch);
    Analytics::LogEvent(isFirstLaunch ? "ov_first_launch_title_ui" : "ov_returning_user");
    if (isFirstLaunch) co_await UnscaledDelay(_firstSight);
    const Task<> entry = OnGoToLobby();
    co_await entry;
}

Task<> TitleUI::OnGoToLobby(const Pluggable<AccountProvider>* provider) {
    SetButtonStates(false);
    SetProgress(LocalizationManager::Get("title_connecting"), 0.2f);
    Analytics::LogEvent(Account->IsSignedIn() ? "ov_go_to_lobby_signedin" : "ov_anonymous_signin");
    const Task<bool> server = PrepareServer();
    const bool isServerReady = co_await server;
    if (!isServerReady) co_return SetButtonStates(true);
    const Task<bool> account = OpenAccount(provider);
    const bool isOpen = co_await account;
    if (!isOpen && _waitsForPlayer) SignOutUnfinishedPlayer();
    if (!isOpen) co_return SetButtonStates(true);

    // Waits while another screen is open, such as the question whether to quit.
    co_await Until([] { return UIManager::Instance().IsUIListEmpty(); });
    if (FirstAccessSequenceUI::TryOpenIfFirstAccess()) co_return;
    // Continues if the game was closed during the first race.
    const Task<bool> lessons = FirstAccessSequenceUI::EnterLessons();
    const bool isTaught = co_await lessons;
    if (!isTaught) GameSceneManager::SetGameScene(SceneType::LOBBY);
}

Task<bool> TitleUI::PrepareServer() {
    const Task<> region = RegionsUI::Decide();
    co_await region;
    const Task<bool> meeting = ConfirmHomeServer();
    const bool isTrusted = co_await meeting;
    if (!isTrusted) co_return false;
    // The download can take minutes, so it gets most of the progress bar.
    const auto show = [this](float ratio) {
        SetProgress(Format("{0} {1:F0}%", LocalizationManager::Get("title_new_content"), 100 * ratio),
            0.2f + 0.6f * ratio);
    };
    Analytics::LogEvent("ov_start_download");
    const Task<bool> content = LoadServerContent(show);
    const bool isReady = co_await content;
    if (!isReady) {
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
    const Task<> loss = ShowLostAccount();
    co_await loss;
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

void TitleUI::SetButtonStates(bool state) const {
    _btnGoToLobby.SetActive(state);
    _btnGoogleSignin.SetActive(state && GoogleAccounts->IsAvailable());
    _btnAppleSignin.SetActive(state && AppleAccounts->IsAvailable());
    _loadingProgressBar.SetActive(!state);
    _loadingTxt.SetActive(!state);
}

void TitleUI::SetProgress(std::string_view text, float fraction) const {
    _loadingTxt.Set(text);
    _loadingProgressBar.SetValueSilently(fraction);
}

}  // namespace Orvanta
