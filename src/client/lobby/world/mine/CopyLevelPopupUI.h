#pragma once

#include <functional>

#include "lobby/world/mine/LevelNamePopupUIBase.h"

namespace Orvanta {

class CopyLevelPopupUI final : public LevelNamePopupUIBase {
public:
    static void Open(std::string original, std::function<Task<>(std::string mapName)> onConfirm);

private:
    // The copied map may keep its name while the backend doesn't have it, for example after an interrupted
    // save.
    bool IsTakenBy(const MapSlotData& map) const override {
        return !map.IsUnsaved() || map.Entry.mapname() != _original;
    }
    std::string Suggestion(const MapList& maps) const override;
    Task<> OnConfirmed(std::string mapName) override;
    LocalizationKey ErrorMessage() const override { return LocalizationKey::ERROR_MSG_COPY_MAP; }

    std::string _original;
    std::function<Task<>(std::string mapName)> _onConfirm;
};

}  // namespace Orvanta
