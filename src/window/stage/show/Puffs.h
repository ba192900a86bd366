#pragma once

#include <QtCore/QPointer>
#include <QtGui/QVector3D>
#include <random>
#include <vector>

#include "stage/StageWorld.h"

namespace Orvanta {

class Mesh;
class PuffSource;

// Draws the particles of all PuffSources in the world as one mesh.
class Puffs {
public:
    explicit Puffs(StageWorld& world);
    ~Puffs();

    void Watch(QObject& model);  // from now on, its PuffSources emit particles
    void Show();

private:
    struct Watched {
        QPointer<PuffSource> source;
        QPointer<QObject> model;
        float age = 1e9f;  // of the model, in the last frame
        float due = 0;     // how many particles to emit; fractions are kept for later frames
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
    std::minstd_rand _random;  // not the game's, whose numbers mustn't depend on the window
};

}  // namespace Orvanta
