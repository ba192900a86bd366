#pragma once

#include "lobby/world/mine/LevelNamePopupUIBase.h"
#include "online/EditorFiles.h"

namespace Orvanta {

// Asks for a name and opens the editor with a new map of that name. If the player has an unsaved draft with
// the name, opens the draft.
class CreateLevelPopupUI final : public LevelNamePopupUIBase {
    void OnCreated() override;
    Task<> OnConfirmed(std::string mapName) override;
    bool MayReuseNameOf(const MapSlotData& namesake) const override { return namesake.IsUnsaved(); }
    LocalizationKey ErrorMessage() const override { return LocalizationKey::ERROR_MSG_EDIT_MAP; }
};

}  // namespace Orvanta
