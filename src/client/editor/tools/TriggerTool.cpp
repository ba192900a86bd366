#include "editor/tools/TriggerTool.h"

#include "data/localization/LocalizationManager.h"
#include "editor/EditorMarks.h"
#include "editor/UserLevelEditorController.h"
#include "level/editor/Triggers.h"

namespace Orvanta {

std::string TriggerTool::Help() const {
    const bool hasAreas = Count(_editor.Map(), InteractionType::TriggerArea) > 0;
    return LocalizationManager::Get(hasAreas ? "editor_trigger_desc" : "editor_trigger_none");
}

void TriggerTool::Clear() {
    ClearTrigger(_editor.Map(), Target());
    _editor.NotifyChanged();
}

EditResult TriggerTool::Build(EditedMap& map, Vector2Int start, Vector2Int /*end*/) const {
    if (const auto area = FindTriggerArea(map, start)) ConnectAreaToFan(map, *area, Target());
    return EditResult::Done;
}

void TriggerTool::DrawMarks(EditorMarks& marks, const EditPreview& /*preview*/) const {
    const EditedMap& map = _editor.Map();
    const CellArea fan = GetAreaOf(Object());
    const auto drawLink = [&](Vector2Int triggerCell, Color color) {
        const CellArea trigger = GetAreaOf(*map.Find<PlacedObject>(triggerCell));
        marks.DrawFrame(trigger, color, EditorMarks::ThickLine);
        marks.DrawLine({trigger.Middle(), fan.Middle()}, color, EditorMarks::ThickLine);
    };
    marks.DrawFrame(fan, EditorMarks::Selected, EditorMarks::ThickLine);
    if (const auto currentTrigger = GetTriggerOf(map, Target()))
        drawLink(*currentTrigger, EditorMarks::Selected);
    if (_aim.State == Aim::E::None) return;
    if (const auto pointedTrigger = FindTriggerArea(map, _aim.Start))
        drawLink(*pointedTrigger, EditorMarks::Fits);
    else
        marks.DrawFrame({_aim.Start}, EditorMarks::Plain);
}

}  // namespace Orvanta
