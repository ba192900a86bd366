#pragma once

#include "editor/tools/EditorTool.h"

namespace Orvanta {

class BlockTool final : public EditorTool {
public:
    BlockTool(UserLevelEditorController& editor, TileType type) : EditorTool(editor), _tileType(type) {}

private:
    EditResult Build(EditedMap& map, Vector2Int start, Vector2Int end) const override;
    TileType _tileType;
};

class EraserTool final : public EditorTool {
public:
    using EditorTool::EditorTool;
    void DrawMarks(EditorMarks& marks, const EditPreview& preview) const override;

private:
    bool CanGrab(Vector2Int /*cell*/) const override { return false; }
    EditResult Build(EditedMap& map, Vector2Int start, Vector2Int end) const override;
};

class ObjectTool final : public EditorTool {
public:
    ObjectTool(UserLevelEditorController& editor, InteractionType type, std::string subType)
        : EditorTool(editor),
          _type(type),
          _subType(std::move(subType)) {}

private:
    EditResult Build(EditedMap& map, Vector2Int start, Vector2Int end) const override;
    void OnBuilt() override;
    InteractionType _type;
    std::string _subType;
};

// Places rails along the track that the player draws with the pointer.
class RailTool final : public EditorTool {
public:
    using EditorTool::EditorTool;
    void OnDrag(Vector2Int cell) override;
    void DrawMarks(EditorMarks& marks, const EditPreview& preview) const override;

private:
    void Begin() override;
    EditResult Build(EditedMap& map, Vector2Int start, Vector2Int end) const override;
    void OnBuilt() override;
    std::vector<Vector2Int> _track;              // the cells where rails begin and end
    EditResult _trackResult = EditResult::Done;  // an error if the track can't reach the pointer
};

class DecorationTool final : public EditorTool {
public:
    DecorationTool(UserLevelEditorController& editor, int id) : EditorTool(editor), _id(id) {}

private:
    EditResult Build(EditedMap& map, Vector2Int start, Vector2Int end) const override;
    int _id;
};

// Selects and moves single objects and decorations, or the content of a rectangle as a group. With Shift, it
// copies a group instead of moving it.
class SelectTool final : public EditorTool {
public:
    using EditorTool::EditorTool;
    void DrawMarks(EditorMarks& marks, const EditPreview& preview) const override;
    const PlacedGroup* Group() const override { return _group ? &*_group : nullptr; }

private:
    bool CanGrab(Vector2Int cell) const override;
    void OnGrabbed() override;
    void Begin() override;
    EditResult Build(EditedMap& map, Vector2Int start, Vector2Int end) const override;
    void OnBuilt() override;
    bool IsMoving(Vector2Int cell) const override {
        return EditorTool::IsMoving(cell) || (IsMovingGroup() && _group->Objects.contains(cell));
    }
    bool IsMovingGroup() const;  // the player has pressed a cell of the group
    std::optional<PlacedGroup> _group;
};

}  // namespace Orvanta
