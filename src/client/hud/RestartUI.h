#pragma once

#include <array>

#include "level/objects/SavePointEvent.h"
#include "presentation/IBaseUI.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Buttons to start a time attack again: from the start, or from the last save point.
class RestartUI final : public IBaseUI, Listener<SavePointEvent> {
public:
    std::array<Widget, 2> Buttons() const { return {_btnRestart, _btnRestartSavePoint}; }

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { StopListening(); }
    void OnEvent(const SavePointEvent& event) override;

    void OnClickRestart();
    void OnClickRestartSavePoint();
    Routine DisableForAMoment(Button button);

    Button _btnRestart, _btnRestartSavePoint;
    std::vector<Widget> _costs;
    BIND(_btnRestart, _btnRestartSavePoint, _costs)
};

}  // namespace Orvanta
