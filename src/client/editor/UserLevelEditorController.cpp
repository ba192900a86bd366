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
    ChooseSelectTool();
    if (EditorInput* input = Object().Get<EditorInput>()) input->Connect(*this, *_camera);
}

void UserLevelEditorController::OnUpdate() {
    if (!IsEditing()) return;
    _draft.SaveWhenDue(_map);
    _stage->Update(_map);
    _camera->StayNear(_map);
    UpdatePreview();
    ShowMarks();
    ShowRunners();
}

// Saves a draft if the editor ends without the player's decision, for example when the window is closed.
// After Leave, the map counts as saved, so no draft is written.
void UserLevelEditorController::OnDestroyed() {
    _draft.SaveOrDelete(_map);
}

void UserLevelEditorController::NotifyChanged() {
    // The stored settings for new fans can refer to a trigger area that was removed. This reference is
    // cleared at once, because the next new area can get the same number.
    for (auto& [kind, settings] : _lastSettings)
        if (auto* fan = std::get_if<UserWindmillSave>(&settings)) DisconnectFanIfAreaIsGone(_map, *fan);
    Post(EditorChangedEvent{});
}

// ----------------------------------------------------------------------------------------- the map

void UserLevelEditorController::Leave() {
    _draft.Delete();
    _map.SaveRecord();  // marks the map as saved, so that OnDestroyed writes no draft
    GameManager::Restart(GameManager::ShutdownReason_ReturnToLobby);
}

Task<> UserLevelEditorController::LoadLevel() {
    const Task<EditorFiles::OpenedMap> opening = EditorFiles::OpenChosenMap();
    EditorFiles::OpenedMap opened = co_await opening;
    _map = std::move(opened.Map);
    _draft.SetFile(EditorFiles::DraftFile());
    _greeting = opened.Greeting;
    _isDraft = opened.IsDraft;
    LookAtStart();
    NotifyChanged();
}

void UserLevelEditorController::LookAtStart() {
    const std::optional<Vector2Int> start = _map.Setup().SpawnPoint;
    if (!start) return;
    constexpr Vector2 offset{6, 3};  // the start is then to the lower left of the screen's middle
    _camera->LookAt(Vector2{float(start->x), float(start->y)} + offset);
}

void UserLevelEditorController::ShowGreeting() {
    // Players with a gamepad get an explanation of the buttons instead of the greeting from LoadLevel. But if
    // the map is a draft, the greeting stays, because it reminds the player to save the map.
    if (PlayerInput().DeviceInUse == InputDeviceKind::Gamepad && !_isDraft) {
        const EditorActions actions;
        _greeting = Format(LocalizationManager::Get("editor_hello_gamepad"),
            actions.SwitchFocusArea.Label(InputDeviceKind::Gamepad),
            actions.Build.Label(InputDeviceKind::Gamepad));
    }
    if (!_greeting.empty()) Post(EditorNoticeEvent{_greeting});
}

// Returns a picture of the map without the preview and the marks, as a PNG.
Task<std::string> UserLevelEditorController::CaptureThumbnail() {
    constexpr Vector2Int size{455, 256};
    _ghost->Clear();  // it is shown again when the player points at another cell
    _marks->Object().SetActive(false);
    co_await NextFrame();  // this frame may have begun before the marks were hidden
    co_await NextFrame();
    const std::string picture = Window().StageAsPng(size);
    _marks->Object().SetActive(true);
    co_return picture;
}

// If the map had another name, it becomes a new map, and the old one stays as it was last saved. This is like
// "Save as" in other programs.
void UserLevelEditorController::SetMapName(const std::string& name) {
    const bool isCopy = EditorFiles::SetMapName(name);
    if (!isCopy) return;
    _map.MarkUnsaved();
    _draft.SetFile(EditorFiles::DraftFile());
}

Task<> UserLevelEditorController::SaveLevel(std::string name, std::string takenName) {
    Unselect();
    // If another version of the map has taken its name, ShowSaved later tells the player why this one has a
    // new name.
    if (!takenName.empty()) _takenName = std::move(takenName);
    SetMapName(name);
    _draft.SaveOrDelete(_map);  // in case the program ends during the save

    const int savedState = _map.State();  // later changes of the map don't count as saved
    const Task<std::string> capture = CaptureThumbnail();
    const std::string picture = co_await capture;
    const Task<> save = EditorFiles::Save(_map, picture);
    co_await save;
    _map.MarkSaved(savedState);
    // The save has deleted the draft, so later changes need a new one.
    _draft.SetFile(EditorFiles::DraftFile());

    Analytics::LogEvent("ov_user_level_save");
    ShowSaved(name);
    NotifyChanged();
}

