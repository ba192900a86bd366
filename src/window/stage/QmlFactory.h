#pragma once

#include <QtCore/QObject>
#include <map>
#include <memory>
#include <string>

#include "app/QmlFiles.h"

class QQmlComponent;
class QQmlEngine;

namespace Orvanta {

// Makes what QML files describe. A file that is missing or wrong is reported once.
class QmlFactory {
public:
    explicit QmlFactory(QQmlEngine& engine);
    ~QmlFactory();

    // "BoostPad" from BoostPad.qml; none if that can't be had.
    std::unique_ptr<QObject> MakeModel(const std::string& name) { return Make(name, QmlModule::Models); }
    // The stage's own things.
    std::unique_ptr<QObject> Make(const std::string& name, QmlModule module = QmlModule::Screens);

private:
    QQmlEngine& _engine;
    std::map<std::pair<QmlModule, std::string>, std::unique_ptr<QQmlComponent>> _components;
};

}  // namespace Orvanta
