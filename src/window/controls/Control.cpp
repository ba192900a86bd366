/*
 * Turns a control path in a template into a Control.
 */
#include "controls/Control.h"

#include "core/Text.h"
#include "objects/templates/TemplateValue.h"

namespace Orvanta {

void ReadValue(const TemplateValue& from, Control& into) {
    into = Control::Find(from.Text());
    // An unknown path has already overwritten `into` with no control.
    if (!into) from.Fail(Format("there is no control '{0}'", from.Text()));
}

}  // namespace Orvanta
