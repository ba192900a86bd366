#pragma once

#include "data/localization/LocalizationKey.h"
#include "lobby/world/cards/MapSlotData.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Asks for the name of a new map or a copy.
class LevelNamePopupUIBase : public IBaseUI {
protected:
    virtual Task<> OnConfirmed(std::string mapName) = 0;
    virtual LocalizationKey ErrorMessage() const = 0;  // shown if OnConfirmed fails
    // Called if one of the player's maps already has the entered name. Returns whether the player can use the
    // name all the same.
    virtual bool MayReuseNameOf(const MapSlotData& /*namesake*/) const { return false; }
    virtual std::string SuggestName(const MapList& maps) const;  // returns a name that none of the maps has
    void OnCreated() override;

    Button _btnConfirm;

private:
    bool IsOverlay() const override { return true; }
    Task<> OnOpen() override;

    void EnterSuggestion(const std::string& name);
    Task<> SuggestFreeName();
    void OnNameChanged(const std::string& text);
    Task<> Confirm();

    Input _inputNewLevelName;
    Button _btnClose;
    BIND(_inputNewLevelName, _btnClose, _btnConfirm)
};

}  // namespace Orvanta
