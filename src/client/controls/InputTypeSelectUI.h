#pragma once

#include <map>

#include "ports/Controls.h"
#include "presentation/IBaseUI.h"
#include "tasks/TaskSource.h"

namespace Orvanta {

// All that one presses in a run, which a new player sees while his first stage is made ready. Who touches the screen, then or
// later, chooses here what his thumbs get.
class InputTypeSelectUI final : public IBaseUI {
public:
    static Task<> Choose();  // over when he has

private:
    bool IsOverlay() const override { return true; }
    bool IsNeeded() const override;
    void OnCreated() override;
    Task<> OnOpen() override;
    void OnUpdate() override;
    void OnClose() override;
    void OnClickConfirm();
    void ShowHands();

    TaskSource<> _chosen;

    Widget _layerTouch, _layerKeys;
    std::map<OVInputType, Toggle> _layout;
    Button _btnConfirm;
    BIND(_layerTouch, _layerKeys, _layout, _btnConfirm)
};

}  // namespace Orvanta
