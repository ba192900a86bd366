#pragma once

#include "account/UserData.h"
#include "data/rewards/ContentType.h"
#include "events/EventBus.h"
#include "lobby/AccountInfoUI.h"
#include "lobby/boxes/BoxTicketUI.h"
#include "lobby/currency/TrophyCounterUI.h"
#include "lobby/friends/GroupRunnerAlarmUI.h"
#include "lobby/modes/GameModeSelectionButton.h"
#include "lobby/party/GroupPlayersInfoUI.h"
#include "lobby/party/LobbyRoomCodeUI.h"
#include "lobby/pass/BattlePassInfoUI.h"
#include "lobby/puzzle/DailyPuzzleUI.h"
#include "lobby/shop/ShopAlarmUI.h"
#include "lobby/tiers/MmrTierIcon.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The lobby's main screen. From here the player starts races and opens the lobby's other screens.
class LobbyUI final : public IBaseUI,
                      Listeners<UserDataSyncEvent, GroupLobbyEvent, GameModeSelectionButtonEvent> {
public:
    // Shows the gains that CurrencyChangeBroadcaster has held back: icons fly from the Play button to the
    // counters, which then add the gains.
    Task<> PlayAcquireEffect();
    // Returns the button that leads to content of this type; empty if there is none.
    Widget ButtonLeadingTo(ContentType type) const;

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { StopListening(); }
    void OnEvent(const UserDataSyncEvent& /*account*/) override { Refresh(); }
    void OnEvent(const GroupLobbyEvent& /*party*/) override { AdaptToParty(); }
    // Focuses the Play button, because the player probably wants to press it after selecting a mode.
    void OnEvent(const GameModeSelectionButtonEvent& /*choice*/) override { _btnPlay.Focus(); }
    Task<> OnOpen() override;
    void Refresh() override;

    void UpdateHero();
    void AdaptToParty();
    void UpdatePlayButton(bool canPlay) const;
    void OnClickPlay();

    Button _btnPlay, _btnStoryMode, _btnEndlessRun, _btnLyrithWorld;
    Button _btnRunners, _btnPowerUps, _btnShop, _btnMyRoom;
    Button _btnTasks, _btnMailBox, _btnFriends, _btnSocial, _btnParty, _btnJoin;
    Button _btnLeaderboard;
    Text _textPlayButton;
    Ref<GameModeSelectionButton> _mode;
    Ref<LobbyRoomCodeUI> _objPlay;  // shown in a party, instead of the buttons for solo runs
    Ref<GroupPlayersInfoUI> _partyMembers;
    Widget _alarmRunners, _alarmPowerUps, _alarmTasks, _alarmMailBox;
    Ref<AccountInfoUI> _accountInfoUI;
    Ref<MmrTierIcon> _mmrIcon;
    Ref<TrophyCounterUI> _trophies;
    Ref<BattlePassInfoUI> _battlePassInfo;
    Ref<DailyPuzzleUI> _dailyPuzzle;
    Ref<ShopAlarmUI> _alarmShop;
    Ref<BoxTicketUI> _boxTickets;
    Ref<GroupRunnerAlarmUI> _alarmFriends;
    BIND(_btnPlay, _btnStoryMode, _btnEndlessRun, _btnLyrithWorld, _btnRunners, _btnPowerUps, _btnShop,
        _btnMyRoom, _btnTasks, _btnMailBox, _btnFriends, _btnSocial, _btnParty, _btnJoin, _btnLeaderboard,
        _mode, _textPlayButton, _objPlay, _partyMembers, _alarmRunners, _alarmPowerUps, _alarmTasks,
        _alarmMailBox, _accountInfoUI, _mmrIcon, _battlePassInfo, _dailyPuzzle, _alarmShop, _boxTickets,
        _trophies, _alarmFriends)
};

}  // namespace Orvanta
