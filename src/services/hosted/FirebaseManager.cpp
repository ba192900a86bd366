#include "hosted/FirebaseManager.h"

#include <set>

#include "core/Files.h"
#include "events/EventBus.h"
#include "events/UncaughtError.h"
#include "foundations/DebugPrint.h"
#include "hosted/Analytics.h"
#include "hosted/PushMessages.h"
#include "storage/DataFolder.h"

namespace Orvanta::FirebaseManager {

static Task<> InitializeMessagingAsync() {
    const Task<> subscription = Push->SubscribeTo("/topics/general");
    try {
        co_await subscription;
        Analytics::LogEvent("ov_firebase_messaging_init_success");
    } catch (const std::exception& error) {
        DebugPrint::LogWarning("FirebaseManager", "Firebase Messaging not available: {0}", error.what());
        Analytics::LogEvent("ov_firebase_messaging_init_fail");
    }
}

// The errors that have been reported. Each error is reported only once, because it may occur in every frame,
// and the report itself may cause it again.
static PerGameInstance<std::set<std::string>> reportedErrors;
static const PermanentListener<UncaughtError> reportErrors([](const UncaughtError& error) {
    const bool isNew = reportedErrors->insert(error.Kind + " in " + error.Failed).second;
    if (isNew) Analytics::LogEvent("ov_error", {{"kind", error.Kind}, {"failed", error.Failed}});
});

// Reports only the kind of the crash, because its message may contain personal data.
static void ReportLastCrash() {
    const std::string file = DataFolder() + "/last_crash";
    if (!FileExists(file)) return;
    Analytics::LogEvent("ov_crash", {{"kind", ReadFile(file)}});
    DeleteFile(file);
}

Task<> InitializeAsync() {
    ReportLastCrash();
    Analytics::LogEvent("ov_dependency_initializing");
    Analytics::LogEvent("ov_firebase_init_begin");
    const Task<> messaging = InitializeMessagingAsync();
    co_await messaging;
    Analytics::LogEvent("ov_firebase_init_success");
    Analytics::LogEvent("ov_dependency_success");
    Analytics::LogEvent("ov_game_scene_manager_awake");
}

}  // namespace Orvanta::FirebaseManager
