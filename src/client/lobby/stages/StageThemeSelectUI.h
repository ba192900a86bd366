#pragma once

#include "account/StageEntriesCache.h"
#include "events/EventBus.h"
#include "lobby/stages/StageThemeButtonUI.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// The themes of stages, with the number of super coins that the player has collected in each.
class StageThemeSelectUI final : public IBaseUI, Listener<StagesChangedEvent> {
    void OnCreated() override;
    void OnEnabled() override {
        StartListening();
        Refresh();
    }
    void OnEvent(const StagesChangedEvent& /*stage*/) override { Refresh(); }
    Task<> OnOpen() override;
    void Refresh() override;
    static Task<> GetStages();

    std::vector<Ref<StageThemeButtonUI>> _themeBtns;
    Widget _layerAllCollectAnnounce;  // congratulates the player on collecting all super coins
    Button _btnClose;
    BIND(_themeBtns, _layerAllCollectAnnounce, _btnClose)
};

}  // namespace Orvanta
