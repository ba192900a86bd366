#include "account/FrontendServiceClient.h"
#include "account/PlayerAccount.h"
#include "account/UserDataManager.h"
#include "app/GameWindow.h"
#include "core/Log.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/PopupOnError.h"
#include "interfaces/Sounds.h"
#include "lobby/LobbyUI.h"
#include "lobby/TopFrameUI.h"
#include "lobby/modes/LastPlayedModeUILoader.h"
#include "lobby/rewards/LootBoxClaimableChecker.h"
#include "lobby/tasks/WelcomeAttendanceUI.h"
#include "lobby/tiers/MmrTierIncreasePopupUI.h"
#include "online/GroupRunnerManager.h"
#include "online/GroupSessionManager.h"
#include "online/OnlineSessionManager.h"
#include "presentation/popups/AnnouncementUI.h"
#include "race/PlayRace.h"
#include "scenes/GameSceneBase.h"
#include "settings/EnterNickNameUI.h"
#include "tasks/Waits.h"

namespace Orvanta {

// The scene in which the player is between races. Loading it updates the account from the backend.
class LobbyScene final : public GameSceneBase {
    Routine Load() override;
    Routine Init() override;
    void NetworkSpawnReady() override;
    void OnDisabled() override { GroupSessionManager::Instance().CloseGroup(); }
    static Task<> SyncUserData();
    static void ConnectWithOtherPlayers();
    static Task<> ShowGainsAndRewards();
    void ReturnToTitle() const;

    // False if there is no window, or if races follow each other without the lobby.
    static bool HasScreens() { return HasWindow() && !*IsLobbySkipped; }

    bool _hasAccount = false, _isBackendUnreachable = false;
};
REGISTER_COMPONENT(LobbyScene)

// Signs in, and updates the account and the shop. First waits for the report of the last run, so that the
// account contains the run's rewards.
Task<> LobbyScene::SyncUserData() {
    co_await PlayerAccount::WaitForLastReport();
    co_await AuthManager::Instance().AnonymousSignin();
    FrontendServiceClient& backend = FrontendServiceClient::Instance();
    co_await backend.Sync();
    const Task<> shopCatalog = backend.GetCatalog(), shopLayout = backend.GetLayout();
    co_await All(shopCatalog, shopLayout);
}

Routine LobbyScene::Load() {
    if (*IsLobbySkipped) co_return;  // races follow each other without the lobby
    constexpr double timeout = 30;   // seconds
    const Task<> sync = Within(timeout, SyncUserData());
    try {
        co_await sync;
        _hasAccount = true;
    } catch (const RpcError& error) {
        LogCurrentException("The lobby can't reach the backend");
        _isBackendUnreachable = error.Code == StatusCode::Unavailable;
    } catch (...) {
        LogCurrentException("The lobby can't update the account");
    }
    // If the game is quitting, this wait never ends, so that Init doesn't open destroyed screens.
    co_await NextFrame();
}

Routine LobbyScene::Init() {
    if (!HasScreens()) co_return;
    UIManager::Instance().ActiveUI<TopFrameUI>(/*active=*/true);
    UIManager::Instance().OpenUI<LobbyUI>();
    // Members of a party stay on the lobby's main screen, as do new players, who first enter a name there.
    const bool staysOnMainScreen =
        GroupSessionManager::IsEnteredGroup() || UserDataManager::Instance().UserData.IsFirstLaunch();
    if (_hasAccount && !staysOnMainScreen) LastPlayedModeUILoader::Instance().OpenLatestModeUI();
}

// Called when the loading screen has closed.
void LobbyScene::NetworkSpawnReady() {
    if (!HasScreens()) return;
    Sounds->Play(SoundName::LobbyMusic, SameClipPlayType::StopAndPlay);
    if (!_hasAccount) return ReturnToTitle();
    ConnectWithOtherPlayers();
    if (UserDataManager::Instance().UserData.IsFirstLaunch())
        EnterNickNameUI::Open(&LobbyScene::ShowGainsAndRewards);
    else
        LootBoxClaimableChecker::TryClaimLootBox(&LobbyScene::ShowGainsAndRewards);
}

// Loads the title scene, which signs in again. First shows a message, unless the backend can't be reached:
// the title scene then shows one itself if its sign-in fails too.
void LobbyScene::ReturnToTitle() const {
    if (_isBackendUnreachable) return AnnouncementUI::LoadTitleScene();
    const std::string message = LocalizationManager::Get(LocalizationKey::ERROR_MSG_FAILED_TO_INIT_LOBBY);
    AnnouncementUI::Open(
        Utils::FailureText(message), AnnouncementUI::LoadTitleScene, /*replacesOthers=*/true);
}

// Connects to the party, and fetches what has changed among the player's friends. Doesn't announce waiting
// invitations and friend requests, because the friends button shows their number.
void LobbyScene::ConnectWithOtherPlayers() {
    OnlineSessionManager::Instance().ConnectSessionStream();
    GroupSessionManager::Instance().OpenGroup();
    GroupRunnerManager& friends = GroupRunnerManager::Instance();
    friends.AsyncStatuses();
    friends.AsyncInvitesData(/*toastTrigger=*/false);
    friends.AsyncRequestsData(/*toastTrigger=*/false);
}

// Shows the gains of the last race, then a newly reached tier, then rewards for a new player's first days.
Task<> LobbyScene::ShowGainsAndRewards() {
    const int previousScreenCount = UIManager::Instance().CountUIList();
    if (LobbyUI* lobby = UIManager::Instance().GetUI<LobbyUI>()) co_await lobby->PlayAcquireEffect();
    const bool hasOpenedScreen = UIManager::Instance().CountUIList() != previousScreenCount;
    if (hasOpenedScreen) co_return;  // doesn't interrupt the player there
    if (*MmrTierIncreasePopupUI::IsMmrIncreased)
        MmrTierIncreasePopupUI::Open(&WelcomeAttendanceUI::CheckAttendance);
    else
        WelcomeAttendanceUI::CheckAttendance();
}

}  // namespace Orvanta
