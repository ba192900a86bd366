/*
 * Gives a value from a file its context: Find turns a path into a planned object and, during a
 * build, its copy, while Fail throws an error that names the place. Find also records that a
 * reference was read, which tells callers that the value can differ between copies.
 */
#include "objects/templates/TemplateReader.h"

#include <stdexcept>

#include "core/Text.h"
#include "objects/templates/TemplateFile.h"

namespace Orvanta {

TemplateReader::Target TemplateReader::Find(const TemplateValue& path) {
    _hasReferences = true;
    const int index = _plan.Find(path.Text(), _source.StartObjectIndex);
    if (index == TemplatePlan::None) path.Fail(Format("there is no object '{0}'", path.Text()));
    return {.Plan = &_plan.Objects[size_t(index)], .Copy = _copies ? _copies[index] : nullptr};
}

void TemplateReader::Fail(const Json& value, std::string_view problem) const {
    const TemplateFile& file = *_source.File;
    const int line = file.LineOf(value);
    const bool isLineKnown = line != 0;
    // A complete message looks like "gate.template.json:12: Gate/Frame, Glow.power: expected a
    // number". Parts that aren't known are left out.
    std::string place = isLineKnown ? Format("{0}:{1}", file.Name, line) : file.Name;
    if (PlaceForErrors.Object != TemplatePlan::None)
        place += Format(": {0}", _plan.PathOf(PlaceForErrors.Object));
    if (!PlaceForErrors.Component.empty()) place += Format(", {0}", PlaceForErrors.Component);
    if (!PlaceForErrors.Field.empty()) place += Format(".{0}", PlaceForErrors.Field);
    throw std::runtime_error(Format("{0}: {1}", place, problem));
}

}  // namespace Orvanta
