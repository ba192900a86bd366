#pragma once

#include <functional>

#include "lobby/world/mine/LevelNamePopupUIBase.h"

namespace Orvanta {

class CopyLevelPopupUI final : public LevelNamePopupUIBase {
public:
    static void Open(std::string original, std::function<Task<>(std::string mapName)> onConfirm);

private:
    std::string Suggestion(int attempt) const override;
    Task<> OnConfirmed(std::string mapName) override;
    LocalizationKey ErrorMessage() const override { return LocalizationKey::ERROR_MSG_COPY_MAP; }

    std::string _original;
    std::function<Task<>(std::string mapName)> _onConfirm;
};

}  // namespace Orvanta
