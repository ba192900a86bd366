#pragma once

#include <memory>

#include "editor/EditorCamera.h"
#include "editor/EditorMarks.h"
#include "editor/tools/EditorTool.h"
#include "level/editor/EditedMap.h"
#include "level/editor/EditorStage.h"
#include "objects/Component.h"
#include "tasks/Task.h"

namespace Orvanta {

enum class UserLevelEditorMode { Select, Eraser, Tile, Interaction, Decoration };

// Something about the map or the tool has changed that screens show.
struct EditorChangedEvent {};
// What the player should know, in a line.
struct EditorNoticeEvent {
    std::string Text;
};

// The level editor: the map that is being built, the tool in the player's hand, and what he has selected.
class UserLevelEditorController final : public Component {
public:
    static inline const PerPeer<Ref<UserLevelEditorController>> Instance;

    Task<> LoadLevel();  // that of the preferences, or a new one
    Task<> SaveLevel();
    void Leave();  // for the lobby; what isn't saved is gone
    bool IsRequireSave() const { return _map.IsRequireSave(); }

    EditedMap& Map() { return _map; }
    bool IsEditing() const;
    void SetPlayMode(bool plays);  // a run through the map, and back

    // --- the tool
    UserLevelEditorMode EditorMode() const { return _editorMode; }
    void TakeSelect();
    void TakeEraser();
    void SetTileType(TileType type);
    void SetInteractionType(InteractionType type, const std::string& subType = {});
    void SetDecorationID(int id);

    // --- what a hand does with it, at a screen point
    void TouchOn(Vector2 at) { _tool->TouchOn(CellAt(at)); }
    void OnDrag(Vector2 at) { _tool->OnDrag(CellAt(at)); }
    void TouchOff(Vector2 at);
    void Hover(std::optional<Vector2> at);
    void Cancel() { _tool->Cancel(); }

    // --- what is selected
    struct Selection {
        Vector2Int Cell;
        bool IsDecoration = false;
        friend bool operator==(const Selection&, const Selection&) = default;
    };
    const std::optional<Selection>& Selected() const { return _selected; }
    const PlacedObject* SelectedObject() const;
    void Select(const Selection& what);
    void Unselect();
    void EraseSelected();
    void RotateSelect();
    void ApplySettings(const InteractionSave& settings);

    // --- all of the map
    void Undo();
    void Redo();
    void SetGameMode(ModeType mode);
    void ChangeTheme(int id);

    void Tell(EditResult result);
    static std::string TextOf(EditResult result);
    void Changed();

private:
    void OnCreated() override;
    void OnUpdate() override;
    static Vector2Int CellAt(Vector2 screenPoint);
    void KeepDraft();
    Task<std::string> TakeThumbnail();
    void InitializeLevel();
    void ShowMarks();

    EditedMap _map;
    std::unique_ptr<EditorTool> _tool;
    UserLevelEditorMode _editorMode = UserLevelEditorMode::Select;
    std::optional<Selection> _selected;
    std::optional<Vector2Int> _pointer;
    double _draftAt = 0;
    Ref<EditorStage> _stage;
    Ref<EditorMarks> _marks;
    Ref<EditorCamera> _camera;
    TEMPLATE_FIELDS(_stage, _marks, _camera)

    friend class EditorTool;
};

}  // namespace Orvanta
