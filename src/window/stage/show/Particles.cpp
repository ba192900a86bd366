#include "stage/show/Particles.h"

#include "core/Clock.h"
#include "stage/mesh/Mesh.h"
#include "stage/mesh/MeshGeometry.h"
#include "stage/show/PuffSource.h"

namespace Orvanta {

namespace {

// These functions return the size and the opacity of a particle, which grows and fades. `relativeAge` goes
// from 0 to 1, the end of the particle's life.
float SizeAt(float relativeAge) {
    return 0.55f + 0.9f * std::sqrt(relativeAge);
}
float OpacityAt(float relativeAge) {
    return 0.85f * (1 - relativeAge);
}

}  // namespace

Particles::Particles(StageWorld& world)
    : _mesh(std::make_unique<MeshGeometry>()),
      _body(world.AddBody("PuffBody", *_mesh)) {
    Mesh().CopyTo(*_mesh);
}
Particles::~Particles() = default;

void Particles::AddSourcesOf(QObject& model) {
    for (PuffSource* source : model.findChildren<PuffSource*>()) _emitters.push_back({source, &model});
}

void Particles::Show() {
    const float seconds = Time().Delta();
    std::erase_if(_emitters, [](const Emitter& emitter) { return !emitter.source || !emitter.model; });
    for (Emitter& emitter : _emitters) Emit(emitter, seconds);
    if (_particles.empty()) return;

    for (Particle& particle : _particles) particle.age += seconds;
    std::erase_if(_particles, [](const Particle& particle) { return particle.age >= particle.life; });
    Mesh mesh;
    for (Particle& particle : _particles) {
        Move(particle, seconds);
        Draw(particle, mesh);
    }
    mesh.CopyTo(*_mesh);
}

void Particles::Move(Particle& particle, float seconds) {
    particle.velocity *= std::pow(1 - particle.drag, seconds);
    particle.velocity.setY(particle.velocity.y() - particle.weight * seconds);
    particle.position += particle.velocity * seconds;
}

void Particles::Draw(const Particle& particle, Mesh& mesh) {
    mesh.Paint(particle.color, particle.glow);
    const float relativeAge = particle.age / particle.life;
    const float half = particle.size / 2 * SizeAt(relativeAge), opacity = OpacityAt(relativeAge);
    // The particle is drawn as a square that faces the camera. All four vertices are at its centre, and the
    // vertex shader moves them to the corners. Instead of a normal, each vertex has the offset of its corner
    // in x and y, and the opacity in z.
    const uint32_t first = mesh.Add(particle.position, {-half, -half, opacity});
    mesh.Add(particle.position, {half, -half, opacity});
    mesh.Add(particle.position, {half, half, opacity});
    mesh.Add(particle.position, {-half, half, opacity});
    mesh.AddSprite(first);
}

void Particles::Emit(Emitter& emitter, float seconds) {
    const PuffSource& source = *emitter.source;
    const bool isVisible = emitter.model->property("visible").toBool();
    if (!isVisible) {
        emitter.modelAge = NotSeenYet;
        return;
    }
    // A model's age grows while the model is shown. So if the age has become smaller, the model has just
    // appeared.
    const float modelAge = emitter.model->property("age").toFloat();
    const bool hasAppeared = modelAge < emitter.modelAge;
    emitter.modelAge = modelAge;
    if (hasAppeared) emitter.pendingCount = source.Burst;
    if (source.On) emitter.pendingCount += source.Rate * seconds;
    if (emitter.pendingCount < 1) return;
    const auto transform = source.parent()->property("sceneTransform").value<QMatrix4x4>();
    while (emitter.pendingCount >= 1) {
        AddParticle(source, transform);
        --emitter.pendingCount;
    }
}

void Particles::AddParticle(const PuffSource& source, const QMatrix4x4& transform) {
    const auto randomFactor = [this] { return RandomWithin({1, 0, 0}).x(); };  // from -1 to 1
    const float lifeVariation = 0.25f * randomFactor();
    const float scale = transform.mapVector({0, 1, 0}).length();
    const float sizeVariation = 0.3f * randomFactor();
    Particle particle{};
    particle.position = transform.map(RandomWithin(source.Area));
    particle.velocity = transform.mapVector(source.Speed + RandomWithin(source.Spread));
    particle.life = source.Life * (1 + lifeVariation);
    particle.size = source.Size * scale * (1 + sizeVariation);
    particle.weight = source.Weight;
    particle.drag = source.Drag;
    particle.glow = source.Glow;
    particle.color = source.Tint;
    _particles.push_back(particle);
}

QVector3D Particles::RandomWithin(const QVector3D& maximum) {
    std::uniform_real_distribution<float> factor(-1, 1);
    const float x = factor(_random), y = factor(_random), z = factor(_random);
    return maximum * QVector3D(x, y, z);
}

}  // namespace Orvanta
