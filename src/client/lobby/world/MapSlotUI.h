/*
 * Declares a slot that shows one map and the list that is made of such slots. The slot keeps a
 * copy of its map, because its buttons and account updates need the map after ApplyData has
 * returned.
 */
#pragma once

#include "account/UserData.h"
#include "events/EventBus.h"
#include "lobby/world/MapSlotData.h"
#include "lobby/world/MapThumbnailUI.h"
#include "presentation/lists/OVScrollListUIBase.h"

namespace Orvanta {

// A map of the list. Its large button tells more, the small one starts at once.
class MapSlotUI final : public View, Listener<UserDataSyncEvent> {
public:
    using Record = MapSlotData;
    void ApplyData(const MapSlotData& map);

private:
    void OnCreated() override;
    // The slot hears account updates only while it is enabled.
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    // An account update can change the player's favourites, so the mark is read again. The other
    // texts come from the map's entry and stay.
    void OnEvent(const UserDataSyncEvent& /*account*/) override { ShowFavorites(); }
    void ShowFavorites() const;

    MapSlotData _map;

    Button _btnSlot, _btnPlay, _btnFavorite;
    Text _txtMapName, _txtMapCreator, _txtDifficulty, _txtLikesCount, _txtFinishedCount, _txtPlayedCount;
    Image _imgModeIcon;
    Widget _layerMapStats;
    Ref<MapThumbnailUI> _imgThumbnail;
    BIND(_btnSlot, _btnPlay, _btnFavorite, _txtMapName, _txtMapCreator, _txtDifficulty, _txtLikesCount,
        _txtFinishedCount, _txtPlayedCount, _imgModeIcon, _layerMapStats, _imgThumbnail)
};

class MapSlotListUI final : public OVScrollListUI<MapSlotUI> {};

}  // namespace Orvanta
