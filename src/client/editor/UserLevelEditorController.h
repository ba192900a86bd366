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

// Something about the map or the tool has changed that screens show.
struct EditorChangedEvent {};
// What the player should know, in a line.
struct EditorNoticeEvent {
    std::string Text;
};

// The level editor: the map that is being built, the tool in the player's hand, and what is selected.
class UserLevelEditorController final : public Component {
public:
    static inline const PerGame<Ref<UserLevelEditorController>> Instance;

    Task<> LoadLevel();
    void Greet();  // when the player sees it
    // The map has this name from then on, also if that fails. Once it is there, the player reads which one was `changedElsewhere`.
    Task<> SaveLevel(std::string name, std::string changedElsewhere = "");
    void Leave();  // for the lobby; what isn't saved is gone
    bool IsRequireSave() const { return _map.IsRequireSave(); }

    EditedMap& Map() { return _map; }
    const EditedMap& Map() const { return _map; }
    bool IsEditing() const;
    void SetPlayMode(bool plays);  // a run through the map, and back
    // After a run the player sees where it has ended, or the start.
    bool IsBackAtStart() const { return _isBackAtStart; }
    void SetBackAtStart(bool isStart);

    // --- the tool
    UserLevelEditorMode EditorMode() const { return _editorMode; }
    const std::optional<Piece>& InHand() const { return _piece; }
    void TakeSelect();
    void TakeEraser();
    void Take(const Piece& piece);
    void DrawPath();             // of the selected platform
    void ChooseTrigger();        // of the selected fan
    DetailTool* Detail() const;  // while one does such things
    void ExitDetail();
    // A new object is like the last one of its kind that the player has seen to.
    InteractionSave SettingsFor(InteractionType type, const std::string& subType) const;

    // --- what a hand does with it
    void Hover(std::optional<Vector2Int> cell) { _tool->Hover(cell); }
    void TouchOn(Vector2Int cell) { _tool->TouchOn(cell); }
    void OnDrag(Vector2Int cell) { _tool->OnDrag(cell); }
    void TouchOff(Vector2Int cell);
    void Cancel() { _tool->Cancel(); }

    // --- what is selected
    const std::optional<Selection>& Selected() const { return _selected; }
    const PlacedObject* SelectedObject() const;
    std::optional<CellArea> SelectedArea() const;  // that of one thing, or of a group
    bool IsGroupSelected() const { return !_selected && _tool->Group(); }
    void Select(const Selection& what);  // and shows which one that is
    void Unselect();
    void EraseSelected();
    void RotateSelect();
    void PauseSelect();  // what rides a rail waits for somebody, or no longer does
    void DuplicateSelected();
    void ClearTrigger();  // the fan blows by itself again
    void ApplySettings(const InteractionSave& settings);

    // --- all of the map
    void Undo();
    void Redo();
    void SetGameMode(ModeType mode);
    void SetCameraMode(CameraMode mode);
    void ChangeTheme(int id);
    void ResetLevel();

    void Tell(EditResult result);
    static std::string TextOf(EditResult result);
    void Changed();

private:
    void OnCreated() override;
    void OnUpdate() override;
    void OnDestroyed() override;
    void LookAtStart();
    Task<std::string> TakeThumbnail();
    void SetTool(std::unique_ptr<EditorTool> tool, UserLevelEditorMode mode, std::optional<Piece> piece = {});
    void ShowMarks();
    void ShowRunners();
    void StepThroughTime(bool (EditedMap::*step)());
    void LookAhead();
    void KeepSelected();
    template <class Action>
    void ChangeSetup(const Action& action);

    EditedMap _map;
    std::unique_ptr<EditorTool> _tool;
    UserLevelEditorMode _editorMode = UserLevelEditorMode::Select;
    std::optional<Piece> _piece;
    std::map<std::pair<InteractionType, std::string>, InteractionSave> _lastSettings;
    std::optional<Selection> _selected;
    EditorDraft _draft;
    std::string _greeting, _changedElsewhere;
    bool _isDraft = false;  // what was opened had been left without saving
    bool _isBackAtStart = true;

    struct Outset {
        EditorTool::Aim Aim;
        int State;
        friend bool operator==(const Outset&, const Outset&) = default;
    };
    std::optional<Outset> _outset;  // of what is shown ahead
    EditPreview _ahead;

    Ref<EditorStage> _stage;
    Ref<EditorGhost> _ghost;
    Ref<EditorMarks> _marks;
    Ref<StartingRunners> _runners;
    Ref<EditorCamera> _camera;
    TEMPLATE_FIELDS(_stage, _ghost, _marks, _runners, _camera)
};

// For screens, which are only open while there is one.
inline UserLevelEditorController& Editor() {
    return **UserLevelEditorController::Instance;
}

}  // namespace Orvanta
