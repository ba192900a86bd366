/*
 * Parses a scene file into a constant plan, which all copies of the content share.
 */
#include "objects/SceneContent.h"

#include "objects/templates/PlanReader.h"

namespace Orvanta {

SceneContent SceneContent::FromFile(const AssetFile& file) {
    SceneContent content;
    content._plan = std::make_shared<const TemplatePlan>(PlanReader(file.Path, file.Content).ReadScene());
    return content;
}

}  // namespace Orvanta
