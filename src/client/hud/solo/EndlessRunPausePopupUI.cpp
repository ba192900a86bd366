/*
 * Fills an overlay menu with the paused endless run's map and the lives and skips that are left,
 * and lets the player close it, skip the map or return to the lobby. Each time the menu is
 * enabled, it reads the room, the account and the latest run anew. Skipping needs a confirmation
 * and then runs as a single task, whose failure leads to the lobby. Phase changes reach the menu
 * through OnEvent while it is enabled.
 */
#include "account/UserDataManager.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/maps/MapTitle.h"
#include "hud/results/MapVoteUI.h"
#include "hud/results/ResultUI.h"
#include "interfaces/PopupOnError.h"
#include "lobby/endless/EndlessRun.h"
#include "lobby/records/RecordIndicatorUI.h"
#include "lobby/world/cards/MapSlotData.h"
#include "lobby/world/cards/MapThumbnailUI.h"
#include "match/GameManager.h"
#include "match/phases/GamePhaseChangedEvent.h"
#include "presentation/UIManager.h"
#include "presentation/popups/CommonDialogUI.h"
#include "race/PlayAlone.h"

namespace Orvanta {

// The menu that the back key opens in an endless run. Here, the player can also skip the map.
class EndlessRunPausePopupUI final : public PauseUI, Listener<GamePhaseChangedEvent> {
    bool IsNeeded() const override { return IsChallengeMatch(GameManager::Room().MatchType); }
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void OnEnabled() override;
    // Pairs with StartListening in OnEnabled.
    void OnDisabled() override { StopListening(); }
    void OnEvent(const GamePhaseChangedEvent& event) override;
    void ShowMapInfo(const MapSlotData& map);
    void OnClickReturnToLobby();
    // Static, because UIManager finds the menu by its type. This lets OnEvent and the close button
    // share it.
    static void OnClickClose() { UIManager::Instance().CloseUI<EndlessRunPausePopupUI>(); }
    void OnClickSkip();
    static Task<> Skip(MatchType match);

    Ref<MapThumbnailUI> _imgMapThumbnail;
    Ref<RecordIndicatorUI> _bestRecordIndicator;
    Ref<MapVoteUI> _mapVoteUI;
    Text _txtMapName, _txtCreator, _txtClearRate, _txtRemainLives, _txtRemainSkips;
    Button _btnClose, _btnSkip, _btnReturnToLobby;
    BIND(_imgMapThumbnail, _bestRecordIndicator, _mapVoteUI, _txtMapName, _txtCreator, _txtClearRate,
        _txtRemainLives, _txtRemainSkips, _btnClose, _btnSkip, _btnReturnToLobby)
};
REGISTER_COMPONENT(EndlessRunPausePopupUI)

void EndlessRunPausePopupUI::OnCreated() {
    _btnClose.Clicked().Add(&EndlessRunPausePopupUI::OnClickClose);
    _btnSkip.Clicked().Add(*this, &EndlessRunPausePopupUI::OnClickSkip);
    _btnReturnToLobby.Clicked().Add(*this, &EndlessRunPausePopupUI::OnClickReturnToLobby);
}

void EndlessRunPausePopupUI::OnEnabled() {
    StartListening();
    const NetworkRoomInfo room = GameManager::Room();
    const Challenge& challenge = UserDataManager::Instance().UserData.ChallengeOf(room.MatchType);
    _txtMapName.SetPlainText(MapTitle(room.MapCreatorId, room.MapName));
    _txtCreator.SetPlainText(std::string(room.MapCreatorTag));
    _txtRemainLives.Set(Format("{0}", challenge.LifeCount));
    _txtRemainSkips.Set(Format("{0}", challenge.SkipCount));
    // Both counts must be positive: 2 skips with 0 lives hide the button.
    const bool canSkip = challenge.SkipCount > 0 && challenge.LifeCount > 0;  // the next map needs a life
    _btnSkip.SetActive(canSkip);
    const MapSlotData currentMap{.Entry = MapOfLatestRun()};  // the latest run is the one that is paused
    ShowMapInfo(currentMap);
}

void EndlessRunPausePopupUI::ShowMapInfo(const MapSlotData& map) {
    _imgMapThumbnail->Show(map.Entry);
    _bestRecordIndicator->ShowRecord(map.BestRun());
    _txtClearRate.Set(Format("{0:P0}", map.ClearRate()));
}

// Closes the menu when the map is cleared, because it can't be skipped any more.
void EndlessRunPausePopupUI::OnEvent(const GamePhaseChangedEvent& event) {
    if (IsDecided(event.Phase)) OnClickClose();
}

void EndlessRunPausePopupUI::OnClickReturnToLobby() {
    _mapVoteUI->VoteCurrentMap();
    ResultUI::GoToLobby();
}

void EndlessRunPausePopupUI::OnClickSkip() {
    // The callback copies the reference to the vote widget instead of capturing `this`, so it
    // doesn't depend on the menu, which may be gone when the player answers. The match type is
    // read on confirmation, not when the dialog opens.
    CommonDialogUI::Open(LocalizationManager::Get("endless_sure_to_skip"), [votes = _mapVoteUI] {
        if (votes) votes->VoteCurrentMap();
        Utils::PopupOnErrorAsync(Skip(GameManager::Room().MatchType),
            LocalizationManager::Get("endless_failed_to_skip"), &ResultUI::GoToLobby);
    });
}

// The order matters: Play starts only after the skip has completed. If the skip throws, Play is
// never reached, and PopupOnErrorAsync in OnClickSkip handles the error.
Task<> EndlessRunPausePopupUI::Skip(MatchType match) {
    co_await EndlessRun::Skip(match);
    co_await EndlessRun::Play(match);
}

}  // namespace Orvanta
