#include "screens/items/ChoiceArea.h"

namespace Orvanta {

void ChoiceArea::SetOptions(const QStringList& options) {
    if (_options == options) return;
    _options = options;
    optionsChanged();
    Set(_value, true);
}

void ChoiceArea::Set(int value, bool tell) {
    // While the QML file is being loaded, the options may not be set yet.
    if (isComponentComplete()) value = std::clamp(value, 0, std::max(0, int(_options.size()) - 1));
    if (std::exchange(_value, value) == value) return;
    valueChanged();
    if (tell) Changed.Call(value);
}

}  // namespace Orvanta
