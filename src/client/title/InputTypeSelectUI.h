#pragma once

#include <map>

#include "ports/Controls.h"
#include "presentation/IBaseUI.h"
#include "tasks/TaskSource.h"

namespace Orvanta {

// Where a new player chooses what his thumbs get on a touch screen, while his first stage is made ready.
class InputTypeSelectUI final : public IBaseUI {
public:
    static Task<> Choose();  // over when he has

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    Task<> OnOpen() override;
    void OnClickConfirm();

    TaskSource<> _chosen;

    std::map<OVInputType, Toggle> _layout;
    Button _btnConfirm;
    BIND(_layout, _btnConfirm)
};

}  // namespace Orvanta
