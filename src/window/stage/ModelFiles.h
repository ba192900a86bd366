#pragma once

#include <QtCore/QObject>
#include <QtCore/QUrl>
#include <QtCore/QVariant>

namespace Orvanta {

// Functions with which the QML files of screens show models, as ModelPicture.qml does.
class ModelFiles final : public QObject {
    Q_OBJECT

public:
    Q_INVOKABLE static QUrl find(const QString& model);  // the model's file, or an empty URL
    // Returns a value for a model's property `act`. The model then takes the pose that the clip has at
    // `time`, from 0 (start) to 1 (end). In a loop, `time` can exceed 1: 1.5 is the middle of the second
    // round.
    Q_INVOKABLE static QVariant act(const QString& clip, double time);
};

}  // namespace Orvanta
