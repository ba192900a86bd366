#include "foundations/DebugPrint.h"
#include "presentation/UIManager.h"

namespace Orvanta {

static const StandingListener<DebugSetting> openScreen([](const DebugSetting& setting) {
    if (setting.Open.empty() || !UIManager::Exists() || UIManager::Instance().OpenUI(setting.Open)) return;
    DebugPrint::LogWarning("DebugSetting", "This scene has no {0}", setting.Open);
});

}  // namespace Orvanta
