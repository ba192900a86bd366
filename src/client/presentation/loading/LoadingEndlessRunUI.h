#pragma once

#include "screens/Screen.h"
#include "tasks/Routine.h"

namespace Orvanta {

// The loading screen before a map of an endless run. Shows the map, and how many lives the player has left.
class LoadingEndlessRunUI final : public View {
    void OnEnabled() override;
    void OnDisabled() override { StopRoutines(*this); }
    Routine UpdateThumbnail(std::string creatorId, std::string mapName);

    Image _imgMapThumbnail, _imgLife;
    Text _txtMapName, _txtCreatorTag, _txtRemainsLives;
    BIND(_imgMapThumbnail, _imgLife, _txtMapName, _txtCreatorTag, _txtRemainsLives)
};

}  // namespace Orvanta
