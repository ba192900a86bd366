#pragma once

#include "lobby/world/mine/LevelNamePopupUIBase.h"

namespace Orvanta {

// The editor opens with an empty map of that name.
class CreateLevelPopupUI final : public LevelNamePopupUIBase {
    void OnCreated() override;
    Task<> OnConfirmed(std::string mapName) override;
    LocalizationKey ErrorMessage() const override { return LocalizationKey::ERROR_MSG_EDIT_MAP; }
};

}  // namespace Orvanta
