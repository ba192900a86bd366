#include "editor/UserLevelEditorController.h"

#include "app/GameWindow.h"
#include "controls/InputSystem.h"
#include "core/Clock.h"
#include "core/Files.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "editor/EditorActions.h"
#include "editor/EditorInput.h"
#include "editor/MapAnnotations.h"
#include "editor/tools/PathTool.h"
#include "editor/tools/Tools.h"
#include "editor/tools/TriggerTool.h"
#include "events/EventBus.h"
#include "hosted/Analytics.h"
#include "interfaces/Sounds.h"
#include "level/editor/DecorationPlacement.h"
#include "level/editor/EditedMapFile.h"
#include "level/editor/NewMap.h"
#include "level/editor/ObjectPlacement.h"
#include "level/editor/ObjectSettings.h"
#include "level/editor/TestPlay.h"
#include "level/editor/Triggers.h"
#include "match/GameManager.h"
#include "objects/GameObject.h"
#include "online/EditorFiles.h"
#include "simulation/hero/OVHeroController.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(UserLevelEditorController)

void UserLevelEditorController::OnCreated() {
    *Instance = this;
    TakeSelect();
    if (EditorInput* hand = Object().Get<EditorInput>()) hand->Serve(*this, *_camera);
}

void UserLevelEditorController::OnUpdate() {
    if (!IsEditing()) return;
    _draft.Follow(_map);
    _stage->ShowChanges(_map);
    _camera->StayNear(_map);
    LookAhead();
    ShowMarks();
    ShowRunners();
}

// Saves a draft if the editor ends without the player leaving it, for example when the window is closed.
// After Leave, the map counts as saved, so no draft is written.
void UserLevelEditorController::OnDestroyed() {
    _draft.Keep(_map);
}

void UserLevelEditorController::Changed() {
    // A new trigger area can get the number of a removed one. So the settings for new fans must forget a
    // removed area immediately.
    for (auto& [kind, settings] : _lastSettings)
        if (auto* fan = std::get_if<UserWindmillSave>(&settings)) ClearTriggerIfLost(_map, *fan);
    Post(EditorChangedEvent{});
}

// ----------------------------------------------------------------------------------------- the map

void UserLevelEditorController::Leave() {
    _draft.Forget();
    _map.SaveRecord();
    GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby);
}

Task<> UserLevelEditorController::LoadLevel() {
    const Task<EditorFiles::Opened> opening = EditorFiles::Open();
    EditorFiles::Opened opened = co_await opening;
    _map = std::move(opened.Map);
    _draft.Begin();
    _greeting = opened.Greeting;
    _isDraft = opened.IsDraft;
    LookAtStart();
    Changed();
}

void UserLevelEditorController::LookAtStart() {
    if (const std::optional<Vector2Int> start = _map.Setup().SpawnPoint)
        _camera->LookAt({float(start->x) + 6, float(start->y) + 3});
}

void UserLevelEditorController::Greet() {
    if (PlayerInput().DeviceInUse == InputDeviceKind::Gamepad && !_isDraft) {
        const EditorActions actions;
        _greeting = Format(LocalizationManager::Get("editor_hello_gamepad"),
            actions.Buttons.Label(InputDeviceKind::Gamepad), actions.Build.Label(InputDeviceKind::Gamepad));
    }
    if (!_greeting.empty()) Post(EditorNoticeEvent{_greeting});
}

Task<std::string> UserLevelEditorController::TakeThumbnail() {
    constexpr Vector2Int size{455, 256};
    _ghost->Clear();
    _marks->Object().SetActive(false);
    for (int frame = 0; frame < 2; ++frame) {  // the first frame may have begun before the marks were hidden
        const Task<> unmarked = NextFrame();
        co_await unmarked;
    }
    const std::string picture = Window().PictureOfStage(size);
    _marks->Object().SetActive(true);
    co_return picture;
}

