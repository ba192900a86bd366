#include "stage/show/Particles.h"

#include <utility>

#include "core/Clock.h"
#include "stage/mesh/Mesh.h"
#include "stage/mesh/MeshGeometry.h"
#include "stage/show/PuffSource.h"

namespace Orvanta {

namespace {

// A particle grows and fades during its life. These functions return the factor by which its size is
// multiplied, and its opacity. `relativeAge` goes from 0 to 1, the end of the particle's life.
float SizeAt(float relativeAge) {
    return 0.55f + 0.9f * std::sqrt(relativeAge);
}
float OpacityAt(float relativeAge) {
    return 0.85f * (1 - relativeAge);
}

}  // namespace

Particles::Particles(StageWorld& world)
    : _mesh(std::make_unique<MeshGeometry>()),
      _body(world.AddMesh("PuffBody", *_mesh)) {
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
    if (_particles.empty()) return;  // the mesh is already empty, too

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
    mesh.UseColor(particle.color, particle.glow);
    const float relativeAge = particle.age / particle.life;
    const float half = particle.size / 2 * SizeAt(relativeAge), opacity = OpacityAt(relativeAge);
    // The particle is drawn as a square that faces the camera. All four vertices are at its centre, and the
    // vertex shader moves them to the corners. Instead of a normal, each vertex has the offset of its corner
    // in x and y, and the opacity in z.
    const uint32_t lowLeft = mesh.Add(particle.position, {-half, -half, opacity}),
                   lowRight = mesh.Add(particle.position, {half, -half, opacity}),
                   highRight = mesh.Add(particle.position, {half, half, opacity}),
                   highLeft = mesh.Add(particle.position, {-half, half, opacity});
    mesh.AddSprite(lowLeft, lowRight, highRight, highLeft);
}

void Particles::Emit(Emitter& emitter, float seconds) {
    const PuffSource& source = *emitter.source;
    const bool isVisible = emitter.model->property("visible").toBool();
    const bool wasVisible = std::exchange(emitter.wasVisible, isVisible);
    if (!isVisible) return;
    const float modelAge = emitter.model->property("age").toFloat();
    const float previousModelAge = std::exchange(emitter.previousModelAge, modelAge);
    // A model's age drops when its visual is restarted, or when the model is reused for a newer visual.
    const bool hasAppeared = !wasVisible || modelAge < previousModelAge;
    // `On` only switches the steady stream of particles. The burst always comes when the model appears.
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
    const float scale = transform.mapVector({0, 1, 0}).length();
    Particle particle{};
    particle.position = transform.map(RandomPlusOrMinus(source.Area));
    particle.velocity = transform.mapVector(source.Speed + RandomPlusOrMinus(source.Spread));
    particle.life = source.Life * (1 + RandomPlusOrMinus(0.25f));
    particle.size = source.Size * scale * (1 + RandomPlusOrMinus(0.3f));
    particle.weight = source.Weight;
    particle.drag = source.Drag;
    particle.glow = source.Glow;
    particle.color = source.Tint;
    _particles.push_back(particle);
}

float Particles::RandomPlusOrMinus(float maximum) {
    return std::uniform_real_distribution<float>(-1, 1)(_random) * maximum;
}
QVector3D Particles::RandomPlusOrMinus(const QVector3D& maximum) {
    const float x = RandomPlusOrMinus(maximum.x());
    const float y = RandomPlusOrMinus(maximum.y());
    const float z = RandomPlusOrMinus(maximum.z());
    return {x, y, z};
}

}  // namespace Orvanta
