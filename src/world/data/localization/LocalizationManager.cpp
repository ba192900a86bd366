/*
 * Keeps the selected language and answers lookups from Storage with it.
 */
#include "data/localization/LocalizationManager.h"

#include "events/EventBus.h"
#include "foundations/DebugPrint.h"
#include "loop/DesktopEvents.h"

namespace Orvanta::LocalizationManager {

namespace {
PerGameInstance<LocaleType> selected;
}

void Load() {
    LoadTables({&Storage});
}

void SelectLocale(LocaleType locale) {
    *selected = locale;
    // Posted after the assignment, so that handlers calling Get() already see the new language.
    Post(LanguageEvent{});
}

std::string Get(std::string_view key) {
    const std::string trimmed = Trim(key);
    if (const LocalizationData* texts = Storage.Find(trimmed)) return texts->Get(*selected);
    DebugPrint::LogWarning("ALL", "Can't find Key : {0}", trimmed);
    return trimmed;
}

std::string Get(LocalizationKey key) {
    const std::string_view name = EnumName(key);
    // A value without a name gives an empty text and skips the lookup and its warning.
    return name.empty() ? std::string() : Get(Lower(name));
}

}  // namespace Orvanta::LocalizationManager
