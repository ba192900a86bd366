/*
 * Binds the buttons of the lobby's main screen once, in OnCreated, and keeps what they show in
 * line with the account and the party. Enabling the screen or an account update runs the whole
 * Refresh, while a party event runs just AdaptToParty, which Refresh also calls. The class stores
 * no copy of the account or the party: each pass reads them again and sets widgets both on and
 * off, so it can be repeated at any time.
 */
#include "lobby/LobbyUI.h"

#include "account/FrontendServiceClient.h"
#include "account/OVServiceEndpointFactory.h"
#include "account/UserDataManager.h"
#include "app/Desktop.h"
#include "core/Random.h"
#include "core/Text.h"
#include "core/TypeName.h"
#include "data/constants/GameConfigData.h"
#include "data/heroes/HeroData.h"
#include "data/localization/LocalizationManager.h"
#include "hosted/Analytics.h"
#include "lobby/currency/CurrencyChangeBroadcaster.h"
#include "lobby/deck/DeckUI.h"
#include "lobby/deck/ItemUpgrade.h"
#include "lobby/endless/EndlessRunUI.h"
#include "lobby/friends/GroupRunnerPartyUI.h"
#include "lobby/friends/GroupRunnerUI.h"
#include "lobby/gallery/GalleryController.h"
#include "lobby/levels/MasteryInfoUI.h"
#include "lobby/mail/MailBoxUI.h"
#include "lobby/party/JoinRoomPopupUI.h"
#include "lobby/party/PartyPlay.h"
#include "lobby/rankings/RankLeaderboardUI.h"
#include "lobby/room/RoomUI.h"
#include "lobby/runners/RunnerChoice.h"
#include "lobby/runners/RunnerProgress.h"
#include "lobby/runners/RunnersUI.h"
#include "lobby/shop/ShopUI.h"
#include "lobby/stages/StageThemeSelectUI.h"
#include "lobby/tasks/TasksUI.h"
#include "lobby/world/LyrithWorldUI.h"
#include "online/GroupSessionManager.h"
#include "presentation/AtlasManager.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(LobbyUI)

namespace {

// Called directly for screens whose event name isn't built from the class name, such as
// "ov_open_friends" for GroupRunnerUI.
template <class T>
void LogEventAndOpen(std::string_view event) {
    Analytics::LogEvent(event);
    UIManager::Instance().OpenUI<T>();
}

// Opens a screen, and logs two events that contain the name of its class.
template <class T>
void LogScreenViewAndOpen() {
    // For ShopUI, the events are "screen_view" with the screen name "ShopUI", then
    // "ov_open_ShopUI". Renaming a screen's class therefore also changes what is logged.
    const std::string screenName(TypeName<T>());
    Analytics::LogEvent("screen_view", {{"screen_name", screenName}, {"screen_class", "LobbyUI"}});
    LogEventAndOpen<T>("ov_open_" + screenName);
}

// An empty address means that there is no page to open. Refresh then hides the Social button.
const std::string& CommunityPage() {
    return OVServiceEndpointFactory::CurrentStageInfo().SupportUrl;
}

// A hero that is missing from the game data counts as not playable, so an account may contain ids
// that the data doesn't know.
bool IsHeroPlayable(int heroId) {
    const HeroData* hero = DataManager::GetHero(heroId);
    return hero && hero->Playable;
}

// Selects a random hero for a new player, who hasn't selected one yet.
Task<> SelectRandomHero() {
    std::vector<int> playableHeroIds;
    for (const auto& hero : CurrentUser().Heroes) {
        const bool isUnlocked = hero.Level > 0;  // otherwise the player only has cards for the hero
        if (IsHeroPlayable(hero.HeroId) && isUnlocked) playableHeroIds.push_back(hero.HeroId);
    }
    // The backend gives each new player a hero, so something is wrong with its data.
    if (playableHeroIds.empty()) {
        // Stops here because there is nothing to pick from. SelectedHeroId stays 0, so a later
        // UpdateHero tries again.
        Screens->Announce(LocalizationManager::Get(LocalizationKey::SERVER_ANNOUNCEMENT));
        co_return;
    }
    const int heroId = LocalRandom().Pick(playableHeroIds);
    // The hero is selected together with the skin already equipped for it. UpdateHero passes both
    // to the gallery in a later refresh, once it finds SelectedHeroId set.
    co_await RunnerChoice::SelectHero(heroId, CurrentUser().GetHeroEquippedSkin(heroId));
}

}  // namespace

