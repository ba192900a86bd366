#include "presentation/loading/LoadingGameInfoUI.h"

#include "core/EnumNames.h"
#include "core/Text.h"
#include "data/maps/MapTitle.h"
#include "match/GameManager.h"
#include "match/players/PlayerManager.h"
#include "presentation/AtlasManager.h"

namespace Orvanta {

REGISTER_COMPONENT(LoadingGameInfoUI)

// Updates the cards when the participants have changed. A participant without a hero gets no card yet,
// because the data of this participant hasn't arrived.
void LoadingGameInfoUI::OnUpdate() {
    std::vector<std::pair<int, std::string>> participants;
    const std::vector<Participant*> players = PlayerManager::ActivePlayers();
    for (const Participant* player : players)
        participants.emplace_back(player->HeroID, player->PlayerName.Get());
    if (participants == _shownParticipants) return;
    _shownParticipants = participants;

    const NetworkRoomInfo room = GameManager::Room();
    _textMapName.SetPlainText(MapTitle(room.MapCreatorId, room.MapName));
    _textMapCreator.SetPlainText(std::string(room.MapCreatorTag));
    _iconGameMode.Set(AtlasManager::GetSprite("mode_" + Lower(EnumName(room.Mode))));
    for (size_t i = 0; i < _gameInfoCharacterSlots.size(); ++i) {
        const bool hasParticipant = i < players.size() && players[i]->HeroID > 0;
        if (hasParticipant) _gameInfoCharacterSlots[i]->Set(*players[i]);
        _gameInfoCharacterSlots[i]->Object().SetActive(hasParticipant);
    }
}

}  // namespace Orvanta
