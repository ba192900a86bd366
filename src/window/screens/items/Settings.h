#pragma once

#include <QtCore/QVariant>

#include "objects/templates/ComponentType.h"

namespace Orvanta {

// Gives a component's TEMPLATE_FIELDS values from a QML file. Adds a line to the problems for each that can't be read.
void ReadSettings(
    Component& component, const ComponentType& type, const QVariantMap& values, std::string& problems);

// Those properties of an item that its own file, or one around it, declares for such fields.
QVariantMap SettingsOf(const QQuickItem& item, const ComponentType& type);

}  // namespace Orvanta
