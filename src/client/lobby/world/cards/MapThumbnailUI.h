#pragma once

#include "definition/common.pb.h"
#include "screens/Screen.h"
#include "tasks/Routine.h"

namespace Orvanta {

// The picture of a map. If this device doesn't have the picture, it is downloaded.
class MapThumbnailUI final : public View {
public:
    void Show(const commons::MapEntry& map);

private:
    Routine Load(std::string creatorId, std::string mapName);

    Routine _loading;  // loads the picture that was requested last

    Image _image;
    BIND(_image)
};

}  // namespace Orvanta
