/*
 * Looks up the list once by layer and path, then waits until it is ready and filled or the
 * deadline passes. The command ends normally in either case.
 */
#include "core/Clock.h"
#include "foundations/DebugPrint.h"
#include "presentation/lists/OVScrollListUIBase.h"
#include "tasks/Waits.h"
#include "tutorial/TutorialCommand.h"
#include "tutorial/ui/UIPath.h"

namespace Orvanta {

// Waits until a list has entries and isn't scrolling to one of them, or until the timeout.
class AwaitScrollListReadyCommand final : public LongTutorialAction {
    Task<> Do() override {
        const Widget found = FindUIElement(_targetLayer, _scrollUIPath);
        const Ref<OVScrollListUIBase> list = found ? found.Object().Get<OVScrollListUIBase>() : nullptr;
        // A missing list is only logged. `isWaitOver` then returns true at once, so the tutorial
        // isn't held up.
        if (!list)
            DebugPrint::LogWarning("AwaitScrollListReadyCommand", "ScrollListUI is not found from {0}/{1}",
                _targetLayer, _scrollUIPath);
        // Unscaled time keeps the timeout at `_timeoutSec` real seconds, even if the game's time
        // is slowed or paused.
        const double deadline = Time().UnscaledNow() + _timeoutSec;
        const auto isWaitOver = [=] {
            if (!list || Time().UnscaledNow() > deadline) return true;
            return list->IsScrollListReady() && list->FetchedDataCount() > 0;
        };
        if (!isWaitOver()) co_await Until(isWaitOver, WhileExecuted());
    }

    UILayerType _targetLayer{};
    std::string _scrollUIPath;
    float _timeoutSec = 5;
    TEMPLATE_FIELDS(_targetLayer, _scrollUIPath, _timeoutSec)
};
REGISTER_COMPONENT(AwaitScrollListReadyCommand)

}  // namespace Orvanta
