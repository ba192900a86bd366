#pragma once

#include <functional>

#include "lobby/world/mine/LevelNamePopupUIBase.h"

namespace Orvanta {

class CopyLevelPopupUI final : public LevelNamePopupUIBase {
public:
    std::function<Task<>(std::string mapName)> OnConfirm;  // set by whoever opens it

private:
    Task<> OnConfirmed(std::string mapName) override;
    LocalizationKey ErrorMessage() const override { return LocalizationKey::ERROR_MSG_COPY_MAP; }
};

}  // namespace Orvanta
