/*
 * Plays a match frame by frame with scripted controls. The constructor loads the map, plugs this
 * object in as the control interface and runs frames until the local runner may move. Play then
 * keeps the step in _held, from which Move and IsWireHeld answer, while it runs the step's frames
 * of 1/60 s. The queries read the state that the last frame left behind.
 */
#include "SoloRun.h"

#include <unistd.h>

#include <algorithm>
#include <filesystem>

#include "core/Clock.h"
#include "core/Files.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "level/editor/EditedMapFile.h"
#include "level/format/MapFormat.h"
#include "level/objects/groups/GroupInteractionManager.h"
#include "level/storage/MapUtils.h"
#include "loop/Frame.h"
#include "match/GameManager.h"
#include "match/launch/PlayMatch.h"
#include "match/phases/GamePhase.h"
#include "match/players/PlayerManager.h"
#include "objects/GameObject.h"
#include "simulation/OV.h"
#include "simulation/input/InputController.h"
#include "simulation/movement/OVNetworkCharacterController.h"
#include "storage/DataFolder.h"

namespace Orvanta {

SoloRun::SoloRun(const std::string& map, bool isEdited) {
    DataManager::Load();
    Time().Drive({});
    _map = MapUtils::LoadLocalMapFile(MapUtils::MapLocalPath(OfficialCreatorId, map) + ".lm").Result();
    Controls.Plug(*this);
    NetworkRoomInfo room = RoomForMap(map);
    if (isEdited) room = SaveInEditor(room);
    _match = PlayMatch({.Room = room, .Hero = "Dozavi", .Seed = 1});
    const auto mayRun = [] { return OV::CurrentPhase() == GamePhase::Running && *OVHeroController::Local; };
    // At 60 frames a second, 3600 frames are the minute that the message speaks of.
    for (int frame = 0; !mayRun(); ++frame) {
        if (_match.Done()) _match.Result();  // throws the exception that ended the match
        if (frame > 3600)
            throw std::runtime_error(Format("the match on {0} hasn't started within a minute", map));
        RunFrame(1. / 60);
    }
    _runner = *OVHeroController::Local;
    _player = PlayerManager::Local();
}

SoloRun::~SoloRun() {
    // Only SaveInEditor sets a temporary data folder. Without this condition, the regular data
    // folder would be deleted.
    if (_edited) DeleteFolder(DataFolder());
}

// Saves the map as a player's own map, which the match then downloads from the map store.
NetworkRoomInfo SoloRun::SaveInEditor(NetworkRoomInfo room) {
    // The process ID keeps processes that run at the same time out of each other's folders.
    const std::string folder =
        std::filesystem::temp_directory_path() / Format("orvanta-edited-{0}", getpid());
    SetDataFolder(folder);
    MapStore.Plug(_edited.emplace(folder));
    const EditedMap edited = LoadLevelFromData(_map);
    // Replaces the loaded map too, so that Map() and HasEffect describe the version that the match
    // plays.
    _map = GetUserLevelDataSaved(edited, GetMapCenter(edited));
    room.MapCreatorId = "Editor";
    ReplaceFile(Format("{0}/uploads/Editor/{1}.lm", folder, std::string(room.MapName)), ToMapFile(_map));
    return room;
}

void SoloRun::Play(const Step& step) {
    if (IsAtGoal() || IsOut()) return;
    using enum GameplayInput::GameplayAction;
    const Ref<InputController> input = *InputController::Local;
    if (step.Jump) input->OnActionStarted(Jump);
    if (step.Parry) input->OnActionStarted(Slide);
    if (step.Item) input->OnActionStarted(UseItem);
    // The wire starts only if the previous step didn't hold it, so _held must not be overwritten
    // before this line.
    if (step.Wire && !_held.Wire) input->OnActionStarted(Wire);
    _held = step;
    for (int frame = 0; frame < step.Frames && !IsAtGoal() && !IsOut(); ++frame) {
        // Kept before the frame runs, because the runner may be gone after it; Position() then
        // returns this value.
        _lastPosition = _runner->Object().Position().xy();
        RunFrame(1. / 60);
    }
}

bool SoloRun::HasEffect(const Step& step) const {
    const auto isNear = [this](const auto& object) {
        return (Vector2{float(object.Grid.X), float(object.Grid.Y)} - Position()).Length() < 15;
    };
    if (IsOut() || IsAtGoal()) return false;
    // The first button found decides alone: a step with both item and wire is judged by the item,
    // even if no wire is near.
    if (step.Item) return _runner->CanUseItem();
    if (step.Wire)  // wires can also hold on to blocks that fall
        return std::ranges::any_of(_map.WireSaves, isNear) ||
               std::ranges::any_of(_map.TouchDropBlockSaves, isNear);
    if (step.Parry) return std::ranges::any_of(_map.ProjectileShooterSaves, isNear);
    return true;
}

bool SoloRun::IsAtGoal() const {
    return _player && _player->Score > 0;
}
// A missing runner or player counts as out too, so callers that check this first can use both
// references.
bool SoloRun::IsOut() const {
    return !_runner || !_player || _player->DeathTime != 0;
}
float SoloRun::Seconds() const {
    return IsAtGoal() ? float(_player->Score) : (*GameManager::Instance)->GetTimeAttackScore();
}
int SoloRun::Coins() const {
    return _player->SuperCoin;
}
Vector2 SoloRun::Position() const {
    return IsOut() ? _lastPosition : _runner->Object().Position().xy();
}
Vector2 SoloRun::Velocity() const {
    return _runner ? Vector3(_runner->Velocity()).xy() : Vector2{};
}
int SoloRun::PressedGroups() const {
    const GroupInteractionManager* groups = GroupInteractionManager::Instance->Get();
    if (!groups) return 0;
    // Builds a binary number with the colour as its highest bit, followed by switches 0 to 9.
    // Switches 0 and 9 alone give 512 + 1 = 513.
    int pressed = groups->IsPressed({Group::E::Colors, 0});
    for (int id = 0; id < 10; ++id) pressed = pressed * 2 + groups->IsPressed({Group::E::Switches, id});
    return pressed;
}

}  // namespace Orvanta
