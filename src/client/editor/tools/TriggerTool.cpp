/*
 * Connects the edited fan to a trigger area that already stands on the map. Build looks up the
 * area at the pressed cell and links it to the fan, while Clear removes the link and announces the
 * change. DrawMarks reads the current link from the map each time, so the tool has no state of its
 * own to keep in step.
 */
#include "editor/tools/TriggerTool.h"

#include "data/localization/LocalizationManager.h"
#include "editor/EditorMarks.h"
#include "editor/UserLevelEditorController.h"
#include "level/editor/Triggers.h"

namespace Orvanta {

std::string TriggerTool::Help() const {
    // Without a trigger area on the map there is nothing to press, so the help text is a different
    // one.
    const bool hasAreas = Count(_editor.Map(), InteractionType::TriggerArea) > 0;
    return LocalizationManager::Get(hasAreas ? "editor_trigger_desc" : "editor_trigger_none");
}

void TriggerTool::Clear() {
    ClearTrigger(_editor.Map(), ObjectCell());
    _editor.NotifyChanged();
}

EditResult TriggerTool::Build(EditedMap& map, Vector2Int start, Vector2Int /*end*/) const {
    const std::optional<Vector2Int> triggerCell = FindTriggerArea(map, start);
    // A press outside of every trigger area changes nothing and still counts as Done, so it gives
    // no error.
    if (triggerCell) ConnectAreaToFan(map, *triggerCell, ObjectCell());
    return EditResult::Done;
}

// Marks the edited fan, the trigger area that starts it, and the one that the player points at.
void TriggerTool::DrawMarks(EditorMarks& marks, const EditPreview& /*preview*/) const {
    const EditedMap& map = _editor.Map();
    const CellArea fanArea = GetAreaOf(EditedObject());
    const auto drawTrigger = [&](Vector2Int triggerCell, Color color) {
        // The result of Find is dereferenced unchecked, so pass only cells that come from
        // GetTriggerOf or FindTriggerArea.
        const CellArea triggerArea = GetAreaOf(*map.Find<PlacedObject>(triggerCell));
        marks.DrawFrame(triggerArea, color, EditorMarks::ThickLine);
        marks.DrawLine({triggerArea.Middle(), fanArea.Middle()}, color, EditorMarks::ThickLine);
    };
    marks.DrawFrame(fanArea, EditorMarks::SelectedColor, EditorMarks::ThickLine);
    const std::optional<Vector2Int> currentTriggerCell = GetTriggerOf(map, ObjectCell());
    if (currentTriggerCell) drawTrigger(*currentTriggerCell, EditorMarks::SelectedColor);

    if (_aim.CurrentPhase == Aim::Phase::None) return;
    const std::optional<Vector2Int> pointedTriggerCell = FindTriggerArea(map, _aim.Start);
    if (pointedTriggerCell)
        drawTrigger(*pointedTriggerCell, EditorMarks::AllowedColor);
    else
        marks.DrawFrame({_aim.Start}, EditorMarks::PlainColor);
}

}  // namespace Orvanta
