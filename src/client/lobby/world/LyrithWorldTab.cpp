#include "lobby/world/LyrithWorldTab.h"

#include "core/Log.h"
#include "presentation/popups/AnnouncementUI.h"
#include "tasks/Waits.h"

namespace Orvanta {

void LyrithWorldTab::OnEnabled() {
    Refresh();
}

void LyrithWorldTab::Refresh() {
    _render.Stop();
    if (Object().Active()) _render = Render();
}

Routine LyrithWorldTab::Render() {
    // Each call of Refresh stops the previous Render. Because of this wait, several calls in the same frame
    // cause only one request.
    co_await NextFrame();
    try {
        const Routine render = RenderTab();
        co_await render;
    } catch (const std::exception&) {
        LogCurrentException("Can't load a tab of the world window");
        const LocalizationKey messageKey = ErrorMessageOnFailedRender();
        AnnouncementUI::Open(LocalizationManager::Get(messageKey));
    }
}

}  // namespace Orvanta
