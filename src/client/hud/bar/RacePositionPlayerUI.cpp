#include "hud/bar/RacePositionPlayerUI.h"

#include "core/Text.h"
#include "data/heroes/CharacterSkinData.h"
#include "match/GameModeManager.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "presentation/AtlasManager.h"
#include "scenes/GameSceneManager.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

REGISTER_COMPONENT(RacePositionPlayerUI)

// Shows a player of the match. In spite of its name, an InactivePlayer contains the data of any player,
// whether or not the player has left.
void RacePositionPlayerUI::SetTargetPlayer(const InactivePlayer& player) {
    _playerRef = player.PlayerRef;
    const CharacterSkinData* skin = DataManager::GetSkin(player.SkinID, player.HeroID);
    _imageHeroIcon.Set(AtlasManager::GetSprite(skin ? skin->PortraitPath : ""));
    _textPlayerName.SetPlainText(
        player.PlayerName.empty() ? Format("P{0}", _playerRef.Raw) : player.PlayerName);
    const Participant* local = PlayerManager::Local();
    const bool isOwn = local && local->GetPlayerRef() == _playerRef;
    _own.SetActive(isOwn);
    _hpProgressBar.SetSetting("own", isOwn);

    const OVHeroController* runner = AgentManager::Get(_playerRef);
    const bool hasActiveRunner = runner && runner->IsActivated();
    // A player who has just joined the waiting room has no runner yet, but isn't out.
    const bool isJoining = !runner && GameSceneManager::CurrentSceneType() == SceneType::GAME_LOBBY;
    const bool isOut = !hasActiveRunner && !isJoining;
    _playerFail.SetActive(isOut);
    ShowScoreOrLives();
    UpdatePlayerRoundUI();
}

// Shows a heart for each life that the player has left.
void RacePositionPlayerUI::UpdatePlayerRoundUI() const {
    const Participant* player = PlayerManager::Get(_playerRef);
    for (size_t i = 0; i < _hearts.size(); ++i) _hearts[i].SetActive(player && int(i) < player->Life);
}

// Shows the score in a crown chase, and the hearts in battle runs.
void RacePositionPlayerUI::ShowScoreOrLives() const {
    const ModeType mode = GameModeManager::Instance().ModeType();
    _point.SetActive(mode == ModeType::CrownChaser);
    _round.SetActive(IsBattleRun(mode));
}

void RacePositionPlayerUI::OnEvent(const RacePositionPlayerUIEvent& event) {
    if (event.PlayerRef != _playerRef) return;
    switch (event.EventType) {
        using enum RacePositionPlayerUIEvent::E;
        case Spawn:
            return _playerFail.SetActive(false);
        case Score:
            // In spite of its name, this event says that the runner has spawned in a crown chase. OnUpdate
            // then keeps the score up to date.
            ShowScoreOrLives();
            return _playerFail.SetActive(false);
        case Leave:
        case Die:
            _playerFail.SetActive(true);
            return UpdatePlayerRoundUI();  // hides the hearts of lost lives
        case Win:
            return UpdatePlayerRoundUI();
        case UpdateHp: {
            const float healthFraction = event.HpPercentage;  // in spite of its name, from 0 to 1
            return _hpProgressBar.SetSetting("healthFraction", healthFraction);
        }
    }
}

// Updates the score, which is only shown in a crown chase.
void RacePositionPlayerUI::OnUpdate() {
    if (!_point.ActiveSelf()) return;
    const Participant* player = PlayerManager::Get(_playerRef);
    if (!player || _score == int(player->Score)) return;
    _score = int(player->Score);
    _pointText.Set(Format("{0}", _score));
}

}  // namespace Orvanta
