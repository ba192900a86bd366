#pragma once

#include "editor/tools/EditorTool.h"

namespace Orvanta {

class BlockTool final : public EditorTool {
public:
    BlockTool(UserLevelEditorController& editor, TileType type) : EditorTool(editor), _tileType(type) {}
    void ShowHelp(EditorMarks& marks, std::optional<Vector2Int> pointer) override;

private:
    void Use() override;
    TileType _tileType;
};

class EraserTool final : public EditorTool {
public:
    using EditorTool::EditorTool;
    void ShowHelp(EditorMarks& marks, std::optional<Vector2Int> pointer) override;

private:
    bool TakesObjects() const override { return false; }
    void Use() override;
};

class ObjectTool final : public EditorTool {
public:
    ObjectTool(UserLevelEditorController& editor, InteractionSave settings)
        : EditorTool(editor),
          _settings(std::move(settings)) {}
    void ShowHelp(EditorMarks& marks, std::optional<Vector2Int> pointer) override;

private:
    void Use() override;
    void DrawRail();
    CellArea PlaceFor(Vector2Int cell) const;
    InteractionSave _settings;
};

class DecorationTool final : public EditorTool {
public:
    DecorationTool(UserLevelEditorController& editor, int id) : EditorTool(editor), _id(id) {}
    void ShowHelp(EditorMarks& marks, std::optional<Vector2Int> pointer) override;

private:
    void Use() override;
    Vector2Int Origin(Vector2Int cell) const;  // of one whose middle is there
    int _id;
};

// Takes single things, or all that stands in a rectangle, and moves them. With Shift it leaves a copy behind.
class SelectTool final : public EditorTool {
public:
    using EditorTool::EditorTool;
    void ShowHelp(EditorMarks& marks, std::optional<Vector2Int> pointer) override;

private:
    bool TakesObjects() const override { return !_group || !_group->Has(_start); }
    void Begin() override;
    void Use() override;
    std::optional<CellArea> _group;
    bool _movesGroup = false;
};

}  // namespace Orvanta
