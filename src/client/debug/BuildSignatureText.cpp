#include "foundations/Utils.h"
#include "screens/Widgets.h"

namespace Orvanta {

// Which build of the game this is: its version, and when it was made.
class BuildSignatureText final : public Component {
    void OnCreated() override { Text(Object()).Set(Utils::GetBuildSignature()); }
};
REGISTER_COMPONENT(BuildSignatureText)

}  // namespace Orvanta
