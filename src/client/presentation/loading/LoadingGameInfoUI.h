#pragma once

#include <optional>

#include "presentation/loading/LoadingGameInfoCharacterSlot.h"

namespace Orvanta {

// The loading screen before a race. Shows the map and the participants.
class LoadingGameInfoUI final : public View {
    void OnEnabled() override { _shownHeroesAndNames.reset(); }  // makes OnUpdate update the cards
    void OnUpdate() override;

    // The hero ids and the names that the cards show. Empty until the cards have been updated for this race.
    std::optional<std::vector<std::pair<int, std::string>>> _shownHeroesAndNames;

    Text _textMapName, _textMapCreator;
    Image _iconGameMode;
    std::vector<Ref<LoadingGameInfoCharacterSlot>> _gameInfoCharacterSlots;
    BIND(_textMapName, _textMapCreator, _iconGameMode, _gameInfoCharacterSlots)
};

}  // namespace Orvanta
