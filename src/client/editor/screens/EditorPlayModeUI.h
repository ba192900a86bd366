#pragma once

#include "events/EventBus.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The screen of a test play. Has only the button that ends the test play.
class EditorPlayModeUI final : public IBaseUI {
public:
    static Task<> Open();  // starts the test play; the task fails if the map can't be played
    const Widget& CloseButton() const { return _btnClose; }

private:
    void OnCreated() override;
    bool HandleBackKey() override;
    void Close();

    Button _btnClose;
    BIND(_btnClose)
};

}  // namespace Orvanta
