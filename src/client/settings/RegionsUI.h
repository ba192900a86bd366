#pragma once

#include "events/EventBus.h"
#include "presentation/IBaseUI.h"
#include "settings/RegionSlotUI.h"
#include "tasks/TaskSource.h"

namespace Orvanta {

// Where the player plays. Each region has accounts of its own, so this is asked before signing in.
class RegionsUI final : public IBaseUI, Listener<RegionSelectEvent> {
public:
    static bool HasChoice();
    // Asks if there are several and none has been chosen yet.
    static Task<> Decide();
    // Lets `Decide` ask once more: the chosen one may be away for long.
    static void AskAgain();
    static Task<> Choose();

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    Task<> OnOpen() override;
    void OnEvent(const RegionSelectEvent& choice) override { Select(choice.RegionKey); }

    void Select(const std::string& region);
    void OnRegionSelect();

    std::string _selectedRegion;
    TaskSource<> _choice;

    Button _btnSelect;
    Ref<RegionListUI> _regionListUI;
    BIND(_btnSelect, _regionListUI)
};

}  // namespace Orvanta
