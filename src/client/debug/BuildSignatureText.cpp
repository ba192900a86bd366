#include <sys/stat.h>

#include "core/Clock.h"
#include "core/Text.h"
#include "foundations/Utils.h"
#include "screens/Widgets.h"

namespace Orvanta {

// Which build of the game this is: its version, and when it was made.
class BuildSignatureText final : public Component {
    void OnCreated() override {
        struct stat program {};
        stat("/proc/self/exe", &program);
        Text(Object()).Set(Format("PROD|{0} {1:yyyy.MM.dd HH:mm}", Utils::GetAppVersion(),
            DateTime::FromUnixSeconds(program.st_mtime).ToLocal()));
    }
};
REGISTER_COMPONENT(BuildSignatureText)

}  // namespace Orvanta
