#pragma once

#include <optional>

#include "presentation/loading/LoadingGameInfoCharacterSlot.h"

namespace Orvanta {

// The loading screen before a race. Shows the map and the participants.
class LoadingGameInfoUI final : public View {
    void OnEnabled() override { _shown.reset(); }
    void OnUpdate() override;

    // The heroes and names that the cards show. Empty while they still show the previous race.
    std::optional<std::vector<std::pair<int, std::string>>> _shown;

    Text _textMapName, _textMapCreator;
    Image _iconGameMode;
    std::vector<Ref<LoadingGameInfoCharacterSlot>> _gameInfoCharacterSlots;
    BIND(_textMapName, _textMapCreator, _iconGameMode, _gameInfoCharacterSlots)
};

}  // namespace Orvanta
