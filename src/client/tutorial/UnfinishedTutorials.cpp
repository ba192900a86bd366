#include "tutorial/UnfinishedTutorials.h"

#include "account/UserDataManager.h"
#include "core/EnumNames.h"
#include "core/Text.h"
#include "events/EventBus.h"
#include "race/PlayedElsewhere.h"
#include "storage/Preferences.h"

namespace Orvanta::UnfinishedTutorials {

// Somebody else may play on this machine too.
static std::string KeyOf(TutorialStep step) {
    return Format("{0} {1}", GetTutorialTaskId(step), UserDataManager::Instance().UserData.UserId);
}

// Whoever has raced elsewhere since has found the way without them.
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
