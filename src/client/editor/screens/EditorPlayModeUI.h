#pragma once

#include "events/EventBus.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The button that ends a test play.
class EditorPlayModeUI final : public IBaseUI {
public:
    static Task<> Open();  // fails if the map can't be played
    const Widget& WayBack() const { return _btnClose; }

private:
    void OnCreated() override;
    bool HandleBackKey() override;
    void Close();

    Button _btnClose;
    BIND(_btnClose)
};

}  // namespace Orvanta
