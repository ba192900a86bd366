#pragma once

#include <QtCore/QPointer>
#include <QtGui/QVector3D>
#include <random>
#include <vector>

#include "stage/StageWorld.h"

namespace Orvanta {

class Mesh;
class PuffSource;

// All that flies from the models of the world, as one mesh.
class Puffs {
public:
    explicit Puffs(StageWorld& world);
    ~Puffs();

    void Watch(QObject& model);  // for the sources in it
    void Show();

private:
    struct Watched {
        QPointer<PuffSource> source;
        QPointer<QObject> model;
        float age = 1e9f;  // of the model, in the last frame
        float due = 0;     // what is left of a puff that is to come
    };
    struct Puff {
        QVector3D place, speed;
        float age, life, size, weight, drag, glow;
        QColor color;
    };

    void Emit(Watched& watched, float seconds);
    void Add(const PuffSource& source, const QMatrix4x4& place);
    QVector3D Within(const QVector3D& reach);

    std::unique_ptr<QQuick3DGeometry> _mesh;
    std::unique_ptr<QObject> _body;
    std::vector<Watched> _watched;
    std::vector<Puff> _puffs;
    std::minstd_rand _random;  // its own: the game's would run differently without a window
};

}  // namespace Orvanta
