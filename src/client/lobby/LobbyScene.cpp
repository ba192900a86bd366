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

    // False in a program without a window, and while the lobby is only loaded between two races of a series.
    static bool HasScreens() { return HasWindow() && !*PassesThroughLobby; }

    bool _hasAccount = false, _isBackendUnreachable = false;
};
REGISTER_COMPONENT(LobbyScene)

Task<> LobbyScene::SyncUserData() {
    const Task<> lastReport = PlayerAccount::WaitForLastReport();
    co_await lastReport;
    const Task<> signIn = AuthManager::Instance().AnonymousSignin();
    co_await signIn;
    FrontendServiceClient& backend = FrontendServiceClient::Instance();
    const Task<> sync = backend.Sync();
    co_await sync;
    const Task<> catalog = backend.GetCatalog(), layout = backend.GetLayout();
    co_await All(catalog, layout);
}

Routine LobbyScene::Load() {
    constexpr double timeout = 30;  // seconds
    if (*PassesThroughLobby) co_return;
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
    // If the game is quitting, there is no next frame: this routine never ends, and Init isn't called. Init
    // needs screens, which no longer exist then.
    co_await NextFrame();
}

Routine LobbyScene::Init() {
    if (!HasScreens()) co_return;
    UIManager::Instance().ActiveUI<TopFrameUI>(/*active=*/true);
    UIManager::Instance().OpenUI<LobbyUI>();
    // Members of a party stay on the lobby's main screen, and new players first enter their name there.
    const bool staysOnMainScreen =
        GroupSessionManager::IsEnteredGroup() || UserDataManager::Instance().UserData.IsFirstLaunch();
    if (_hasAccount && !staysOnMainScreen) LastPlayedModeUILoader::Instance().OpenLatestModeUI();
}

void LobbyScene::NetworkSpawnReady() {
    if (!HasScreens()) return;
    Sounds->Play(SoundName::LobbyMusic, SameClipPlayType::StopAndPlay);
    // The title scene signs in again. LoadTitleScene also removes the messages about other failed calls, so
    // that the player reads only one message if the backend is still unreachable.
    if (_isBackendUnreachable) return AnnouncementUI::LoadTitleScene();
    if (!_hasAccount)
        return AnnouncementUI::Open(
            Utils::FailureText(LocalizationManager::Get(LocalizationKey::ERROR_MSG_FAILED_TO_INIT_LOBBY)),
            AnnouncementUI::LoadTitleScene, /*forced=*/true);
    ConnectWithOtherPlayers();
    if (UserDataManager::Instance().UserData.IsFirstLaunch())
        EnterNickNameUI::Open(&LobbyScene::ShowGainsAndRewards);
    else
        LootBoxClaimableChecker::TryClaimLootBox(&LobbyScene::ShowGainsAndRewards);
}

// Connects to the party, and fetches what has changed among the player's friends. Invitations and friend
// requests don't pop up now: the friends button shows their number.
void LobbyScene::ConnectWithOtherPlayers() {
    OnlineSessionManager::Instance().ConnectSessionStream();
    GroupSessionManager::Instance().OpenGroup();
    GroupRunnerManager& friends = GroupRunnerManager::Instance();
    friends.AsyncPresence();
    friends.AsyncInvitesData(/*toastTrigger=*/false);
    friends.AsyncRequestsData(/*toastTrigger=*/false);
}

// Shows the gains of the last race first, then a higher tier, then the rewards for the day's attendance.
Task<> LobbyScene::ShowGainsAndRewards() {
    const int openScreenCount = UIManager::Instance().CountUIList();
    if (LobbyUI* lobby = UIManager::Instance().GetUI<LobbyUI>()) {
        const Task<> gainsShown = lobby->PlayAcquireEffect();
        co_await gainsShown;
    }
    // Doesn't interrupt a player who has opened another screen meanwhile.
    if (UIManager::Instance().CountUIList() != openScreenCount) co_return;
    if (*MmrTierIncreasePopupUI::IsMmrIncreased)
        MmrTierIncreasePopupUI::Open(&WelcomeAttendanceUI::CheckAttendance);
    else
        WelcomeAttendanceUI::CheckAttendance();
}

}  // namespace Orvanta
