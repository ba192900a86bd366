#pragma once

#include <QtCore/QVariant>

#include "objects/templates/ComponentType.h"

namespace Orvanta {

// Sets a component's TEMPLATE_FIELDS to values from a QML file. Appends a line to `problems` for each wrong
// value.
void ReadSettings(
    Component& component, const ComponentType& type, const QVariantMap& values, std::string& problems);

// Returns the values of the item's properties that have the names of the type's TEMPLATE_FIELDS. Only
// properties that QML files declare count, not those that all items have, such as `width`.
QVariantMap SettingsOf(const QQuickItem& item, const ComponentType& type);

}  // namespace Orvanta
