#pragma once

#include "lobby/world/mine/LevelNamePopupUIBase.h"
#include "online/EditorFiles.h"

namespace Orvanta {

// The editor opens with a new map of that name, or with one that a crash has kept from being saved.
class CreateLevelPopupUI final : public LevelNamePopupUIBase {
    void OnCreated() override;
    Task<> OnConfirmed(std::string mapName) override;
    std::string SuggestedName() const override { return EditorFiles::FindLostMap(); }
    LocalizationKey ErrorMessage() const override { return LocalizationKey::ERROR_MSG_EDIT_MAP; }
};

}  // namespace Orvanta
