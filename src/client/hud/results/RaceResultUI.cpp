#include "hud/results/RaceResultUI.h"

#include <algorithm>
#include <nlohmann/json.hpp>

#include "account/UserDataManager.h"
#include "animation/Easing.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "match/GameModeManager.h"
#include "match/players/PlayerManager.h"
#include "simulation/OV.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(RaceResultUI)

constexpr Color PositiveColor{0.651f, 1, 0.059f}, NegativeColor{1, 0, 0};

void RaceResultUI::OnCreated() {
    _btnLobby.Clicked().Add(*this, &RaceResultUI::OnClickLobby);
}

void RaceResultUI::Show(const Json& record) {
    const GamePhase phase = OV::CurrentPhase();
    if (phase == GamePhase::GameResult) PlayMusic();
    _inProgress.SetActive(phase != GamePhase::GameResult && phase != GamePhase::None);
    if (Self().ActiveSelf()) return;
    Time().Scale = 1;
    IBaseUI::Show(record);
    SetRunner(record);
}

std::string RaceResultUI::GetRankSuffix(int rank) {
    return LocalizationManager::Get(Format("place_{0}", rank >= 1 && rank <= 4 ? rank : 1));
}

void RaceResultUI::SetRunner(const Json& record) {
    const auto players = PlayerManager::RankOrderedPlayers(GameModeManager::Instance().ModeType());
    const PlayerRef own = PlayerRef::FromId(record.value("player", -1));
    const auto found = std::ranges::find(players, own, &InactivePlayer::PlayerRef);
    const bool isKnown = found != players.end();
    _rankTxt.Set(Format("{0}", found - players.begin() + isKnown));
    _rankSuffix.Set(GetRankSuffix(isKnown ? found->LastRank : 0));
    _textTotalPlayer.Set(Format("/{0}", players.size()));

    const bool isOver = OV::CurrentPhase() == GamePhase::GameResult;
    ShowGain(_acquiredExpTxt, record.value("exp", 0));
    ShowGain(_acquiredMasteryTxt, record.value("mastery", 0));
    ShowGain(_acquiredGoldTxt, record.value("gold", 0));
    ShowGain(_acquiredPassPointsTxt, record.value("passPoint", 0));
    const float rating = UserDataManager::Instance().UserData.Mmr;
    ShowGain(_acquiredMmrTxt, isOver ? UserData::GetTrophiesDiff(rating, record.value("mmr", 0.f)) : 0);
}

void RaceResultUI::ShowGain(Text gain, int amount) {
    gain.Set("");
    if (amount == 0) return;
    gain.SetColor(amount > 0 ? PositiveColor : NegativeColor);
    CountUp(gain, amount);
}

Routine RaceResultUI::CountUp(Text gain, int amount) {
    constexpr float seconds = 2;
    const auto show = [&](int part) { gain.Set(Format(amount > 0 ? "+{0}" : "{0}", part)); };
    for (float passed = 0; passed < seconds; passed += Time().Delta()) {
        show(int(float(amount) * Eased(Ease::OutCubic, passed / seconds)));
        co_await NextFrame();
    }
    show(amount);
}

void RaceResultUI::OnClickLobby() {
    if (!_btnLobby.Interactable()) return;
    _btnLobby.SetInteractable(false);
    _mapVoteUI->VoteCurrentMap();
    GoToLobby();
}

}  // namespace Orvanta
