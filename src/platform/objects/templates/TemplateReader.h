#pragma once

#include "objects/templates/TemplatePlan.h"

namespace Orvanta {

// The context of a TemplateValue: resolves its references, and adds the file, line and field to its error
// messages.
class TemplateReader {
public:
    // The place that error messages name, such as "BoostPad/Model, Visual.asset".
    struct Place {
        int Object = TemplatePlan::None;
        std::string_view Component = {}, Field = {};
    };

    // References are resolved to the copies of the plan's objects. Without copies, they are only checked.
    TemplateReader(const TemplatePlan& plan, const TemplatePlan::Reading& reading, Place at,
        GameObject* const* copies = nullptr)
        : At(at),
          _plan(plan),
          _reading(reading),
          _copies(copies) {}

    Place At;

    TemplateValue Value() { return {*this, *_reading.Value}; }
    TemplatePlan::Reading ReadingOf(const TemplateValue& value) const {
        return {_reading.File, value._json, _reading.Scope};
    }
    bool MetReference() const { return _metReference; }

private:
    friend class TemplateValue;

    struct Target {
        const TemplatePlan::Object* Plan;
        GameObject* Object;  // null without copies
    };
    Target Find(const TemplateValue& path);
    [[noreturn]] void Fail(const Json& at, std::string_view problem) const;

    const TemplatePlan& _plan;
    const TemplatePlan::Reading& _reading;
    GameObject* const* _copies;
    bool _metReference = false;
};

}  // namespace Orvanta
