#pragma once

#include "stage/QmlFactory.h"

class QQuick3DGeometry;

namespace Orvanta {

// Creates the objects of the stage from QML files and adds them to its root.
class StageWorld {
public:
    StageWorld(QmlFactory& files, QObject& root) : _files(files), _root(root) {}

    std::unique_ptr<QObject> MakeModel(const std::string& name) { return _files.MakeModel(name); }
    // These add an object to the stage. They return null if its file is missing or invalid.
    std::unique_ptr<QObject> AddModel(const std::string& name) { return Place(MakeModel(name)); }
    std::unique_ptr<QObject> Add(const std::string& file) { return Place(_files.Make(file)); }
    // Adds an object that draws `mesh`. Throws if the file is missing or invalid.
    std::unique_ptr<QObject> AddBody(const std::string& file, QQuick3DGeometry& mesh);

private:
    std::unique_ptr<QObject> Place(std::unique_ptr<QObject> made);

    QmlFactory& _files;
    QObject& _root;
};

}  // namespace Orvanta
