#pragma once

#include "account/UserData.h"
#include "events/EventBus.h"
#include "lobby/world/MapSlotData.h"
#include "lobby/world/MapThumbnailUI.h"
#include "lobby/world/RecordIndicatorUI.h"
#include "lobby/world/mine/MyMapButtonsUI.h"
#include "presentation/IBaseUI.h"

namespace Orvanta {

// A map, and all that one can do with it.
class MapDetailPopupUI final : public IBaseUI, Listener<UserDataSyncEvent> {
public:
    static void Open(const MapSlotData& map);
    void ApplyData(const MapSlotData& map);

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const UserDataSyncEvent& /*account*/) override { ShowFavorites(); }

    void ShowPublishStatus() const;
    void ShowRecords() const;
    void ShowFavorites() const;
    void ContentOff() const;

    MapSlotData _map;

    Ref<MapThumbnailUI> _imgMapThumbnail;
    Ref<MyMapButtonsUI> _myMapButtons;
    Text _txtMapName, _txtCreatorTag, _txtPublishStatus, _txtPublishedDate;
    Text _txtMapMode, _txtMapModeDesc;
    Text _txtLikesCount, _txtChallengesCount, _txtFinishesCount;
    Ref<RecordIndicatorUI> _bestRecordIndicator, _myRecordIndicator;
    Text _txtClearRate;
    Image _imgMapModeIcon;
    Widget _layerRecordPannel;
    std::vector<Button> _btnTags;  // each leads to the maps that have it too
    Button _btnLeaderboard, _btnFavorites, _btnHost, _btnPlay, _btnOfficial, _btnSingleWithBot, _btnClose;
    BIND(_imgMapThumbnail, _myMapButtons, _txtMapName, _txtCreatorTag, _txtPublishStatus, _txtPublishedDate,
        _txtMapMode, _txtMapModeDesc, _txtLikesCount, _txtChallengesCount, _txtFinishesCount,
        _bestRecordIndicator, _myRecordIndicator, _txtClearRate, _imgMapModeIcon, _layerRecordPannel,
        _btnTags, _btnLeaderboard, _btnFavorites, _btnHost, _btnPlay, _btnOfficial, _btnSingleWithBot,
        _btnClose)
};

}  // namespace Orvanta
