#pragma once

#include "events/EventBus.h"
#include "lobby/modes/SelectedMode.h"
#include "screens/Screen.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Shows the selected mode beside the lobby's Play button. A press opens the list of modes.
class GameModeSelectionButton final : public View, Listener<GameModeSelectionButtonEvent> {
public:
    void Refresh();

private:
    void OnCreated() override;
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const GameModeSelectionButtonEvent&) override { Refresh(); }
    void ShowMode(const std::string& iconPath, const std::string& title) const;
    Routine ShowModeOfPartyMap(std::string mapId);

    // The id of the party's map, if its mode must be fetched from the backend because the map has no card on
    // the screen of modes. Otherwise empty.
    std::string _awaitedMapId;

    Button _btnMode;
    Image _imgIcon;
    Text _txtTitle;
    BIND(_btnMode, _imgIcon, _txtTitle)
};

}  // namespace Orvanta
