#pragma once

#include <QtCore/QObject>
#include <QtCore/QUrl>
#include <QtCore/QVariant>

namespace Orvanta {

// Functions for QML files of screens that show a model of the stage.
class ModelFiles final : public QObject {
    Q_OBJECT

public:
    Q_INVOKABLE static QUrl find(const QString& model);  // the model's file, or an empty URL
    // Returns a pose for the model's property `act`: that of the clip at `time`, from 0 (start) to 1 (end).
    Q_INVOKABLE static QVariant act(const QString& clip, double time);
};

}  // namespace Orvanta