Task<> UserLevelEditorController::SaveLevel(std::string name, std::string changedElsewhere) {
    Unselect();
    if (!changedElsewhere.empty()) _changedElsewhere = std::move(changedElsewhere);
    if (EditorFiles::Rename(name)) {
        _map.MarkUnsaved();
        _draft.Begin();
    }
    const int state = _map.State();
    _draft.Keep(_map);  // in case the program ends during the save
    const Task<std::string> photo = TakeThumbnail();
    const std::string picture = co_await photo;
    const Task<> saved = EditorFiles::Save(_map, picture);
    co_await saved;
    _map.SaveRecord(state);
    _draft.Begin();
    Analytics::LogEvent("ov_user_level_save");
    const std::string other = std::exchange(_changedElsewhere, {});
    const std::string beside = Format(LocalizationManager::Get("editor_saved_beside"), other, name);
    Post(EditorNoticeEvent{other.empty() ? LocalizationManager::Get("editor_saved") : beside});
    Changed();
}

// --------------------------------------------------------------------------------------- test play

bool UserLevelEditorController::IsEditing() const {
    return !TestPlay::IsRunning() && _stage && !_map.All<MapSetup>().empty();
}

void UserLevelEditorController::SetPlayMode(bool plays) {
    TakeSelect();
    _ghost->Clear();
    if (plays) {
        _draft.Keep(_map);  // in case the program ends during the test play
        _stage->SetVisible(false);
        TestPlay::Begin(GetUserLevelDataSaved(_map));
    } else {
        if (_isBackAtStart)
            LookAtStart();
        else if (const OVHeroController* runner = OVHeroController::Local->Get())
            _camera->LookAt(runner->Object().Position().xy());
        TestPlay::End();
        _stage->SetVisible(true);
    }
    Changed();
}

void UserLevelEditorController::SetBackAtStart(bool isStart) {
    _isBackAtStart = isStart;
    if (isStart) LookAtStart();  // shows the player what the option means
}

// ------------------------------------------------------------------------------------------- tools

void UserLevelEditorController::SetTool(
    std::unique_ptr<EditorTool> tool, UserLevelEditorMode mode, std::optional<Piece> piece) {
    _tool = std::move(tool);
    _editorMode = mode;
    _piece = std::move(piece);
    _outset.reset();
    Unselect();
}

void UserLevelEditorController::TakeSelect() {
    SetTool(std::make_unique<SelectTool>(*this), UserLevelEditorMode::Select);
}
void UserLevelEditorController::TakeEraser() {
    SetTool(std::make_unique<EraserTool>(*this), UserLevelEditorMode::Eraser);
}

void UserLevelEditorController::Take(const Piece& piece) {
    using enum UserLevelEditorMode;
    if (piece.Kind == Piece::E::Ground)
        SetTool(std::make_unique<BlockTool>(*this, piece.TileType), Tile, piece);
    else if (piece.Kind == Piece::E::Decoration)
        SetTool(std::make_unique<DecorationTool>(*this, piece.DecorationID), Decoration, piece);
    else if (piece.InteractionType == InteractionType::Rail)
        SetTool(std::make_unique<RailTool>(*this), Interaction, piece);
    else
        SetTool(std::make_unique<ObjectTool>(*this, piece.InteractionType, piece.InteractionSubType),
            Interaction, piece);
}

// There is no selected object if a key has erased it while its button was being pressed.
void UserLevelEditorController::DrawPath() {
    if (!SelectedObject()) return;
    SetTool(std::make_unique<PathTool>(*this, _selected->Cell), UserLevelEditorMode::Path);
}
void UserLevelEditorController::ChooseTrigger() {
    if (!SelectedObject()) return;
    SetTool(std::make_unique<TriggerTool>(*this, _selected->Cell), UserLevelEditorMode::Trigger);
}

DetailTool* UserLevelEditorController::Detail() const {
    return dynamic_cast<DetailTool*>(_tool.get());
}

void UserLevelEditorController::ExitDetail() {
    const Vector2Int object = Detail()->Target();
    TakeSelect();
    Select({object});
}

