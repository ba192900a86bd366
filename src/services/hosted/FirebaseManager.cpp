#include "hosted/FirebaseManager.h"

#include "core/Files.h"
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

// Which kind it was. What was said then may name somebody.
static void TellOfLastCrash() {
    const std::string file = DataFolder() + "/last_crash";
    if (!FileExists(file)) return;
    Analytics::LogEvent("ov_crash", {{"kind", ReadFile(file)}});
    DeleteFile(file);
}

Task<> InitializeAsync() {
    TellOfLastCrash();
    Analytics::LogEvent("ov_dependency_initializing");
    Analytics::LogEvent("ov_firebase_init_begin");
    const Task<> messaging = InitializeMessagingAsync();
    co_await messaging;
    Analytics::LogEvent("ov_firebase_init_success");
    Analytics::LogEvent("ov_dependency_success");
    Analytics::LogEvent("ov_game_scene_manager_awake");
}

}  // namespace Orvanta::FirebaseManager
