#include "hud/solo/LeaderboardUI.h"

#include <algorithm>

#include "data/localization/LocalizationManager.h"
#include "foundations/Utils.h"
#include "hosted/Analytics.h"
#include "lobby/lives/LifePurchaseUI.h"
#include "match/GameManager.h"
#include "match/players/PlayerManager.h"
#include "ports/Account.h"
#include "presentation/UIManager.h"
#include "race/PlayAlone.h"

namespace Orvanta {

REGISTER_COMPONENT(LeaderboardUI)

void LeaderboardUI::OnCreated() {
    _btnLobby.Clicked().Add(*this, &LeaderboardUI::OnClickLobby);
    _btnRetry.Clicked().Add(*this, &LeaderboardUI::OnClickRetry);
    _btnNextRandom.Clicked().Add(*this, &LeaderboardUI::OnClickNextRandom);
}

void LeaderboardUI::Show(const Json& record) {
    const Participant* player = PlayerManager::Local();
    if (!player) return GoToLobby();
    IBaseUI::Show(record);
    PlayMusic();
    const NetworkRoomInfo room = GameManager::Room();
    _match = room.MatchType;
    _map = LatestMap();
    if (room.MapDocId != _map.docid()) _map.Clear();  // nobody has asked the backend for this one
    _textMapName.SetName(std::string(room.MapName));
    _isRandomMap = room.IsRandomMap;
    _btnRetry.SetActive(!_map.docid().empty());
    _btnNextRandom.SetActive(_isRandomMap);
    _costs.SetActive(IsLifeUsingMatch(_match));
    Refresh();

    const std::vector<LeaderboardInfo> rows = LeaderboardInfo::Rank(_map,
        {.Name = std::string(player->PlayerName.Get()), .Time = player->Score, .HeroId = player->HeroID});
    for (size_t i = 0; i < _slots.size(); ++i) {
        _slots[i]->SetRank(i + 1);
        i < rows.size() ? _slots[i]->SetSlot(rows[i]) : _slots[i]->EmptySlot();
    }
    const auto own = std::ranges::find(rows, true, &LeaderboardInfo::IsOwn);
    _playerSlot->Self().SetActive(size_t(own - rows.begin()) >= _slots.size());
    _playerSlot->SetRank(0);
    _playerSlot->SetSlot(*own);
}

void LeaderboardUI::Refresh() {
    _btnRetry.SetInteractable(true);
    _btnNextRandom.SetInteractable(true);
}

void LeaderboardUI::OnClickLobby() {
    _mapVoteUI->VoteCurrentMap();
    GoToLobby();
}

void LeaderboardUI::OnClickRetry() {
    _mapVoteUI->VoteCurrentMap();
    Analytics::LogEvent("ov_play_retry");
    _btnRetry.SetInteractable(false);
    Utils::PopupOnErrorAsync(Retry(_match, _map, _isRandomMap),
        LocalizationManager::Get(LocalizationKey::ERROR_MSG_FAILED_TO_RETRY), &LeaderboardUI::AllowAnother);
}

// Another try at the puzzle costs a life, as long as it is still the one of this day.
Task<> LeaderboardUI::Retry(MatchType match, Commons::MapEntry map, bool isRandomMap) {
    const Task<LifeAnswer> asked = Account->UseLife(match, false);
    const LifeAnswer life = co_await asked;
    if (life == LifeAnswer::Failed) throw std::runtime_error("the backend grants no life");
    if (life == LifeAnswer::Granted) {
        const Task<> run = PlayAlone(match, map, {}, isRandomMap);
        co_return co_await run;
    }
    AllowAnother();
    if (life == LifeAnswer::NoneLeft)
        LifePurchaseUI::OpenTab(LifePurchaseTypeOf(match));
    else
        Screens->Announce("Daily Puzzle has been updated, Return to lobby", &GoToLobby);
}

void LeaderboardUI::OnClickNextRandom() {
    _mapVoteUI->VoteCurrentMap();
    _btnNextRandom.SetInteractable(false);
    Utils::PopupOnErrorAsync(PlayNextRandom(),
        LocalizationManager::Get(LocalizationKey::ERROR_MSG_PLAY_TIMEATTACK), &LeaderboardUI::AllowAnother);
}

Task<> LeaderboardUI::PlayNextRandom() {
    const Task<> run = PlayRandomMap();
    co_await run;
    AllowAnother();  // if the backend has had none
}

void LeaderboardUI::AllowAnother() {
    UIManager::Instance().RefreshUI<LeaderboardUI>();
}

}  // namespace Orvanta
