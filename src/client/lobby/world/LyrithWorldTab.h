#pragma once

#include "data/localization/LocalizationManager.h"
#include "screens/Screen.h"
#include "tasks/Routine.h"

namespace Orvanta {

// A page of the world window. It asks the backend each time that it is turned to, and what it is asked for last counts.
class LyrithWorldTab : public View {
public:
    void Refresh();                           // does nothing while another one is seen
    virtual bool ShowTopFrameUI() const = 0;  // while it is turned to

protected:
    void OnEnabled() override;
    void OnDisabled() override { _render.Stop(); }

    virtual Routine RenderTab() = 0;
    virtual LocalizationKey ErrorMessageOnFailedRender() const = 0;

private:
    Routine Render();

    Routine _render;
};

}  // namespace Orvanta
