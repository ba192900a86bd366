#include "foundations/Utils.h"
#include "screens/Widgets.h"

namespace Orvanta {

// Which build of the game this is.
class BuildSignatureText final : public Component {
    void OnCreated() override { Text(Object()).Set("PROD|" + Utils::GetAppVersion()); }
};
REGISTER_COMPONENT(BuildSignatureText)

}  // namespace Orvanta
