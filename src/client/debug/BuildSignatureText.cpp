#include "foundations/Utils.h"
#include "screens/Widgets.h"

namespace Orvanta {

// Shows the game's version and build time.
class BuildSignatureText final : public Component {
    void OnCreated() override { Text(Object()).Set(Utils::GetBuildSignature()); }
};
REGISTER_COMPONENT(BuildSignatureText)

}  // namespace Orvanta