// Some screens are named differently from their buttons: GroupRunnerUI shows the friends, and DeckUI the
// power-ups.
void LobbyUI::OnCreated() {
    // OnClickPlay checks for a party at the moment of the press, so the handler needn't be
    // replaced when the player joins or leaves one.
    _btnPlay.Clicked().Add(*this, &LobbyUI::OnClickPlay);
    _btnStoryMode.Clicked().Add([] { LogScreenViewAndOpen<StageThemeSelectUI>(); });
    _btnEndlessRun.Clicked().Add([] { LogEventAndOpen<EndlessRunUI>("ov_open_endless_run"); });
    _btnShop.Clicked().Add([] { LogScreenViewAndOpen<ShopUI>(); });
    _btnRunners.Clicked().Add([] { LogScreenViewAndOpen<RunnersUI>(); });
    _btnMyRoom.Clicked().Add([] { LogScreenViewAndOpen<RoomUI>(); });
    _btnFriends.Clicked().Add([] { LogEventAndOpen<GroupRunnerUI>("ov_open_friends"); });
    // Leads to a web page instead of a screen. The address is read on each press, not stored when
    // the button is bound.
    _btnSocial.Clicked().Add([] {
        Analytics::LogEvent("ov_open_social");
        OpenInBrowser(CommunityPage());
    });
    _btnParty.Clicked().Add([] { LogEventAndOpen<GroupRunnerPartyUI>("ov_open_party"); });
    _btnJoin.Clicked().Add([] { LogEventAndOpen<JoinRoomPopupUI>("ov_open_join"); });
    // LyrithWorldUI and TasksUI are opened by functions of their own instead of OpenUI, so their
    // handlers log the event themselves.
    _btnLyrithWorld.Clicked().Add([] {
        Analytics::LogEvent("ov_open_lyrith_world");
        LyrithWorldUI::Open(LyrithWorldMenu::DailyPuzzle);
    });
    _btnPowerUps.Clicked().Add([] { LogScreenViewAndOpen<DeckUI>(); });
    _btnTasks.Clicked().Add([] {
        Analytics::LogEvent("ov_open_tasks");
        TasksUI::OpenClaimablePage();
    });
    _btnMailBox.Clicked().Add([] { LogEventAndOpen<MailBoxUI>("ov_open_mailbox"); });
    _btnLeaderboard.Clicked().Add([] { LogScreenViewAndOpen<RankLeaderboardUI>(); });
}

// The account may have changed while another screen covered this one, so everything is refreshed.
void LobbyUI::OnEnabled() {
    // Paired with StopListening in OnDisabled. Listening starts before the refresh, so that no
    // change can slip in between the two.
    StartListening();
    Refresh();
}

Task<> LobbyUI::OnOpen() {
    Analytics::LogEvent("ov_open_lobby");
    // The gallery may not exist, here as well as in UpdateHero.
    if (GalleryController* gallery = GalleryController::Instance()) gallery->ResetGalleryControlData();
    return {};
}

void LobbyUI::Refresh() {
    UpdateHero();
    _accountInfoUI->RefreshAccountInfo();
    const UserData& player = CurrentUser();
    _mmrIcon->RefreshTierIcon(player.Mmr, player.Ranked);
    _trophies->Refresh();
    // Trophies, tier icon and leaderboard appear together, just for ranked players. Each is set
    // explicitly in both cases, because the next account update may change Ranked.
    _trophies->Self().SetActive(player.Ranked);
    _mmrIcon->Self().SetActive(player.Ranked);
    _btnLeaderboard.SetActive(player.Ranked);
    _boxTickets->Refresh();
    _battlePassInfo->RefreshBattlePassInfo();
    _alarmRunners.SetActive(RunnerProgress::CanBuyOrUpgradeAny() || MasteryInfoUI::IsRewardAvailable());
    _alarmPowerUps.SetActive(CanUpgradeAnyItem());
    _btnMyRoom.SetActive(DataManager::IsOpen(OutGameContents::MyRoom));
    // The button needs both a page to open and the feature to be switched on in the game data.
    _btnSocial.SetActive(!CommunityPage().empty() && DataManager::IsOpen(OutGameContents::Social));
    // Also needed here, because party events that came while the screen was disabled weren't
    // handled.
    AdaptToParty();
    _alarmTasks.SetActive(TasksUI::HasClaimableReward());
    // Either condition is enough: mail that isn't new still raises the alarm while something in it
    // can be claimed.
    const bool hasNewMail = MailBoxUI::HasNoReadMail();
    _alarmMailBox.SetActive(hasNewMail || MailBoxUI::HasClaimableMail());
}

