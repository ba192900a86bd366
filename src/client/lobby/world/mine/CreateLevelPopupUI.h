#pragma once

#include "lobby/world/mine/LevelNamePopupUIBase.h"
#include "online/EditorFiles.h"

namespace Orvanta {

// Opens the editor with a new map of that name, or with the player's unsaved draft if there is one.
class CreateLevelPopupUI final : public LevelNamePopupUIBase {
    void OnCreated() override;
    Task<> OnConfirmed(std::string mapName) override;
    bool IsTakenBy(const MapSlotData& map) const override { return !map.IsUnsaved(); }
    LocalizationKey ErrorMessage() const override { return LocalizationKey::ERROR_MSG_EDIT_MAP; }
};

}  // namespace Orvanta