// Tells the player that the map is saved, and explains its new name if it needed one.
void UserLevelEditorController::ShowSaved(const std::string& name) {
    if (_takenName.empty())
        Post(EditorNoticeEvent{LocalizationManager::Get("editor_saved")});
    else
        Post(EditorNoticeEvent{Format(LocalizationManager::Get("editor_saved_beside"), _takenName, name)});
    _takenName.clear();
}

// --------------------------------------------------------------------------------------- test play

bool UserLevelEditorController::IsEditing() const {
    return !TestPlay::IsRunning() && _stage && !_map.All<MapSetup>().empty();
}

void UserLevelEditorController::SetPlayMode(bool isPlaying) {
    ChooseSelectTool();
    _ghost->Clear();
    if (isPlaying)
        BeginTestPlay();
    else
        EndTestPlay();
    NotifyChanged();
}

void UserLevelEditorController::BeginTestPlay() {
    _draft.SaveOrDelete(_map);  // in case the program ends during the test play
    _stage->SetVisible(false);
    try {
        TestPlay::Begin(GetUserLevelDataSaved(_map));
    } catch (...) {
        EndTestPlay();  // shows the editor again
        throw;
    }
}

void UserLevelEditorController::EndTestPlay() {
    if (_returnsToStartAfterTestPlay)
        LookAtStart();
    else if (const OVHeroController* runner = OVHeroController::Local->Get())
        _camera->LookAt(runner->Object().Position().xy());
    TestPlay::End();
    _stage->SetVisible(true);
}

void UserLevelEditorController::SetReturnsToStartAfterTestPlay(bool returnsToStart) {
    _returnsToStartAfterTestPlay = returnsToStart;
    if (returnsToStart) LookAtStart();  // shows the player what the option means
}

// ------------------------------------------------------------------------------------------- tools

void UserLevelEditorController::SetTool(
    std::unique_ptr<EditorTool> tool, UserLevelEditorMode mode, std::optional<Piece> piece) {
    _tool = std::move(tool);
    _editorMode = mode;
    _chosenPiece = std::move(piece);
    _previewInput.reset();  // so that UpdatePreview asks the new tool for its preview
    Unselect();
}

void UserLevelEditorController::ChooseSelectTool() {
    SetTool(std::make_unique<SelectTool>(*this), UserLevelEditorMode::Select);
}
void UserLevelEditorController::ChooseEraser() {
    SetTool(std::make_unique<EraserTool>(*this), UserLevelEditorMode::Eraser);
}

void UserLevelEditorController::ChoosePiece(const Piece& piece) {
    using Mode = UserLevelEditorMode;
    if (piece.Kind == PieceKind::Ground)
        SetTool(std::make_unique<BlockTool>(*this, piece.TileType), Mode::Tile, piece);
    else if (piece.Kind == PieceKind::Decoration)
        SetTool(std::make_unique<DecorationTool>(*this, piece.DecorationID), Mode::Decoration, piece);
    else if (piece.InteractionType == InteractionType::Rail)
        SetTool(std::make_unique<RailTool>(*this), Mode::Interaction, piece);
    else
        SetTool(std::make_unique<ObjectTool>(*this, piece.InteractionType, piece.InteractionSubType),
            Mode::Interaction, piece);
}

// EditPath and ChooseTrigger are called by buttons. They do nothing if no object is selected, because the
// player may have erased the object with a key while pressing the button.
void UserLevelEditorController::EditPath() {
    if (!SelectedObject()) return;
    SetTool(std::make_unique<PathTool>(*this, _selected->Cell), UserLevelEditorMode::Path);
}
void UserLevelEditorController::ChooseTrigger() {
    if (!SelectedObject()) return;
    SetTool(std::make_unique<TriggerTool>(*this, _selected->Cell), UserLevelEditorMode::Trigger);
}

DetailTool* UserLevelEditorController::CurrentDetailTool() const {
    return dynamic_cast<DetailTool*>(_tool.get());
}

void UserLevelEditorController::ExitDetail() {
    const Vector2Int objectCell = CurrentDetailTool()->ObjectCell();
    ChooseSelectTool();
    Select({.Cell = objectCell});
}

