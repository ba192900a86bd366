#include "data/localization/LocalizationManager.h"
#include "presentation/popups/AnnouncementUI.h"

// Sample screens for trying out widgets.

namespace Orvanta {

namespace {

// All widgets at once.
class WidgetSheet final : public Screen {};
REGISTER_COMPONENT(WidgetSheet)

// 3D models between widgets.
class ModelSheet final : public Screen {};
REGISTER_COMPONENT(ModelSheet)

// A popup above a screen, and one of the screen's items lifted above both.
class PopupSheet final : public Screen {
    Button _lifted;
    BIND(_lifted)

    void OnStarted() override { _lifted.Lift(); }
};
REGISTER_COMPONENT(PopupSheet)

// The message for a failed connection, with its longest text.
class NoticeSheet final : public Screen {
    void OnStarted() override {
        const View& notice = View::Create<AnnouncementUI>(&Object());
        Text(*notice.Object().FindBelow("_messageTxt"))
            .Set(LocalizationManager::Get("server_announcement") + "\n" +
                 LocalizationManager::Get("error_network_connection"));
    }
};
REGISTER_COMPONENT(NoticeSheet)

}  // namespace

}  // namespace Orvanta
