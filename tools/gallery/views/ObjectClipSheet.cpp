#include "screens/Screen.h"

namespace Orvanta {

// What the level editor shows of its objects.
class ObjectClipSheet final : public Screen {};
REGISTER_COMPONENT(ObjectClipSheet)

}  // namespace Orvanta
