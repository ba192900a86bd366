/*
 * Carries values from QML properties into the fields of a component. SettingsOf collects the
 * properties of an item that share a name with a field of the component type. ReadSettings takes
 * such a map, has ToJson convert it as a whole, and then lets each field read its own entry. A
 * value that can't be read adds a line to `problems`, and the other fields are still set.
 */
#include "screens/items/Settings.h"

#include <QtGui/QColor>
#include <QtQml/QJSValue>
#include <nlohmann/json.hpp>

#include "core/Text.h"
#include "objects/GameObject.h"
#include "objects/templates/TemplateFile.h"
#include "objects/templates/TemplateReader.h"

namespace Orvanta {

namespace {

// Returns a colour as templates write it: "#rrggbbaa".
std::string ToRgbaText(const QColor& color) {
    // QColor::name() leaves out the alpha, so it is appended here. The padding keeps it at two
    // digits: an alpha of 10 gives "0a", not "a".
    const QString alpha = QString::number(color.alpha(), 16).rightJustified(2, '0');
    return (color.name() + alpha).toStdString();
}

// Converts the value of a QML property.
Json ToJson(QVariant value) {
    // A `var` property can hold a JavaScript value. Unwrapping it first lets arrays and objects
    // reach the list and map conversions below.
    if (value.metaType() == QMetaType::fromType<QJSValue>()) value = value.value<QJSValue>().toVariant();
    switch (value.typeId()) {
        case QMetaType::Bool:
            return value.toBool();
        case QMetaType::Int:
        case QMetaType::LongLong:
            return value.toLongLong();
        case QMetaType::Double:
        case QMetaType::Float:
            return value.toDouble();
        case QMetaType::QColor:
            return ToRgbaText(value.value<QColor>());
        case QMetaType::QPointF:
            // Becomes an array of two numbers, x before y.
            return {value.toPointF().x(), value.toPointF().y()};
        case QMetaType::QSizeF:
            return {value.toSizeF().width(), value.toSizeF().height()};
        case QMetaType::QVariantMap: {
            Json record = Json::object();
            const QVariantMap members = value.toMap();
            for (auto member = members.begin(); member != members.end(); ++member)
                record[member.key().toStdString()] = ToJson(member.value());
            return record;
        }
        default:
            break;
    }
    const bool isText = value.typeId() == QMetaType::QString;  // Qt could convert it to a list of letters
    if (!isText && value.canConvert<QVariantList>()) {
        Json list = Json::array();
        for (const QVariant& element : value.toList()) list.push_back(ToJson(element));
        return list;
    }
    // Types without a case of their own end up as text, and a null value as JSON null.
    return value.isNull() ? Json() : Json(value.toString().toStdString());
}

}  // namespace

void ReadSettings(
    Component& component, const ComponentType& type, const QVariantMap& values, std::string& problems) {
    if (values.isEmpty()) return;
    // TemplateReader can only read template files. So the values are put into one that exists only in memory.
    const auto file = std::make_shared<TemplateFile>(
        TemplateFile{.Name = component.Object().Name(), .Text = {}, .Root = ToJson(values)});
    const TemplatePlan noReferences;
    for (const auto& [name, value] : file->Root.items()) {
        // `value` points into the JSON tree of `file`, so the file must live as long as the reader
        // uses it.
        const TemplatePlan::Source source{file, &value, TemplatePlan::None};
        TemplateReader reader(noReferences, source, {TemplatePlan::None, type.Name(), name});
        // The try block is inside the loop so that one bad entry doesn't keep the later ones from
        // being read.
        try {
            const ComponentType::Field* field = type.FindField(name);
            if (!field) reader.Value().Fail("there is no such field");
            field->Functions->Read(reader.Value(), field->AddressIn(component));
        } catch (const std::exception& error) {
            problems += Format("\n  {0}", error.what());
        }
    }
}

QVariantMap SettingsOf(const QQuickItem& item, const ComponentType& type) {
    QVariantMap settings;
    // Going through the fields, not the item's properties, leaves out properties that only the QML
    // file uses.
    for (const ComponentType::Field& field : type.Fields()) {
        const int index = item.metaObject()->indexOfProperty(field.Name.c_str());
        const bool hasProperty = index >= 0;
        // The properties of QQuickItem have the lowest indices. They describe the item, not the component.
        const bool isPropertyOfAllItems = index < QQuickItem::staticMetaObject.propertyCount();
        if (!hasProperty || isPropertyOfAllItems) continue;
        settings[QString::fromStdString(field.Name)] = item.metaObject()->property(index).read(&item);
    }
    return settings;
}

}  // namespace Orvanta
