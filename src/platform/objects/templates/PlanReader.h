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
    void AddObject(const TemplateValue& from, int parentIndex);
    void CheckObjectLimit(size_t addedObjects, const TemplateValue& from) const;
    void IncludeTemplate(const TemplateValue& key, int parentIndex);
    void ReadObjectMembers(const TemplateValue& from, int objectIndex);
    void ReadComponents(const TemplateValue& from, int objectIndex);
    const ComponentType* ReadComponentType(const TemplateValue& component) const;
    void AddFields(const TemplateValue& from, TemplatePlan::PlannedComponent& component);
    void ReadChanges(const TemplateValue& changes, int objectIndex);
    void CheckFields();
    TemplatePlan::PlannedObject& ObjectAt(int index);

    TemplatePlan _plan;
    TemplatePlan::Source _file;
    TemplateReader _reader;
};

}  // namespace Orvanta
