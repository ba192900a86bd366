#include "match/GameManager.h"
#include "screens/Widgets.h"

namespace Orvanta {

// Shows the name of the current map.
class RoomInfoText final : public Component {
    void OnUpdate() override { Text(Object()).Set(std::string(GameManager::Room().MapName)); }
};
REGISTER_COMPONENT(RoomInfoText)

}  // namespace Orvanta
