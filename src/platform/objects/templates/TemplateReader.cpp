#include "objects/templates/TemplateReader.h"

#include <stdexcept>

#include "objects/templates/TemplateFile.h"

namespace Orvanta {

TemplateReader::Target TemplateReader::Find(const TemplateValue& path) {
    _metReference = true;
    const int found = _plan.Find(path.Text(), _reading.Scope);
    if (found == TemplatePlan::None) path.Fail("there is no object '" + std::string(path.Text()) + "'");
    return {&_plan.Objects[size_t(found)], _copies ? _copies[found] : nullptr};
}

void TemplateReader::Fail(const nlohmann::ordered_json& at, const std::string& problem) const {
    const TemplateFile& file = *_reading.File;
    throw std::runtime_error(
        file.Name + ":" + std::to_string(file.LineOf(at)) + ": " + _place + ": " + problem);
}

}  // namespace Orvanta
