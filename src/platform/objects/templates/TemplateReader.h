#pragma once

#include "objects/templates/TemplatePlan.h"

namespace Orvanta {

// The context of a TemplateValue: resolves its references, and adds the file, line and field to its error
// messages.
class TemplateReader {
public:
    // The place in a template that error messages mention, such as "BoostPad/Model, Visual.asset".
    struct Place {
        int Object = TemplatePlan::None;  // an index in the plan
        std::string_view Component = {}, Field = {};
    };

    // References in the value lead to objects in `copies`, which has a copy of each object of the plan. If
    // `copies` is null, references are only checked.
    TemplateReader(const TemplatePlan& plan, const TemplatePlan::Source& source, Place place,
        GameObject* const* copies = nullptr)
        : PlaceForErrors(place),
          _plan(plan),
          _source(source),
          _copies(copies) {}

    Place PlaceForErrors;

    TemplateValue Value() { return {*this, *_source.Value}; }
    TemplatePlan::Source SourceOf(const TemplateValue& value) const {
        return {_source.File, value._json, _source.StartObjectIndex};
    }
    bool HasReferences() const { return _hasReferences; }  // true if a reference was read

private:
    friend class TemplateValue;

    struct Target {
        const TemplatePlan::PlannedObject* Plan;
        GameObject* Copy;  // null without copies
    };
    Target Find(const TemplateValue& path);
    [[noreturn]] void Fail(const Json& value, std::string_view problem) const;

    const TemplatePlan& _plan;
    const TemplatePlan::Source& _source;
    GameObject* const* _copies;
    bool _hasReferences = false;
};

}  // namespace Orvanta
