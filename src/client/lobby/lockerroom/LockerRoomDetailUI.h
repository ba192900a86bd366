#pragma once

#include "lobby/lockerroom/LockerRoomFilterUI.h"
#include "lobby/runners/SkinPreview.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// Shows the model of a skin, beside a list of its runner's skins.
class LockerRoomDetailUI final : public IBaseUI, Listener<RunnerUIEvent> {
public:
    static void Open(int skinId);

private:
    void OnCreated() override;
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnClose() override { _detailModel->Clear(); }
    void OnEvent(const RunnerUIEvent& event) override;

    Button _detailClose;
    Ref<LockerRoomFilterUI> _detailFilter;
    Ref<SkinPreview> _detailModel;
    BIND(_detailClose, _detailFilter, _detailModel)
};

}  // namespace Orvanta
