#include "objects/templates/TemplateFields.h"

#include <algorithm>
#include <cctype>
#include <span>

namespace Orvanta {

namespace {
// Returns "groundHeight" for _groundHeight and GroundHeight, and "id" for ID.
std::string NameInFile(std::string_view name) {
    if (name.front() == '_') name.remove_prefix(1);
    std::string inFile(name);
    const bool isAcronym = std::ranges::none_of(name, [](char c) { return std::islower(c); });
    for (char& c : std::span(inFile).first(isAcronym ? inFile.size() : 1)) c = char(std::tolower(c));
    return inFile;
}
}  // namespace

void TemplateFieldReport::AddField(std::string_view name, void* field, const TemplateFieldKind& kind) {
    _fields.push_back({NameInFile(name), field, &kind});
}

void TemplateFieldReport::Read(const TemplateValue& record) const {
    for (size_t i = 0; i < record.Count(); ++i) {
        const std::string_view name = record.Key(i).Text();
        const auto named = [name](const TemplateField& field) { return field.Name == name; };
        const auto field = std::find_if(_fields.begin(), _fields.end(), named);
        if (field == _fields.end()) {
            std::vector<std::string_view> names;
            for (const TemplateField& each : _fields) names.push_back(each.Name);
            record.Key(i).FailAsUnknownName(names);
        }
        field->Kind->Read(record[i], field->Address);
    }
}

}  // namespace Orvanta