InteractionSave UserLevelEditorController::SettingsFor(
    InteractionType type, const std::string& subType) const {
    const auto lastSettings = _lastSettings.find({type, subType});
    if (lastSettings == _lastSettings.end()) return GetDefaultSave(type, subType);
    InteractionSave settings = lastSettings->second;
    if (auto* platform = std::get_if<UserMovingPlatformSave>(&settings)) platform->PathInfos.clear();
    return settings;
}

void UserLevelEditorController::TouchOff(Vector2Int cell) {
    const int previousState = _map.State();
    _tool->TouchOff(cell);
    const bool hasChangedMap = _map.State() != previousState;
    const SoundId sound = _editorMode == UserLevelEditorMode::Eraser ? SoundName::Erase : SoundName::Build;
    if (hasChangedMap) Sounds->Play(sound, SameClipPlayType::StopAndPlay);
    NotifyChanged();
}

// Updates the preview of what the tool would do, if the tool's aim or the map has changed.
void UserLevelEditorController::UpdatePreview() {
    const PreviewInput currentInput{.Aim = _tool->CurrentAim(), .MapState = _map.State()};
    if (_previewInput == currentInput) return;
    _previewInput = currentInput;
    _preview = _tool->Preview();
    const bool addsNothing = _preview.Added.All<Terrain>().empty() &&
                             _preview.Added.All<PlacedObject>().empty() &&
                             _preview.Added.All<PlacedDecoration>().empty();
    constexpr Color allowedTint{1, 1, 1, 0.3f}, refusedTint{0.95f, 0.2f, 0.2f, 0.7f};
    if (addsNothing)
        _ghost->Clear();
    else
        _ghost->Show(_preview.Added, _preview.Result == EditResult::Done ? allowedTint : refusedTint);
}

void UserLevelEditorController::ShowMarks() {
    constexpr Color borderColor{1, 1, 1, 0.6f};
    constexpr float borderWidth = 0.3f;
    _marks->DrawFrame(GetMapArea(), borderColor, borderWidth);
    ShowAnnotations(_map, *_marks);
    ShowAnnotations(_preview.Added, *_marks);
    const std::optional<CellArea> selectedArea = SelectedArea();
    if (selectedArea && !IsGroupSelected())  // the tool frames a group itself
        _marks->DrawFrame(*selectedArea, EditorMarks::SelectedColor, EditorMarks::ThickLine);
    if (SelectedObject()) ShowEffectOnRunners(*SelectedObject(), *_marks);
    _tool->DrawMarks(*_marks, _preview);
}

// Displays runners at the map's start. While the player drags the start, the runners stand at the start of
// the preview instead.
void UserLevelEditorController::ShowRunners() {
    const std::optional<Vector2Int> previewStart = _preview.Added.Setup().SpawnPoint;
    const bool isStartDragged = previewStart && _preview.Added.Find<PlacedObject>(*previewStart);
    _runners->StandAtStart(isStartDragged ? _preview.Added : _map);
}

// --------------------------------------------------------------------------------------- selection

const PlacedObject* UserLevelEditorController::SelectedObject() const {
    return _selected && !_selected->IsDecoration ? _map.Find<PlacedObject>(_selected->Cell) : nullptr;
}

std::optional<CellArea> UserLevelEditorController::SelectedArea() const {
    if (IsGroupSelected()) return _tool->Group()->Frame;
    if (const PlacedObject* object = SelectedObject()) return GetAreaOf(*object);
    if (!_selected || !_selected->IsDecoration) return {};
    const PlacedDecoration* decoration = _map.Find<PlacedDecoration>(_selected->Cell);
    if (!decoration) return {};
    return GetAreaOf(_map, _selected->Cell, *decoration);
}

void UserLevelEditorController::Select(const Selection& selection) {
    _selected = selection;
    if (SelectedObject()) _stage->Pop(selection.Cell);
    UpdateSelection();
}

// Call this when the selection or its settings have changed. Stores the settings of the selected object for
// new objects of its kind. Clears the selection if the selected object or decoration no longer exists.
void UserLevelEditorController::UpdateSelection() {
    if (const PlacedObject* object = SelectedObject())
        _lastSettings[{object->Type(), Piece::Of(*object).InteractionSubType}] = object->Save;
    if (!SelectedArea()) _selected.reset();
    NotifyChanged();
}

