#include "screens/Screen.h"

namespace Orvanta {

// Shows the clips that explain objects in the level editor.
class ObjectClipSheet final : public Screen {};
REGISTER_COMPONENT(ObjectClipSheet)

}  // namespace Orvanta
