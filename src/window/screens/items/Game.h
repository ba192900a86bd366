#pragma once

#include <QtCore/QVariantList>
#include <QtQml/QQmlEngine>

namespace Orvanta {

// How the file of a view speaks to the game.
class Game : public QObject {
    Q_OBJECT
    // Components for a named item, as templates write them: [{ type: "ClickHandler", intervalTime: 0.2 }]
    Q_PROPERTY(QVariantList components MEMBER Components)
public:
    using QObject::QObject;

    QVariantList Components;

    // For those who wait with Widget::When: what an animation has come to.
    Q_INVOKABLE void call(const QString& name);

    static Game* qmlAttachedProperties(QObject* item) { return new Game(item); }
};

}  // namespace Orvanta

QML_DECLARE_TYPEINFO(Orvanta::Game, QML_HAS_ATTACHED_PROPERTIES)
