#pragma once

#include <QtCore/QObject>
#include <map>
#include <memory>
#include <string>

class QQmlComponent;
class QQmlEngine;

namespace Orvanta {

// Makes what QML files describe. A file that is missing or wrong is reported once.
class StageFiles {
public:
    explicit StageFiles(QQmlEngine& engine);
    ~StageFiles();

    // "BoostPad" from BoostPad.qml; none if that can't be had.
    std::unique_ptr<QObject> Make(const std::string& name);

private:
    QQmlEngine& _engine;
    std::map<std::string, std::unique_ptr<QQmlComponent>, std::less<>> _components;
};

}  // namespace Orvanta
