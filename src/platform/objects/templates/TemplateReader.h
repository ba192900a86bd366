#pragma once

#include "objects/templates/TemplatePlan.h"

namespace Orvanta {

// Where a TemplateValue stands: for what its messages say, and for what its references lead to.
class TemplateReader {
public:
    // `place` is "BoostPad/Model, Visual.asset". With copies of the plan's objects references lead to them;
    // without, they are only checked.
    TemplateReader(const TemplatePlan& plan, const TemplatePlan::Reading& reading, std::string place,
        GameObject* const* copies = nullptr)
        : _plan(plan),
          _reading(reading),
          _place(std::move(place)),
          _copies(copies) {}

    TemplateValue Value() { return {*this, *_reading.Value}; }
    bool MetReference() const { return _metReference; }

private:
    friend class TemplateValue;

    struct Target {
        const TemplatePlan::Object* Plan;
        GameObject* Object;  // none if there are no copies yet
    };
    Target Find(const TemplateValue& path);
    [[noreturn]] void Fail(const nlohmann::ordered_json& at, const std::string& problem) const;

    const TemplatePlan& _plan;
    const TemplatePlan::Reading& _reading;
    std::string _place;
    GameObject* const* _copies;
    bool _metReference = false;
};

}  // namespace Orvanta