InteractionSave UserLevelEditorController::SettingsFor(
    InteractionType type, const std::string& subType) const {
    const auto last = _lastSettings.find({type, subType});
    if (last == _lastSettings.end()) return GetDefaultSave(type, subType);
    InteractionSave settings = last->second;
    if (auto* platform = std::get_if<UserMovingPlatformSave>(&settings)) platform->PathInfos.clear();
    return settings;
}

void UserLevelEditorController::TouchOff(Vector2Int cell) {
    const int before = _map.State();
    _tool->TouchOff(cell);
    if (_map.State() != before)
        Sounds->Play(_editorMode == UserLevelEditorMode::Eraser ? SoundName::Erase : SoundName::Build,
            SameClipPlayType::StopAndPlay);
    Changed();
}

// Updates the preview of what the tool would do, if the tool's aim or the map has changed.
void UserLevelEditorController::LookAhead() {
    const std::optional<Outset> before = std::exchange(_outset, Outset{_tool->NowAim(), _map.State()});
    if (_outset == before) return;
    _ahead = _tool->LookAhead();
    const bool isNothing = _ahead.Added.All<Terrain>().empty() && _ahead.Added.All<PlacedObject>().empty() &&
                           _ahead.Added.All<PlacedDecoration>().empty();
    constexpr Color fits{1, 1, 1, 0.3f}, doesnt{0.95f, 0.2f, 0.2f, 0.7f};
    if (isNothing)
        _ghost->Clear();
    else
        _ghost->Show(_ahead.Added, _ahead.Result == EditResult::Done ? fits : doesnt);
}

void UserLevelEditorController::ShowMarks() {
    _marks->Frame(GetMapArea(), {1, 1, 1, 0.6f}, 0.3f);
    ShowAnnotations(_map, *_marks);
    ShowAnnotations(_ahead.Added, *_marks);
    if (_selected)
        if (const std::optional<CellArea> area = SelectedArea())
            _marks->Frame(*area, EditorMarks::Selected, 0.18f);
    if (SelectedObject()) ShowReach(*SelectedObject(), *_marks);
    _tool->ShowHelp(*_marks, _ahead);
}

// Shows the runners at the start, also while the player drags it.
void UserLevelEditorController::ShowRunners() {
    const std::optional<Vector2Int> start = _ahead.Added.Setup().SpawnPoint;
    const bool isMoved = start && _ahead.Added.Find<PlacedObject>(*start);
    _runners->StandAtStart(isMoved ? _ahead.Added : _map);
}

// --------------------------------------------------------------------------------------- selection

const PlacedObject* UserLevelEditorController::SelectedObject() const {
    return _selected && !_selected->IsDecoration ? _map.Find<PlacedObject>(_selected->Cell) : nullptr;
}

std::optional<CellArea> UserLevelEditorController::SelectedArea() const {
    if (!_selected) return _tool->Group() ? std::optional(_tool->Group()->Frame) : std::nullopt;
    if (const PlacedObject* object = SelectedObject()) return GetAreaOf(*object);
    const PlacedDecoration* decoration = _map.Find<PlacedDecoration>(_selected->Cell);
    if (!_selected->IsDecoration || !decoration) return {};
    return GetAreaOf(_map, _selected->Cell, *decoration);
}

void UserLevelEditorController::Select(const Selection& what) {
    _selected = what;
    if (SelectedObject()) _stage->Pop(what.Cell);
    KeepSelected();
}

// Remembers the settings of the selected object for new ones. Clears the selection if it no longer exists.
void UserLevelEditorController::KeepSelected() {
    if (const PlacedObject* object = SelectedObject())
        _lastSettings[{object->Type(), Piece::Of(*object).InteractionSubType}] = object->Save;
    else if (!SelectedArea())
        _selected.reset();
    Changed();
}

void UserLevelEditorController::Unselect() {
    _selected.reset();
    Changed();
}

void UserLevelEditorController::EraseSelected() {
    if (DetailTool* detail = Detail()) return detail->Erase();
    const std::optional<Selection> what = _selected;
    if (!SelectedArea()) return;
    if (!what) {
        EraseGroup(_map, *_tool->Group());
        return TakeSelect();  // creates a tool without a group
    }
    {
        const EditedMap::Edit edit(_map);
        if (what->IsDecoration)
            _map.Set<PlacedDecoration>(what->Cell, {});
        else
            ClearInteractionInfoOnCell(_map, what->Cell, RemoveRail);
    }
    Unselect();
}

