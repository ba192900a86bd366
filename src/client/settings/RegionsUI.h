#pragma once

#include "events/EventBus.h"
#include "presentation/IBaseUI.h"
#include "settings/RegionSlotUI.h"
#include "tasks/TaskSource.h"

namespace Orvanta {

// Asks the player for a region. The game asks before signing in, because each region has accounts of its own.
class RegionsUI final : public IBaseUI, Listener<RegionSelectEvent> {
public:
    static bool HasChoice();  // returns whether the player can choose between several regions
    // If no valid region is selected yet, lets the player choose one. If there is only one region, selects it
    // without asking.
    static Task<> Decide();
    // Makes Decide ask the player again, for example because the selected region can't be reached.
    static void ClearSelection();
    static Task<> Choose();  // asks the player; the task is done when a region is selected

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
