/*
 * Connects names in a file with the addresses of C++ fields. AddField converts and stores a name
 * once; SetFrom then looks up the names of a record and writes the values through each field's own
 * Read function.
 */
#include "objects/templates/TemplateFields.h"

#include <algorithm>
#include <cctype>

namespace Orvanta {

namespace {
// Returns "groundHeight" for _groundHeight and GroundHeight, and "id" for ID.
std::string NameInFile(std::string_view name) {
    if (name.front() == '_') name.remove_prefix(1);
    std::string inFile(name);
    // Digits and underscores aren't lower case either, so MAX_2 becomes "max_2". Other names
    // change only their first character: HPLimit becomes "hPLimit".
    const bool isAcronym = std::ranges::none_of(name, [](char c) { return std::islower(c); });
    const size_t lowerCaseCount = isAcronym ? inFile.size() : 1;
    for (size_t i = 0; i < lowerCaseCount; ++i) inFile[i] = char(std::tolower(inFile[i]));
    return inFile;
}
}  // namespace

void TemplateFieldList::AddField(
    std::string_view name, void* field, const TemplateFieldFunctions& functions) {
    _fields.push_back({NameInFile(name), field, &functions});
}

void TemplateFieldList::SetFrom(const TemplateValue& record) const {
    for (size_t i = 0; i < record.Count(); ++i) {
        const TemplateValue name = record.Key(i);
        const auto field = std::ranges::find(_fields, name.Text(), &TemplateField::Name);
        // Fields named before the unknown one have already been set when this throws.
        if (field == _fields.end()) name.FailAsUnknownName(detail::NamesOf(_fields));
        field->Functions->Read(record[i], field->Address);
    }
}

}  // namespace Orvanta
