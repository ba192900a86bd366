#include "objects/templates/TemplateReader.h"

#include <stdexcept>

#include "core/Text.h"
#include "objects/templates/TemplateFile.h"

namespace Orvanta {

TemplateReader::Target TemplateReader::Find(const TemplateValue& path) {
    _metReference = true;
    const int found = _plan.Find(path.Text(), _reading.Scope);
    if (found == TemplatePlan::None) path.Fail(Format("there is no object '{0}'", path.Text()));
    return {&_plan.Objects[size_t(found)], _copies ? _copies[found] : nullptr};
}

void TemplateReader::Fail(const Json& at, std::string_view problem) const {
    const TemplateFile& file = *_reading.File;
    const int line = file.LineOf(at);
    std::string place = line ? Format("{0}:{1}", file.Name, line) : file.Name;
    if (At.Object != TemplatePlan::None) place += Format(": {0}", _plan.PathOf(At.Object));
    if (!At.Component.empty()) place += Format(", {0}", At.Component);
    if (!At.Field.empty()) place += Format(".{0}", At.Field);
    throw std::runtime_error(Format("{0}: {1}", place, problem));
}

}  // namespace Orvanta
