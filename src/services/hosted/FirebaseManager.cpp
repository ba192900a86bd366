#include "hosted/FirebaseManager.h"

#include "foundations/DebugPrint.h"
#include "hosted/Analytics.h"
#include "hosted/PushMessages.h"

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

Task<> InitializeAsync() {
    Analytics::LogEvent("ov_dependency_initializing");
    Analytics::LogEvent("ov_firebase_init_begin");
    const Task<> messaging = InitializeMessagingAsync();
    co_await messaging;
    Analytics::LogEvent("ov_firebase_init_success");
    Analytics::LogEvent("ov_dependency_success");
}

}  // namespace Orvanta::FirebaseManager
