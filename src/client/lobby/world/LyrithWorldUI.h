#pragma once

#include "lobby/puzzle/DailyPuzzleTabUI.h"
#include "lobby/world/MapsTabUI.h"
#include "lobby/world/mine/MyMapsTabUI.h"
#include "presentation/UIManager.h"

namespace Orvanta {

enum class LyrithWorldMenu { DailyPuzzle, Maps, MyMaps };

// Everything there is to run outside of the story: the puzzle of the day, and everybody's maps.
class LyrithWorldUI final : public IBaseUI {
public:
    // The map, if there is such a one, is shown at once.
    static void Open(LyrithWorldMenu menu, std::string docId = {});
    static void OpenMaps(const MapFilter& filter);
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
