#include "presentation/loading/LoadingGameInfoUI.h"

#include "core/EnumNames.h"
#include "core/Text.h"
#include "data/maps/MapTitle.h"
#include "match/GameManager.h"
#include "match/players/PlayerManager.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(LoadingGameInfoUI)

static std::vector<std::pair<int, std::string>> HeroesAndNamesOf(const std::vector<Participant*>& players) {
    std::vector<std::pair<int, std::string>> heroesAndNames;
    for (const Participant* player : players)
        heroesAndNames.emplace_back(player->HeroID, player->PlayerName.Get());
    return heroesAndNames;
}

// Updates the cards if the hero or name of a player has changed, or if OnEnabled has just reset
// `_shownHeroesAndNames`. A player without a hero has no card, because this player's data hasn't arrived yet.
void LoadingGameInfoUI::OnUpdate() {
    const std::vector<Participant*> players = PlayerManager::ActivePlayers();
    const auto heroesAndNames = HeroesAndNamesOf(players);
    const bool isUpToDate = _shownHeroesAndNames == heroesAndNames;
    if (isUpToDate) return;
    _shownHeroesAndNames = heroesAndNames;

    const NetworkRoomInfo room = GameManager::Room();
    _textMapName.SetPlainText(MapTitle(room.MapCreatorId, room.MapName));
    _textMapCreator.SetPlainText(std::string(room.MapCreatorTag));
    _iconGameMode.Set(AtlasManager::GetSprite("mode_" + Lower(EnumName(room.Mode))));
    for (size_t i = 0; i < _gameInfoCharacterSlots.size(); ++i) {
        const bool hasPlayer = i < players.size() && players[i]->HeroID > 0;
        if (hasPlayer) _gameInfoCharacterSlots[i]->Set(*players[i]);
        _gameInfoCharacterSlots[i]->Object().SetActive(hasPlayer);
    }
}

}  // namespace Orvanta
