#pragma once

#include "core/Json.h"
#include "objects/templates/TemplateFile.h"
#include "objects/templates/TemplateReader.h"

namespace Orvanta {

// Reads a JSON file that doesn't describe game objects, but for example an animator or the theme of a map.
// The error messages are the same as for templates. Include this header only in .cpp files, because it
// includes the whole JSON library.
template <class Reader>
auto ReadRecordFile(const AssetFile& file, const Reader& read) {
    const auto parsed = std::make_shared<TemplateFile>(
        TemplateFile{file.Path, file.Content, ParseJson(file.Content, file.Path)});
    const TemplatePlan noObjects;  // to which the record could refer
    const TemplatePlan::Source source{
        .File = parsed, .Value = &parsed->Root, .StartObjectIndex = TemplatePlan::None};
    TemplateReader reader(noObjects, source, TemplateReader::Place());
    return read(reader.Value());
}

}  // namespace Orvanta
