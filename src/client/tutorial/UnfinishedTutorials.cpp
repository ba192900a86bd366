#include "tutorial/UnfinishedTutorials.h"

#include "account/UserDataManager.h"
#include "core/EnumNames.h"
#include "core/Text.h"
#include "events/EventBus.h"
#include "race/PlayedElsewhere.h"
#include "storage/Preferences.h"

namespace Orvanta::UnfinishedTutorials {

// The key contains the account, because several players can use this device.
static std::string KeyOf(TutorialStep step) {
    return Format("{0} {1}", GetTutorialTaskId(step), UserDataManager::Instance().UserData.UserId);
}

// Players who have raced on another device since the interruption no longer need the tutorials.
static const StandingListener<UserDataSyncEvent> forgetAll([](const UserDataSyncEvent& account) {
    if (!WasPlayedElsewhere(account)) return;
    for (size_t step = 0; step < EnumNames<TutorialStep>().size(); ++step) Forget(TutorialStep(step));
});

std::optional<int> SetsDone(TutorialStep step) {
    const int done = Preferences().Get(KeyOf(step), -1);
    return done < 0 ? std::nullopt : std::optional(done);
}

void Remember(TutorialStep step, int setsDone) {
    Preferences().Set(KeyOf(step), setsDone);
}

void Forget(TutorialStep step) {
    Preferences().Delete(KeyOf(step));
}

}  // namespace Orvanta::UnfinishedTutorials
