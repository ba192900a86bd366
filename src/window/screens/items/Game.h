#pragma once

#include <QtCore/QVariantList>
#include <QtQml/QQmlEngine>

namespace Orvanta {

// The attached property `Game`, by which QML files add components to items and call C++ code.
class Game : public QObject {
    Q_OBJECT
    // The components of a named item, for example [{ type: "ClickHandler", intervalTime: 0.2 }]
    Q_PROPERTY(QVariantList components MEMBER Components)
public:
    using QObject::QObject;

    QVariantList Components;

    // Calls the functions that game code has added with Widget::When for this name. If the item has none,
    // calls those of the closest item around it that has functions for this name.
    Q_INVOKABLE void call(const QString& name);

    static Game* qmlAttachedProperties(QObject* item) { return new Game(item); }
};

}  // namespace Orvanta

QML_DECLARE_TYPEINFO(Orvanta::Game, QML_HAS_ATTACHED_PROPERTIES)
