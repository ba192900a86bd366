#pragma once

#include "stage/QmlFactory.h"

class QQuick3DGeometry;

namespace Orvanta {

// Creates the objects of the stage from QML files and adds them to its root.
class StageWorld {
public:
    StageWorld(QmlFactory& factory, QObject& root) : _factory(factory), _root(root) {}

    // Creates a TileStyle. Null if its file is missing or invalid. The files are in the same QML module as
    // those of models.
    std::unique_ptr<QObject> MakeTileStyle(const std::string& name) { return _factory.MakeModel(name); }
    // These functions create an object and add it to the stage. They return null if its file is missing or
    // invalid.
    std::unique_ptr<QObject> AddModel(const std::string& name) { return AddToRoot(_factory.MakeModel(name)); }
    std::unique_ptr<QObject> Add(const std::string& file) { return AddToRoot(_factory.Make(file)); }
    // Creates the object that the QML file `file` describes, lets it draw `mesh`, and adds it to the stage.
    // Throws if the file is missing or invalid.
    std::unique_ptr<QObject> AddMesh(const std::string& file, QQuick3DGeometry& mesh);

private:
    std::unique_ptr<QObject> AddToRoot(std::unique_ptr<QObject> object);

    QmlFactory& _factory;
    QObject& _root;
};

}  // namespace Orvanta
