/*
 * Hands events to the event bus, where listeners pick them up.
 */
#include "hosted/Analytics.h"

#include <algorithm>

#include "events/EventBus.h"
#include "foundations/DebugPrint.h"
#include "hosted/AnalyticsEvent.h"

namespace Orvanta::Analytics {

void LogEvent(std::string_view name, Parameters parameters) {
    DebugPrint::Log("Analytics", "{0}", name);
    Post(Event{name, parameters});
}

std::string IdOf(std::string mapDocId) {
    // "Prologue-01" becomes "Prologue_01"; the caller's string stays unchanged.
    std::ranges::replace(mapDocId, '-', '_');
    return mapDocId;
}

}  // namespace Orvanta::Analytics
