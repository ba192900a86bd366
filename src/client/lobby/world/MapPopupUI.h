#pragma once

#include "lobby/world/cards/MapThumbnailUI.h"
#include "lobby/world/cards/PublishMark.h"
#include "lobby/world/mine/MyMapActions.h"
#include "lobby/world/mine/MyMapButtonsUI.h"
#include "presentation/IBaseUI.h"
#include "tasks/Routine.h"

namespace Orvanta {

// A popup that shows a map and what the player can do with it.
class MapPopupUI : public IBaseUI, Listener<MyMapsEvent> {
public:
    virtual void ApplyData(const MapSlotData& map);

protected:
    void OnCreated() override;
    void OnEnabled() override { Listener<MyMapsEvent>::StartListening(); }
    void OnDisabled() override { Listener<MyMapsEvent>::StopListening(); }
    virtual void OnClickPlay();
    // Requests the map's current records, because entries from a list have outdated records or none. Calls
    // ShowRecords when the response has arrived.
    void RequestRecords();
    virtual void ShowRecords() = 0;

    MapSlotData _map;

    Button _btnPlay, _btnHost, _btnLeaderboard;

private:
    bool IsOverlay() const override { return true; }
    void OnEvent(const MyMapsEvent& change) override;
    Routine LoadRecords();

    Routine _recordsRequest;  // the request for the records of the current map
    Ref<MapThumbnailUI> _imgMapThumbnail;
    Ref<MyMapButtonsUI> _myMapButtons;
    Ref<PublishMark> _txtPublishStatus;
    Text _txtMapName, _txtCreatorTag;
    Button _btnClose;
    BIND(_imgMapThumbnail, _myMapButtons, _txtMapName, _txtCreatorTag, _txtPublishStatus, _btnPlay, _btnHost,
        _btnLeaderboard, _btnClose)
};

}  // namespace Orvanta
