#pragma once

#include <QtCore/QVariant>

#include "objects/templates/ComponentType.h"

namespace Orvanta {

// Sets a component's TEMPLATE_FIELDS to values from a QML file. Appends a line to `problems` for each unknown
// field or wrong value.
void ReadSettings(
    Component& component, const ComponentType& type, const QVariantMap& values, std::string& problems);

// Returns the values that a component's TEMPLATE_FIELDS have in a QML file, which sets them by declaring
// properties with the same names. Properties that all items have, such as `width`, are ignored.
QVariantMap SettingsOf(const QQuickItem& item, const ComponentType& type);

}  // namespace Orvanta
