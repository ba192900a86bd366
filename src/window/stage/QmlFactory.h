#pragma once

#include <QtCore/QObject>
#include <map>
#include <memory>
#include <string>

#include "app/QmlFiles.h"

class QQmlComponent;
class QQmlEngine;

namespace Orvanta {

// Creates objects from QML files. A missing or invalid file is logged once.
class QmlFactory {
public:
    explicit QmlFactory(QQmlEngine& engine);
    ~QmlFactory();

    // Creates a model by its name: "BoostPad" is in BoostPad.qml. Null if the file is missing or invalid.
    std::unique_ptr<QObject> MakeModel(const std::string& name) { return Make(name, QmlModule::Models); }
    // Creates an object from the QML file with this name in a module. Null if the file is missing or invalid.
    std::unique_ptr<QObject> Make(const std::string& name, QmlModule module = QmlModule::Screens);

private:
    QQmlEngine& _engine;
    std::map<std::pair<QmlModule, std::string>, std::unique_ptr<QQmlComponent>> _components;
};

}  // namespace Orvanta