void LobbyUI::UpdateHero() {
    const UserData& player = CurrentUser();
    GalleryController* gallery = GalleryController::Instance();
    // Without this check, an account with no heroes at all would make SelectRandomHero show its
    // announcement on every refresh.
    if (player.Heroes.empty() || !gallery) return;
    // 0 means that no hero has been selected yet.
    if (player.SelectedHeroId == 0)
        SelectRandomHero();
    else
        gallery->SetHero(player.SelectedHeroId, player.GetHeroEquippedSkin(player.SelectedHeroId));
}

// Adapts the screen when the player has joined or left a party, or the party has changed. In a party, hides
// the buttons for solo runs, and other buttons that would keep the members waiting.
void LobbyUI::AdaptToParty() {
    // Null when the player isn't in a party, so the pointer also serves as the condition for
    // everything below.
    const GroupSessionInfo* party = GroupSessionManager::Instance().GroupInfo();
    _mode->Refresh();
    for (const Widget& widget : {Widget(_btnJoin), Widget(_btnLyrithWorld), Widget(_btnStoryMode),
             Widget(_btnEndlessRun), _boxTickets->Self(), _dailyPuzzle->Self()})
        widget.SetActive(!party);
    // Shop and battle pass can also be closed by the game data, so they can't share the loop
    // above, which would show them whenever there is no party.
    _btnShop.SetActive(!party && DataManager::IsOpen(OutGameContents::Shop));
    _battlePassInfo->Self().SetActive(!party && DataManager::IsOpen(OutGameContents::BattlePass));
    const LobbyRoomCodeUI& partyCodeAndMap = *_objPlay;
    partyCodeAndMap.Self().SetActive(party);
    // Solo players and hosts can play. The check for null comes first, so IsHost is only called on
    // an existing party.
    UpdatePlayButton(/*canPlay=*/!party || party->IsHost());
}

// In a party, only the host can press Play. For the others, the button says what they are waiting for.
void LobbyUI::UpdatePlayButton(bool canPlay) const {
    // The order of the cases matters: a broken connection takes precedence over the waiting text,
    // but a host keeps the normal Play text even then, because canPlay is true.
    _btnPlay.SetInteractable(canPlay);
    if (canPlay)
        _textPlayButton.Set(LocalizationManager::Get(LocalizationKey::LOBBYUI_PLAY_BUTTON));
    else if (GroupSessionManager::Instance().IsConnectionBroken())
        _textPlayButton.Set(LocalizationManager::Get("lobby_reconnecting"));
    else
        _textPlayButton.Set(LocalizationManager::Get(LocalizationKey::LOBBYUI_PLAY_BUTTON_WAITING));
}

void LobbyUI::OnClickPlay() {
    if (GroupSessionManager::IsEnteredGroup()) return PartyPlay::Start();
    SelectedMode::Play();
}

Task<> LobbyUI::PlayAcquireEffect() {
    // Releases all held-back gains at once and returns a task that lasts until the icons have had
    // time to land.
    return CurrencyChangeBroadcaster::PlayAcquireEffect(_btnPlay);
}

Widget LobbyUI::ButtonLeadingTo(ContentType type) const {
    // Doesn't check whether the button is visible. In a party, for example, AdaptToParty hides the
    // shop and endless run buttons, yet they are still returned.
    switch (type) {
        case ContentType::RunnerCard:
        case ContentType::RunnerSkin:
        case ContentType::RunnerMaterial:
            return _btnRunners;
        case ContentType::PowerUp:
            return _btnPowerUps;
        case ContentType::SuperCoin:
            return _btnShop;  // where super coins are spent
        case ContentType::DailyPuzzleLife:
            return _dailyPuzzle->Self();
        // The lives of all three difficulties are used behind the same button.
        case ContentType::ChallengeEasyLife:
        case ContentType::ChallengeNormalLife:
        case ContentType::ChallengeHardLife:
            return _btnEndlessRun;
        // Callers must expect an empty widget, for example for gold.
        default:
            return {};
    }
}

}  // namespace Orvanta
