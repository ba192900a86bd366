#pragma once

#include <deque>
#include <functional>
#include <string>

#include "presentation/IBaseUI.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Shows messages, mostly errors, one after the other. The player has to close each of them.
class AnnouncementUI final : public IBaseUI {
public:
    // Calls `onClose` when the player has closed the message. If `replacesOthers` is true, removes all other
    // messages. Their `onClose` is never called.
    static void Open(
        std::string_view message, std::function<void()> onClose = {}, bool replacesOthers = false);
    static void ClearQueue();  // removes all messages without calling `onClose`

    // --- These functions can be passed as `onClose`, after errors that prevent the player from continuing.
    static void LoadTitleScene();  // signs the player out first, so that the title signs in again
    static void LoadLobbyScene();

private:
    struct Notice {
        std::string Message;
        std::function<void()> OnClose;
    };

    bool IsCache() const override { return true; }
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void OnClickClose();
    void OnClose() override;

    void Display();
    Routine EnableCloseButton();

    // Seconds until the button works, so that the player doesn't close the message by accident.
    float _buttonEnableTime = 1;
    TEMPLATE_FIELDS(_buttonEnableTime)
    std::deque<Notice> _queue;  // the first one is displayed
    Routine _buttonDelay;       // runs EnableCloseButton for the current message

    Text _messageTxt;
    Button _closeBtn;
    BIND(_messageTxt, _closeBtn)
};

}  // namespace Orvanta
