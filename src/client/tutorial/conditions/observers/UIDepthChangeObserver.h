/*
 * Remembers the current screen from the latest depth event, so that conditions can ask for it.
 */
#pragma once

#include "presentation/UIManager.h"
#include "tutorial/conditions/TutorialConditionObserver.h"

namespace Orvanta {

// Checks its conditions when a screen opens or closes.
class UIDepthChangeObserver final : public TutorialConditionObserver, Listener<UIDepthChangeEvent> {
public:
    UIDepthChangeObserver() { StartListening(); }
    const IBaseUI* CurrentOpenedUI() const { return _currentOpenedUI.Get(); }

private:
    void OnEvent(const UIDepthChangeEvent& change) override {
        // Stored before Notify, because the conditions read it through CurrentOpenedUI during the
        // check.
        _currentOpenedUI = change.CurrentUI;
        Notify();
    }

    Ref<IBaseUI> _currentOpenedUI;
};

}  // namespace Orvanta
