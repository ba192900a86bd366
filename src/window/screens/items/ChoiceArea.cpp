#include "screens/items/ChoiceArea.h"

namespace Orvanta {

void ChoiceArea::SetOptions(const QStringList& options) {
    if (_options == options) return;
    _options = options;
    Q_EMIT optionsChanged();
    Set(_value, Notify::Yes);  // it may be beyond the last option now
}

void ChoiceArea::Set(int value, Notify notify) {
    // While the QML file is being loaded, any value is accepted, since the options may be set later.
    const int lastOption = std::max(0, int(_options.size()) - 1);
    if (isComponentComplete()) value = std::clamp(value, 0, lastOption);
    if (value == _value) return;
    _value = value;
    Q_EMIT valueChanged();
    if (notify == Notify::Yes) Changed.Call(value);
}

}  // namespace Orvanta
