#pragma once

#include "presentation/loading/LoadingGameInfoCharacterSlot.h"

namespace Orvanta {

// Before a race: where it goes, and who is in it.
class LoadingGameInfoUI final : public View {
    void OnEnabled() override { _shown.clear(); }
    void OnUpdate() override;

    std::vector<int> _shown;  // the heroes of those whom the slots show

    Text _textMapName, _textMapCreator;
    Image _iconGameMode;
    std::vector<Ref<LoadingGameInfoCharacterSlot>> _gameInfoCharacterSlots;
    BIND(_textMapName, _textMapCreator, _iconGameMode, _gameInfoCharacterSlots)
};

}  // namespace Orvanta
