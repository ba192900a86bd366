#pragma once

#include <QtCore/QVariantMap>
#include <string>
#include <string_view>
#include <vector>

class QQmlEngine;

namespace Orvanta {

// Screens and models are described in QML files. Each file is a QML type. Other files can use a screen after
// `import Orvanta` and a model after `import Orvanta.Models`, whatever folder its file is in.
//
// Files are loaded when they are first shown. After a change, restart the game; no build is needed.
enum class QmlModule { Screens, Models };

// Registers the QML files in a folder and its subfolders. StartQt adds the folders of the game; tests and
// tools add their own.
//
// If several added folders contain a model with the same name, the game uses the one that was added first. So
// the folders in ORVANTA_CONTENT, which StartQt adds before the game's own, can replace models. Throws
// std::logic_error if two screens have the same name, or two models in the same added folder.
void AddQmlFolder(const std::string& folder, QmlModule module = QmlModule::Screens);

// Returns the path of a type's file, such as "/home/me/orvanta/src/client/hud/RestartUI.qml" for "RestartUI",
// or an empty text if there is none.
std::string FindQmlFile(std::string_view name, QmlModule module = QmlModule::Screens);
std::vector<std::string> AllQmlFiles();

// Creates an object of a type in the module Screens, with these properties. If the type's file has an error,
// logs it and returns null.
QObject* CreateQmlObject(QQmlEngine& engine, std::string_view name, const QVariantMap& properties);

}  // namespace Orvanta
