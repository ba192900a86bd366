#include "tutorial/UnfinishedTutorials.h"

#include "account/UserDataManager.h"
#include "core/EnumNames.h"
#include "core/Text.h"
#include "events/EventBus.h"
#include "race/PlayedElsewhere.h"
#include "storage/Preferences.h"

namespace Orvanta::UnfinishedTutorials {

// The keys contain the account, because several players can use this device.
static std::string PreferenceKey(TutorialStep step) {
    return Format("{0} {1}", GetTutorialTaskId(step), UserDataManager::Instance().UserData.UserId);
}
static std::string KeyOfStarts(TutorialStep step) {
    return PreferenceKey(step) + " starts";
}

// If the player has meanwhile raced on another device, the tutorials that were interrupted on this device
// don't start again: a player who already races elsewhere no longer needs them.
static const PermanentListener<UserDataSyncEvent> removeAll([](const UserDataSyncEvent& account) {
    if (!WasPlayedElsewhere(account)) return;
    for (size_t step = 0; step < EnumNames<TutorialStep>().size(); ++step) Remove(TutorialStep(step));
});

std::optional<int> CountCompletedCommandSets(TutorialStep step) {
    constexpr int notStored = -1, maxStarts = 2;
    const int completedCommandSets = Preferences().Get(PreferenceKey(step), notStored);
    const bool canStart = Preferences().Get(KeyOfStarts(step), 0) < maxStarts;
    return completedCommandSets != notStored && canStart ? std::optional(completedCommandSets) : std::nullopt;
}

void CountStart(TutorialStep step) {
    Preferences().Set(PreferenceKey(step), CountCompletedCommandSets(step).value_or(0));
    Preferences().Set(KeyOfStarts(step), Preferences().Get(KeyOfStarts(step), 0) + 1);
}

void Store(TutorialStep step, int completedCommandSets) {
    Preferences().Set(PreferenceKey(step), completedCommandSets);
    Preferences().Delete(KeyOfStarts(step));
}

void Remove(TutorialStep step) {
    Preferences().Delete(PreferenceKey(step));
    Preferences().Delete(KeyOfStarts(step));
}

}  // namespace Orvanta::UnfinishedTutorials
