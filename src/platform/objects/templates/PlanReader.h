#pragma once

#include <optional>

#include "objects/templates/TemplateReader.h"

namespace Orvanta {

// Parses and checks a template or scene file, and makes a TemplatePlan of it.
class PlanReader {
public:
    PlanReader(std::string fileName, std::string text);

    TemplatePlan ReadTemplate();  // for a file that describes one object
    TemplatePlan ReadScene();     // for a file with a list of objects

private:
    void AddObject(const TemplateValue& from, int parent);
    void CheckObjectLimit(size_t addedObjects, const TemplateValue& from) const;
    void IncludeTemplate(const TemplateValue& key, int parent);
    void ReadObject(const TemplateValue& from, int object);
    void AddComponents(const TemplateValue& from, int object);
    void AddFields(const TemplateValue& from, TemplatePlan::Component& component);
    void ReadChanges(const TemplateValue& changes, int object);
    void CheckFields();
    TemplatePlan::Object& ObjectAt(int object);

    TemplatePlan _plan;
    TemplatePlan::Source _file;
    TemplateReader _reader;
};

}  // namespace Orvanta