void UserLevelEditorController::Unselect() {
    _selected.reset();
    NotifyChanged();
}

// Erases the selected decoration or object. The object can also be a rail.
static void Erase(EditedMap& map, const Selection& selection) {
    const EditedMap::UndoStep undoStep(map);
    if (selection.IsDecoration)
        map.Remove<PlacedDecoration>(selection.Cell);
    else
        ClearInteractionInfoOnCell(map, selection.Cell, RemoveRail);
}

void UserLevelEditorController::EraseSelected() {
    // While the player edits a detail, such as the path of a platform, erases only the selected part of it.
    if (DetailTool* detailTool = CurrentDetailTool()) return detailTool->Erase();
    if (IsGroupSelected()) {
        EraseGroup(_map, *_tool->Group());
        return ChooseSelectTool();  // unselects the group, because a new tool has none
    }
    if (!_selected || !SelectedArea()) return;  // the selected object may not exist any more
    Erase(_map, *_selected);
    Unselect();
}

void UserLevelEditorController::RotateSelect() {
    if (SelectedObject())
        ShowError(RotateInteraction(_map, _selected->Cell));
    else if (_selected)
        RotateDecoration(_map, _selected->Cell);
    UpdateSelection();
}

void UserLevelEditorController::PauseSelect() {
    if (SelectedObject()) ChangeRailStartOnTouch(_map, _selected->Cell);
    NotifyChanged();
}

// Copies the selected group to its right. If a checkpoint is selected, adds another one to its right, which
// runners must pass next. Does nothing for other selections.
void UserLevelEditorController::DuplicateSelected() {
    const PlacedObject* object = SelectedObject();
    if (object && object->Type() == InteractionType::CheckPoint) DuplicateCheckPoint(_map, _selected->Cell);
    if (IsGroupSelected()) {
        const PlacedGroup& group = *_tool->Group();
        const Vector2Int offset{group.Frame.Size.x, 0};
        ShowError(CopyGroup(_map, group, offset));
    }
    NotifyChanged();
}

void UserLevelEditorController::ClearTrigger() {
    if (!SelectedObject()) return;
    Orvanta::ClearTrigger(_map, _selected->Cell);
    UpdateSelection();
}

void UserLevelEditorController::ApplySettings(const InteractionSave& settings) {
    if (!SelectedObject()) return;
    ShowError(ApplyInteractionSettings(_map, _selected->Cell, settings));
    UpdateSelection();
}

// ----------------------------------------------------------------------------------- the whole map

void UserLevelEditorController::Undo() {
    UndoOrRedo(&EditedMap::Undo);
}
void UserLevelEditorController::Redo() {
    UndoOrRedo(&EditedMap::Redo);
}

void UserLevelEditorController::UndoOrRedo(bool (EditedMap::*step)()) {
    _tool->Cancel();
    (_map.*step)();
    Unselect();
    if (_tool->Group()) ChooseSelectTool();  // clears the group, whose cells may have other content now
    if (CurrentDetailTool() && CurrentDetailTool()->IsLost()) ChooseSelectTool();
}

// Lets `action` change the settings of the whole map.
template <class Action>
void UserLevelEditorController::ChangeSetup(const Action& action) {
    {
        const EditedMap::UndoStep undoStep(_map);  // must end before NotifyChanged
        MapSetup setup = _map.Setup();
        action(setup);
        _map.SetSetup(setup);
    }
    NotifyChanged();
}

void UserLevelEditorController::SetCameraMode(CameraMode mode) {
    ChangeSetup([mode](MapSetup& setup) { setup.CameraMode = mode; });
}
void UserLevelEditorController::ChangeTheme(int id) {
    ChangeSetup([id](MapSetup& setup) { setup.ThemeID = id; });
}

void UserLevelEditorController::SetGameMode(ModeType mode) {
    Orvanta::SetGameMode(_map, mode);
    ChooseSelectTool();  // the new mode may not have the chosen piece
}

void UserLevelEditorController::ResetLevel() {
    Orvanta::ResetLevel(_map);
    ChooseSelectTool();
}

// ---------------------------------------------------------------------------------------- messages

std::string UserLevelEditorController::ErrorText(EditResult result) {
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

void UserLevelEditorController::ShowError(EditResult result) {
    if (result != EditResult::Done) Post(EditorNoticeEvent{ErrorText(result)});
}

}  // namespace Orvanta
