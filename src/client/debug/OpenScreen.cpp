#include "foundations/DebugPrint.h"
#include "presentation/UIManager.h"

namespace Orvanta {

// Opens the screen that a developer has named in the debug settings.
static const PermanentListener<DebugSetting> openScreen([](const DebugSetting& setting) {
    if (setting.Open.empty() || !UIManager::Exists()) return;
    const bool hasOpened = UIManager::Instance().OpenUI(setting.Open);
    if (!hasOpened) DebugPrint::LogWarning("DebugSetting", "This scene has no {0}", setting.Open);
});

}  // namespace Orvanta
