#pragma once

#include "lobby/puzzle/DailyPuzzleTabUI.h"
#include "lobby/world/MapsTabUI.h"
#include "lobby/world/mine/MyMapsTabUI.h"
#include "presentation/UIManager.h"

namespace Orvanta {

enum class LyrithWorldMenu { DailyPuzzle, Maps, MyMaps };

// The window with the daily puzzle, the maps of all players, and the player's own maps.
class LyrithWorldUI final : public IBaseUI {
public:
    // Opens the window at this tab. If the tab lists the map with the id `mapDocId`, the map's description
    // opens too.
    static void Open(LyrithWorldMenu menu, std::string mapDocId = {});
    static void OpenMaps(const MapFilter& filter);  // opens the tab with the maps of all players
    void SelectMenu(LyrithWorldMenu menu);

private:
    void OnCreated() override;
    Task<> OnOpen() override;
    void Refresh() override;
    bool ShowTopFrameUI() const override;
    LyrithWorldTab& Tab(LyrithWorldMenu menu) const;

    Button _btnBack;
    std::map<LyrithWorldMenu, Toggle> _toggleMaps;
    Ref<DailyPuzzleTabUI> _dailyPuzzleTab;
    Ref<MapsTabUI> _mapsTab;
    Ref<MyMapsTabUI> _myMapsTab;
    BIND(_btnBack, _toggleMaps, _dailyPuzzleTab, _mapsTab, _myMapsTab)
};

}  // namespace Orvanta
