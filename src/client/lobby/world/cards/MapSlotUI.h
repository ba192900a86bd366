#pragma once

#include "account/UserData.h"
#include "events/EventBus.h"
#include "lobby/world/cards/MapCardUI.h"
#include "lobby/world/cards/PublishMark.h"

namespace Orvanta {

// A map in the list of all players' maps. A click opens its description, and the small button starts a run.
class MapSlotUI final : public MapCardUI, Listener<UserDataSyncEvent> {
public:
    void ApplyData(const MapSlotData& map) override;

private:
    void OnCreated() override;
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const UserDataSyncEvent& /*account*/) override { ShowFavorites(); }
    void OnClickSlot() override;
    void ShowFavorites() const;

    Button _btnPlay, _btnFavorite;
    Text _txtLikesCount, _txtFinishedCount, _txtPlayedCount;
    Widget _layerMapStats;
    Ref<PublishMark> _txtPublishStatus;
    BIND(_btnPlay, _btnFavorite, _txtLikesCount, _txtFinishedCount, _txtPlayedCount, _layerMapStats,
        _txtPublishStatus)
};

}  // namespace Orvanta
