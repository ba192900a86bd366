#pragma once

#include <optional>

#include "presentation/loading/LoadingGameInfoCharacterSlot.h"

namespace Orvanta {

// Before a race: where it goes, and who is in it.
class LoadingGameInfoUI final : public View {
    void OnEnabled() override { _shown.reset(); }
    void OnUpdate() override;

    // The heroes and names of those whom the slots show; none while they still show the race before.
    std::optional<std::vector<std::pair<int, std::string>>> _shown;

    Text _textMapName, _textMapCreator;
    Image _iconGameMode;
    std::vector<Ref<LoadingGameInfoCharacterSlot>> _gameInfoCharacterSlots;
    BIND(_textMapName, _textMapCreator, _iconGameMode, _gameInfoCharacterSlots)
};

}  // namespace Orvanta
