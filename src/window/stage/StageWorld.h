#pragma once

#include "stage/QmlFactory.h"

class QQuick3DGeometry;

namespace Orvanta {

// Where everything that is on the stage hangs.
class StageWorld {
public:
    StageWorld(QmlFactory& files, QObject& root) : _files(files), _root(root) {}

    std::unique_ptr<QObject> MakeModel(const std::string& name) { return _files.MakeModel(name); }
    // Placed in the world; none if there is no such thing.
    std::unique_ptr<QObject> AddModel(const std::string& name) { return Place(MakeModel(name)); }
    std::unique_ptr<QObject> Add(const std::string& file) { return Place(_files.Make(file)); }
    // A body for a mesh that is made here, in the world's own units.
    std::unique_ptr<QObject> AddBody(const std::string& file, QQuick3DGeometry& mesh);

private:
    std::unique_ptr<QObject> Place(std::unique_ptr<QObject> made);

    QmlFactory& _files;
    QObject& _root;
};

}  // namespace Orvanta
