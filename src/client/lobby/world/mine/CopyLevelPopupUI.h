#pragma once

#include <functional>

#include "lobby/world/mine/LevelNamePopupUIBase.h"

namespace Orvanta {

// Asks for the name of the copy of a map.
class CopyLevelPopupUI final : public LevelNamePopupUIBase {
public:
    // `originalName` is the name of the map to copy. `onConfirm` gets the name for the copy, and makes the
    // copy.
    static void Open(std::string originalName, std::function<Task<>(std::string mapName)> onConfirm);

private:
    // In the editor, copying means to save the open map under another name. If the map was never saved, it
    // can also keep its name.
    bool MayReuseNameOf(const MapSlotData& namesake) const override {
        return namesake.IsUnsaved() && namesake.Entry.mapname() == _originalName;
    }
    std::string SuggestName(const MapList& maps) const override;
    Task<> OnConfirmed(std::string mapName) override;
    LocalizationKey ErrorMessage() const override { return LocalizationKey::ERROR_MSG_COPY_MAP; }

    std::string _originalName;
    std::function<Task<>(std::string mapName)> _onConfirm;
};

}  // namespace Orvanta