void UserLevelEditorController::RotateSelect() {
    if (SelectedObject())
        Tell(RotateInteraction(_map, _selected->Cell));
    else if (_selected)
        RotateDecoration(_map, _selected->Cell);
    KeepSelected();
}

void UserLevelEditorController::PauseSelect() {
    if (SelectedObject()) ChangeRailStartOnTouch(_map, _selected->Cell);
    Changed();
}

// Copies the selected group to its right, or adds a checkpoint after the selected one.
void UserLevelEditorController::DuplicateSelected() {
    if (const PlacedObject* object = SelectedObject()) {
        if (object->Type() == InteractionType::CheckPoint) DuplicateCheckPoint(_map, _selected->Cell);
    } else if (const PlacedGroup* group = _tool->Group(); group && !_selected) {
        Tell(CopyGroup(_map, *group, {group->Frame.Size.x, 0}));
    }
    Changed();
}

void UserLevelEditorController::ClearTrigger() {
    if (!SelectedObject()) return;
    Orvanta::ClearTrigger(_map, _selected->Cell);
    KeepSelected();
}

void UserLevelEditorController::ApplySettings(const InteractionSave& settings) {
    if (!SelectedObject()) return;
    Tell(ApplyInteractionSettings(_map, _selected->Cell, settings));
    KeepSelected();
}

// ----------------------------------------------------------------------------------- the whole map

void UserLevelEditorController::Undo() {
    StepThroughTime(&EditedMap::Undo);
}
void UserLevelEditorController::Redo() {
    StepThroughTime(&EditedMap::Redo);
}

void UserLevelEditorController::StepThroughTime(bool (EditedMap::*step)()) {
    _tool->Cancel();
    (_map.*step)();
    Unselect();
    if (_tool->Group()) TakeSelect();  // the group's cells may have other content now
    if (Detail() && Detail()->IsLost()) TakeSelect();
}

template <class Action>
void UserLevelEditorController::ChangeSetup(const Action& action) {
    {
        const EditedMap::Edit edit(_map);
        MapSetup setup = _map.Setup();
        action(setup);
        _map.SetSetup(setup);
    }
    Changed();
}

void UserLevelEditorController::SetCameraMode(CameraMode mode) {
    ChangeSetup([mode](MapSetup& setup) { setup.CameraMode = mode; });
}
void UserLevelEditorController::ChangeTheme(int id) {
    ChangeSetup([id](MapSetup& setup) { setup.ThemeID = id; });
}

void UserLevelEditorController::SetGameMode(ModeType mode) {
    Orvanta::SetGameMode(_map, mode);
    TakeSelect();  // the new mode may not have the chosen piece
}

void UserLevelEditorController::ResetLevel() {
    Orvanta::ResetLevel(_map);
    TakeSelect();
}

// ---------------------------------------------------------------------------------------- messages

std::string UserLevelEditorController::TextOf(EditResult result) {
    switch (result) {
        case EditResult::Done:
            return {};
        case EditResult::OutsideMap:
            return LocalizationManager::Get("editor_outside_map");
        case EditResult::TooManyBlocks:
            return LocalizationManager::Get("editor_too_many_blocks");
        case EditResult::TooManyInteractions:
            return LocalizationManager::Get("editor_too_many_objects");
        case EditResult::TooManyNpcs:
            return LocalizationManager::Get("editor_too_many_creatures");
        case EditResult::TooManyDecorations:
            return LocalizationManager::Get("editor_too_many_decorations");
        case EditResult::Taken:
            return LocalizationManager::Get("editor_taken");
    }
    return {};
}

void UserLevelEditorController::Tell(EditResult result) {
    if (result != EditResult::Done) Post(EditorNoticeEvent{TextOf(result)});
}

}  // namespace Orvanta
