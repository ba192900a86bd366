#include "presentation/IBaseUI.h"
#include "presentation/UIManager.h"
#include "tasks/Routine.h"
#include "tasks/Waits.h"

namespace Orvanta {

// Explains the dead zone to new players: runners lose health outside of a shrinking rectangle. The race is
// paused while this screen is open, and continues when the screen closes by itself after a few seconds.
class InGameTutorialDeadZoneAnnounceUI final : public IBaseUI {
    bool IsOverlay() const override { return true; }
    Task<> OnOpen() override {
        StopRoutines(*this);
        Announce();
        return {};
    }
    void OnDisabled() override { StopRoutines(*this); }

    Routine Announce() {
        co_await UnscaledDelay(_announceDuration);
        Close();
    }
    void Close() { UIManager::Instance().CloseUI<InGameTutorialDeadZoneAnnounceUI>(); }

    float _announceDuration = 3;  // seconds
    TEMPLATE_FIELDS(_announceDuration)
};
REGISTER_COMPONENT(InGameTutorialDeadZoneAnnounceUI)

}  // namespace Orvanta
