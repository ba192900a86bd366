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
    void CheckRoomFor(size_t objects, const TemplateValue& from) const;
    void Include(const TemplateValue& key, int parent);
    void Describe(const TemplateValue& from, int object);
    void AddComponents(const TemplateValue& from, int object);
    void AddFields(const TemplateValue& from, TemplatePlan::Component& component);
    void Change(const TemplateValue& byPath, int object);
    void ReadFields();
    TemplatePlan::Object& At(int object);

    TemplatePlan _plan;
    TemplatePlan::Reading _file;
    TemplateReader _reader;
};

}  // namespace Orvanta
