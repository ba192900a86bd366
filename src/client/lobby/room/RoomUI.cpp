/*
 * Connects the room screen's widgets to the 3D scene. OnCreated attaches the click handlers;
 * OnEnabled starts listening for account changes, refreshes everything and then shows the scene,
 * and OnDisabled stops listening and hides it. UpdateRoomUI reads the current room from
 * PlayersRoom and passes it to RoomController and the widgets. The scene can be missing, so each
 * use of it checks for null.
 */
#include "lobby/room/RoomUI.h"

#include <cmath>

#include "core/Text.h"
#include "lobby/room/PlayersRoom.h"
#include "lobby/room/RoomPopUpSelectRunners.h"
#include "lobby/room/RoomPopUpSetOptions.h"
#include "lobby/room/RoomPopUpUpgrade.h"
#include "lobby/room/scene/RoomController.h"
#include "presentation/UIManager.h"

namespace Orvanta {

REGISTER_COMPONENT(RoomUI)

void RoomUI::OnCreated() {
    _btnBackButton.Clicked().Add([] { UIManager::Instance().CloseUI<RoomUI>(); });
    _btnRoomUpgrade.Clicked().Add([] { UIManager::Instance().OpenUI<RoomPopUpUpgrade>(); });
    _btnSets.Clicked().Add([] { RoomPopUpSetOptions::Open(); });
    // This toggle opens and closes the panel on the right. The camera moves aside while the panel is open.
    _toggleActivePanel.Changed().Add([](bool isOpen) {
        if (RoomController* room = RoomController::Instance()) room->SetPanelOpen(isOpen);
    });
    for (const Ref<RoomActiveRunnerSlotUI>& slot : _runnerSlots)
        slot->Clicked().Add([] { UIManager::Instance().OpenUI<RoomPopUpSelectRunners>(); });
}

// Called when this screen opens, and when another screen that covered it is closed.
void RoomUI::OnEnabled() {
    StartListening();
    // Must come before the camera is switched on: an active camera reads the current room in each
    // frame, and that room is null until the first level is set.
    UpdateRoomUI();
    if (RoomController* room = RoomController::Instance()) {
        room->SetRoomVisibility(true);
        room->SetCameraVisibility(true);
    }
}

void RoomUI::OnDisabled() {
    StopListening();
    if (RoomController* room = RoomController::Instance()) {
        room->SetRoomVisibility(false);
        room->SetCameraVisibility(false);
    }
}

void RoomUI::UpdateRoomUI() {
    const MyRoom& room = PlayersRoom::Current();
    if (RoomController* scene = RoomController::Instance()) {
        // The level goes first, because a runner that becomes active picks a point in the current
        // room.
        scene->SetRoomLevel(room.Level);
        scene->SetHeroIDs(room.HeroIds);
    }
    // Rounds up, so 12.1 appears as "+ 13".
    _textTotalPerformance.Set(Format("+ {0}", int(std::ceil(room.Performance))));
    for (size_t place = 0; place < _runnerSlots.size(); ++place) {
        // Places count from 0: with 3 unlocked, places 0 to 2 are open and 3 and 4 are locked.
        const bool isUnlocked = int(place) < PlayersRoom::CountUnlockedPlaces();
        _runnerSlots[place]->Show(room.HeroAt(place), isUnlocked);
    }
    _objEmpty.SetActive(PlayersRoom::Residents().empty());
    ShowActiveRunnerSets();
}

// Lists the sets of runners that bring a bonus now.
void RoomUI::ShowActiveRunnerSets() {
    std::vector<RoomSetOptionSlotData> activeSets;
    for (const auto& [id, set] : DataManager::RoomSetOptionData) {
        const RoomSetOptionSlotData slot(set, PlayersRoom::Residents());
        if (slot.MemberCount >= RoomPerformance::MinMembers) activeSets.push_back(slot);
    }
    _activeSetOptionList->SetData(std::move(activeSets));
}

}  // namespace Orvanta
