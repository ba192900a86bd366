#pragma once

#include "data/localization/LocalizationManager.h"
#include "screens/Screen.h"
#include "tasks/Routine.h"

namespace Orvanta {

// A tab of the world window. Requests its content from the backend each time it is shown. A new request
// replaces the previous one.
class LyrithWorldTab : public View {
public:
    void Refresh();  // does nothing while the tab is hidden
    // Whether the lobby's top bar is visible while this tab is shown.
    virtual bool ShowTopFrameUI() const = 0;

protected:
    void OnEnabled() override;
    void OnDisabled() override { _render.Stop(); }

    virtual Routine RenderTab() = 0;
    virtual LocalizationKey ErrorMessageOnFailedRender() const = 0;

private:
    Routine Render();

    Routine _render;  // loads and shows the tab's content
};

}  // namespace Orvanta
