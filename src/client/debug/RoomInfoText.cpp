#include "match/GameManager.h"
#include "screens/Widgets.h"

namespace Orvanta {

// The map that is played.
class RoomInfoText final : public Component {
    void OnUpdate() override { Text(Object()).Set(std::string(GameManager::Room().MapName)); }
};
REGISTER_COMPONENT(RoomInfoText)

}  // namespace Orvanta
