#include "account/UserData.h"
#include "core/Text.h"
#include "data/maps/MapTitle.h"
#include "data/progression/MmrTierData.h"
#include "match/GameManager.h"
#include "match/GameModeManager.h"
#include "match/players/PlayerManager.h"
#include "presentation/AtlasManager.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The plate with a runner's name and rating on the podium.
class InGameResultRunnerSlotUI final : public View {
public:
    void UpdateData(const InactivePlayer& player, bool isOwn);

private:
    Text _nickName, _runnerLevel, _mmr;
    Image _mmrTierIcon;
    Widget _own;
    BIND(_nickName, _runnerLevel, _mmr, _mmrTierIcon, _own)
};
REGISTER_COMPONENT(InGameResultRunnerSlotUI)

// Shows the names of the runners on the podium, and the name of the map.
class InGameResultRunnerUI final : public IBaseUI {
    void Show(const Json& record) override;

    std::vector<Ref<InGameResultRunnerSlotUI>> _runnerSlotUIs;  // in the order of the ranking
    Text _mapNameTxt;
    BIND(_runnerSlotUIs, _mapNameTxt)
};
REGISTER_COMPONENT(InGameResultRunnerUI)

void InGameResultRunnerSlotUI::UpdateData(const InactivePlayer& player, bool isOwn) {
    _nickName.SetPlainText(player.PlayerName);
    _runnerLevel.Set(Format("Lv.{0}", player.HeroLevel));
    _mmr.Set(player.Ranked ? Format("{0}", UserData::MmrToTrophies(player.Mmr)) : "");
    _mmrTierIcon.SetActive(player.Ranked);
    _mmrTierIcon.Set(AtlasManager::GetSprite(MmrTierData::GetTierData(player.Mmr).IconPath));
    _own.SetActive(isOwn);
}

void InGameResultRunnerUI::Show(const Json& record) {
    IBaseUI::Show(record);
    const auto players = PlayerManager::RankOrderedPlayers(GameModeManager::Instance().ModeType());
    const Participant* local = PlayerManager::Local();
    for (size_t i = 0; i < _runnerSlotUIs.size(); ++i) {
        const bool isUsed = i < players.size();
        _runnerSlotUIs[i]->Self().SetActive(isUsed);
        if (!isUsed) continue;
        const bool isOwn = local && local->GetPlayerRef() == players[i].PlayerRef;
        _runnerSlotUIs[i]->UpdateData(players[i], isOwn);
    }
    // In a time attack, another screen, such as LeaderboardUI, already shows the map's name.
    const bool isTimeAttack = GameModeManager::Instance().ModeType() == ModeType::TimeAttack;
    const NetworkRoomInfo room = GameManager::Room();
    _mapNameTxt.SetPlainText(isTimeAttack ? "" : MapTitle(room.MapCreatorId, room.MapName));
}

}  // namespace Orvanta
