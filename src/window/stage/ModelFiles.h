#pragma once

#include <QtCore/QObject>
#include <QtCore/QUrl>
#include <QtCore/QVariant>

namespace Orvanta {

// For files of screens that show a model of the stage: its file, and what makes it move.
class ModelFiles final : public QObject {
    Q_OBJECT

public:
    Q_INVOKABLE static QUrl find(const QString& model);
    Q_INVOKABLE static QVariant act(const QString& clip, double time);  // time as a share of the clip
};

}  // namespace Orvanta
