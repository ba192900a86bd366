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
    _editor.Changed();
}

EditResult TriggerTool::Build(EditedMap& map, Vector2Int start, Vector2Int /*end*/) const {
    if (const auto area = FindTriggerArea(map, start)) SetTrigger(map, *area, Target());
    return EditResult::Done;
}

void TriggerTool::ShowHelp(EditorMarks& marks, const EditPreview& /*ahead*/) const {
    const EditedMap& map = _editor.Map();
    const CellArea fan = GetAreaOf(Object());
    const auto lead = [&](Vector2Int area, Color color) {
        const CellArea from = GetAreaOf(*map.Find<PlacedObject>(area));
        marks.Frame(from, color, 0.18f);
        marks.Way({from.Middle(), fan.Middle()}, color, 0.18f);
    };
    marks.Frame(fan, EditorMarks::Selected, 0.18f);
    if (const auto now = GetTriggerOf(map, Target())) lead(*now, EditorMarks::Selected);
    if (_aim.Is == Aim::E::Away) return;
    if (const auto there = FindTriggerArea(map, _aim.Start))
        lead(*there, EditorMarks::Fits);
    else
        marks.Frame({_aim.Start}, EditorMarks::Plain);
}

}  // namespace Orvanta
