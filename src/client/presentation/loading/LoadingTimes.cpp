#include "core/Text.h"
#include "events/EventBus.h"
#include "foundations/DebugPrint.h"
#include "hosted/Analytics.h"
#include "scenes/SceneLoadingEvents.h"

namespace Orvanta {

// These listeners report to analytics how long players wait for a scene, and which scenes fail to load.
static const PermanentListener<SceneShownEvent> reportLoadingTime([](const SceneShownEvent& shown) {
    DebugPrint::Log("SceneLoadingHandler", "{0}: {1:F1}s", shown.Scene, shown.Seconds);
    Analytics::LogEvent("screen_view", {{"screen_name", shown.Scene}, {"screen_class", shown.Scene},
                                           {"loading_time", Format("{0:F1}", shown.Seconds)}});
});
static const PermanentListener<SceneFailedEvent> reportFailure([](const SceneFailedEvent& failed) {
    Analytics::LogEvent("ov_scene_load_timeout", {{"scene", failed.Scene}});
});

}  // namespace Orvanta
