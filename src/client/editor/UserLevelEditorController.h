#pragma once

#include <map>
#include <memory>

#include "editor/EditorCamera.h"
#include "editor/EditorDraft.h"
#include "editor/EditorMarks.h"
#include "editor/Piece.h"
#include "editor/tools/EditorTool.h"
#include "level/editor/EditorGhost.h"
#include "level/editor/EditorStage.h"
#include "level/editor/StartingRunners.h"
#include "objects/Component.h"
#include "tasks/Task.h"

namespace Orvanta {

enum class UserLevelEditorMode { Select, Eraser, Tile, Interaction, Decoration, Path, Trigger };

class DetailTool;

// Posted when the map, the tool or the selection has changed, so that screens update what they show.
struct EditorChangedEvent {};
// Posted to show the player a short message.
struct EditorNoticeEvent {
    std::string Text;
};

// Controls the level editor. Owns the map that is being built, the current tool and the selection.
class UserLevelEditorController final : public Component {
public:
    static inline PerGameInstance<Ref<UserLevelEditorController>> Instance;

    Task<> LoadLevel();
    void ShowGreeting();  // shows the first message; call it when the loading screen has closed
    // Saves the map as `name`. The map has this name from now on, even if the save fails. If the map needs a
    // new name because another window or device has saved another version under the previous name, also pass
    // the previous name as `takenName`. A message then explains the new name to the player.
    Task<> SaveLevel(std::string name, std::string takenName = "");
    void Leave();  // opens the lobby, and discards unsaved changes
    bool IsRequireSave() const { return _map.IsRequireSave(); }

    EditedMap& Map() { return _map; }
    const EditedMap& Map() const { return _map; }
    bool IsEditing() const;
    void SetPlayMode(bool isPlaying);  // starts or ends a test play
    // Returns whether the camera shows the map's start after a test play. Otherwise, it shows the place where
    // the runner was at the end.
    bool ReturnsToStartAfterTestPlay() const { return _returnsToStartAfterTestPlay; }
    void SetReturnsToStartAfterTestPlay(bool returnsToStart);

    // --- the tool
    UserLevelEditorMode EditorMode() const { return _editorMode; }
    const std::optional<Piece>& ChosenPiece() const { return _chosenPiece; }
    void ChooseSelectTool();
    void ChooseEraser();
    void ChoosePiece(const Piece& piece);
    void EditPath();                        // edits the path of the selected platform
    void ChooseTrigger();                   // lets the player choose the trigger area of the selected fan
    DetailTool* CurrentDetailTool() const;  // null if the current tool isn't a DetailTool
    void ExitDetail();                      // ends the DetailTool, and selects the object that it has edited
    // Returns the settings for a new object: those of the last selected object of its kind, or the defaults.
    // Paths of platforms aren't copied.
    InteractionSave SettingsFor(InteractionType type, const std::string& subType) const;

    // --- input for the tool; see EditorTool
    void Hover(std::optional<Vector2Int> cell) { _tool->Hover(cell); }
    void TouchOn(Vector2Int cell) { _tool->TouchOn(cell); }
    void OnDrag(Vector2Int cell) { _tool->OnDrag(cell); }
    void TouchOff(Vector2Int cell);
    void Cancel() { _tool->Cancel(); }
    bool IsToolPressed() const { return _tool->IsPressed(); }

    // --- the selection
    const std::optional<Selection>& Selected() const { return _selected; }
    const PlacedObject* SelectedObject() const;
    std::optional<CellArea> SelectedArea() const;  // covered by the selected object, decoration or group
    bool IsGroupSelected() const { return !_selected && _tool->Group(); }
    void Select(const Selection& selection);  // also enlarges an object for a moment
    void Unselect();
    void EraseSelected();
    void RotateSelect();
    void PauseSelect();  // switches whether the object rides its rail at once, or waits for a runner's touch
    void DuplicateSelected();
    void ClearTrigger();  // lets the selected fan blow at intervals again
    void ApplySettings(const InteractionSave& settings);

    // --- the whole map
    void Undo();
    void Redo();
    void SetGameMode(ModeType mode);
    void SetCameraMode(CameraMode mode);
    void ChangeTheme(int id);
    void ResetLevel();

    void ShowError(EditResult result);
    static std::string ErrorText(EditResult result);
    void NotifyChanged();  // posts an EditorChangedEvent

private:
    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override;
    void BeginTestPlay();
    void EndTestPlay();
    void SetMapName(const std::string& name);
    void ShowSaved(const std::string& name);
    void LookAtStart();
    Task<std::string> CaptureThumbnail();
    void SetTool(std::unique_ptr<EditorTool> tool, UserLevelEditorMode mode, std::optional<Piece> piece = {});
    void ShowMarks();
    void ShowRunners();
    void UndoOrRedo(bool (EditedMap::*step)());
    void UpdatePreview();
    void UpdateSelection();
    template <class Action>
    void ChangeSetup(const Action& action);

    EditedMap _map;
    std::unique_ptr<EditorTool> _tool;
    UserLevelEditorMode _editorMode = UserLevelEditorMode::Select;
    std::optional<Piece> _chosenPiece;
    // The settings of the last selected object of each kind, by its type and subtype.
    std::map<std::pair<InteractionType, std::string>, InteractionSave> _lastSettings;
    std::optional<Selection> _selected;
    EditorDraft _draft;
    std::string _greeting;
    std::string _takenName;  // see SaveLevel; stored until a save succeeds
    bool _isDraft = false;   // the opened map has unsaved changes from an earlier session
    bool _returnsToStartAfterTestPlay = true;

    struct PreviewInput {
        EditorTool::Aim Aim;
        int MapState;
        friend bool operator==(const PreviewInput&, const PreviewInput&) = default;
    };
    // The input from which _preview was made: the aim, and the state of the map.
    std::optional<PreviewInput> _previewInput;
    EditPreview _preview;

    Ref<EditorStage> _stage;
    Ref<EditorGhost> _ghost;
    Ref<EditorMarks> _marks;
    Ref<StartingRunners> _runners;
    Ref<EditorCamera> _camera;
    TEMPLATE_FIELDS(_stage, _ghost, _marks, _runners, _camera)
};

inline bool IsEditorLoaded() {
    return UserLevelEditorController::Instance->Get() != nullptr;
}

// Only call this while the level editor's scene is loaded.
inline UserLevelEditorController& Editor() {
    return **UserLevelEditorController::Instance;
}

}  // namespace Orvanta
