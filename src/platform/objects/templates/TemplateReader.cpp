#include "objects/templates/TemplateReader.h"

#include <stdexcept>

#include "core/Text.h"
#include "objects/templates/TemplateFile.h"

namespace Orvanta {

TemplateReader::Target TemplateReader::Find(const TemplateValue& path) {
    _hasReferences = true;
    const int found = _plan.Find(path.Text(), _source.Scope);
    if (found == TemplatePlan::None) path.Fail(Format("there is no object '{0}'", path.Text()));
    return {&_plan.Objects[size_t(found)], _copies ? _copies[found] : nullptr};
}

void TemplateReader::Fail(const Json& at, std::string_view problem) const {
    const TemplateFile& file = *_source.File;
    const int line = file.LineOf(at);
    std::string message = line ? Format("{0}:{1}", file.Name, line) : file.Name;
    if (ErrorPlace.Object != TemplatePlan::None) message += Format(": {0}", _plan.PathOf(ErrorPlace.Object));
    if (!ErrorPlace.Component.empty()) message += Format(", {0}", ErrorPlace.Component);
    if (!ErrorPlace.Field.empty()) message += Format(".{0}", ErrorPlace.Field);
    throw std::runtime_error(Format("{0}: {1}", message, problem));
}

}  // namespace Orvanta
