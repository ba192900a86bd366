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
class Particles {
public:
    explicit Particles(StageWorld& world);
    ~Particles();

    void AddSourcesOf(QObject& model);  // lets the PuffSources in the model emit particles
    void Show();

private:
    struct Emitter {
        QPointer<PuffSource> source;
        QPointer<QObject> model;
        bool wasVisible = false;     // the model, in the last frame
        float previousModelAge = 0;  // in the last frame in which the model was visible
        float pendingCount = 0;      // of particles to emit; fractions are kept for later frames
    };
    struct Particle {
        QVector3D position, velocity;
        float age, life, size, weight, drag, glow;
        QColor color;
    };

    void Emit(Emitter& emitter, float seconds);
    void AddParticle(const PuffSource& source, const QMatrix4x4& transform);
    static void Move(Particle& particle, float seconds);
    static void Draw(const Particle& particle, Mesh& mesh);
    float RandomPlusOrMinus(float maximum);                 // from -maximum to maximum
    QVector3D RandomPlusOrMinus(const QVector3D& maximum);  // from -maximum to maximum, on each axis

    std::unique_ptr<QQuick3DGeometry> _mesh;
    std::unique_ptr<QObject> _body;
    std::vector<Emitter> _emitters;
    std::vector<Particle> _particles;
    std::minstd_rand _random;  // not the game's, whose numbers mustn't depend on the window
};

}  // namespace Orvanta
