#pragma once

#include "core/Json.h"
#include "objects/templates/TemplateFile.h"
#include "objects/templates/TemplateReader.h"

namespace Orvanta {

// Reads a file that holds no object but one record, with the same messages as a template's. For sources only.
template <class Reader>
auto ReadRecordFile(const AssetFile& file, const Reader& read) {
    const auto parsed = std::make_shared<TemplateFile>(
        TemplateFile{file.Path, file.Content, ParseJson(file.Content, file.Path)});
    const TemplatePlan alone;
    const TemplatePlan::Reading reading{parsed, &parsed->Root, TemplatePlan::None};
    TemplateReader reader(alone, reading, {});
    return read(reader.Value());
}

}  // namespace Orvanta
