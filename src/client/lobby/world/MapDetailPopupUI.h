#pragma once

#include "account/UserData.h"
#include "lobby/records/RecordIndicatorUI.h"
#include "lobby/world/MapPopupUI.h"

namespace Orvanta {

// A map with its description, records and all actions.
class MapDetailPopupUI final : public MapPopupUI, Listener<UserDataSyncEvent> {
public:
    static void Open(const MapSlotData& map);
    void ApplyData(const MapSlotData& map) override;

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnEvent(const UserDataSyncEvent& /*account*/) override { ShowFavorites(); }

    void ShowMode() const;
    void ShowPublishedDate() const;
    void ShowCounts() const;
    void ShowRecords() override;
    void ShowFavorites() const;
    void UpdateButtons() const;
    bool IsTimeAttack() const { return _map.MapMode() == ModeType::TimeAttack; }
    // Returns whether the backend stores records for the map.
    bool CanHaveRecords() const { return IsTimeAttack() && _map.Entry.has_publishdata(); }

    Text _txtPublishedDate, _txtMapMode, _txtMapModeDesc;
    Text _txtLikesCount, _txtChallengesCount, _txtFinishesCount;
    Ref<RecordIndicatorUI> _bestRecordIndicator, _myRecordIndicator;
    Text _txtClearRate;
    Image _imgMapModeIcon;
    Widget _layerRecordPannel;
    // Buttons for properties of the map, such as its difficulty. Each opens the list of maps with that
    // property.
    std::vector<Button> _btnTags;
    Button _btnFavorites, _btnSingleWithBot;
    Button _btnPlayOnGameServer;  // starts a time attack on a game server, which measures the time
    BIND(_txtPublishedDate, _txtMapMode, _txtMapModeDesc, _txtLikesCount, _txtChallengesCount,
        _txtFinishesCount, _bestRecordIndicator, _myRecordIndicator, _txtClearRate, _imgMapModeIcon,
        _layerRecordPannel, _btnTags, _btnFavorites, _btnPlayOnGameServer, _btnSingleWithBot)
};

}  // namespace Orvanta
