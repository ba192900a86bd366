#pragma once

#include "definition/common.pb.h"
#include "screens/Screen.h"
#include "tasks/Routine.h"

namespace Orvanta {

// The picture of a map, which is fetched when it comes into sight.
class MapThumbnailUI final : public View {
public:
    void Show(const commons::MapEntry& map);

private:
    Routine Load(std::string creatorId, std::string mapName);

    Routine _loading;  // the last one counts

    Image _image;
    BIND(_image)
};

}  // namespace Orvanta
