#pragma once

#include <deque>
#include <functional>
#include <string>

#include "presentation/IBaseUI.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Tells the player what they must know, mostly what has failed. One notice is shown after the other.
class AnnouncementUI final : public IBaseUI {
public:
    // What follows from it is done when the player has closed it. A forced one takes the place of all others, and nothing
    // follows from those any more.
    static void Open(std::string_view message, std::function<void()> onClose = {}, bool forced = false);
    static void ClearQueue();

    // --- what may follow when something has failed for good
    static void LoadTitleScene();  // which signs the player in again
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
    Routine LetClose();

    float _buttonEnableTime = 1;  // seconds, in which nobody closes it by accident
    TEMPLATE_FIELDS(_buttonEnableTime)
    std::deque<Notice> _queue;  // the first is shown
    Routine _delay;

    Text _messageTxt;
    Button _closeBtn;
    BIND(_messageTxt, _closeBtn)
};

}  // namespace Orvanta
