/*
 * Simulates short-lived particles and draws them as one mesh. Each call of Show lets the emitters
 * add particles, then ages, moves and draws them into a fresh mesh that replaces the content of
 * the shared geometry. Particles are kept in scene coordinates, so they no longer follow their
 * model once emitted. The model's "visible" and "age" properties control the emission.
 */
#include "stage/show/Puffs.h"

#include <QtQuick3D/QQuick3DGeometry>

#include "core/Clock.h"
#include "stage/mesh/Mesh.h"
#include "stage/show/PuffSource.h"

namespace Orvanta {

namespace {

// Return the size and opacity of a particle after a share of its life. It grows and fades.
float SizeAt(float share) {
    // The factor is 0.55 at birth, 0.55 + 0.9 * 0.5 = 1 after a quarter of the life, and nearly
    // 1.45 at the end.
    return 0.55f + 0.9f * std::sqrt(share);
}
float OpacityAt(float share) {
    return 0.85f * (1 - share);
}

}  // namespace

Puffs::Puffs(StageWorld& world)
    : _mesh(std::make_unique<QQuick3DGeometry>()),
      _body(world.AddBody("PuffBody", *_mesh)) {
    Mesh().CopyTo(*_mesh);
}
Puffs::~Puffs() = default;

void Puffs::AddSourcesOf(QObject& model) {
    for (PuffSource* source : model.findChildren<PuffSource*>()) _emitters.push_back({source, &model});
}

void Puffs::Show() {
    const float seconds = Time().Delta();
    // Must come before Emit, which dereferences both pointers without a check.
    std::erase_if(_emitters, [](const Emitter& emitter) { return !emitter.source || !emitter.model; });
    for (Emitter& emitter : _emitters) Emit(emitter, seconds);
    // Checked before expired particles are removed, so that the frame in which the last one
    // expires still copies an empty mesh and clears the picture.
    if (_puffs.empty()) return;

    for (Puff& puff : _puffs) puff.age += seconds;
    std::erase_if(_puffs, [](const Puff& puff) { return puff.age >= puff.life; });
    Mesh mesh;
    for (Puff& puff : _puffs) {
        Move(puff, seconds);
        Draw(puff, mesh);
    }
    mesh.CopyTo(*_mesh);
}

void Puffs::Move(Puff& puff, float seconds) {
    // The power makes drag independent of the frame rate: with a drag of 0.75, one second leaves
    // 0.25 of the velocity, as do two half seconds that leave 0.5 each. The drag mustn't exceed 1,
    // or fractional times give NaN.
    puff.velocity *= std::pow(1 - puff.drag, seconds);
    puff.velocity.setY(puff.velocity.y() - puff.weight * seconds);
    puff.position += puff.velocity * seconds;
}

void Puffs::Draw(const Puff& puff, Mesh& mesh) {
    mesh.Paint(puff.color, puff.glow);
    const float share = puff.age / puff.life;
    const float half = puff.size / 2 * SizeAt(share), opacity = OpacityAt(share);
    // All four vertices are at the same position. The vertex shader moves them apart by the x and y of their
    // normals, so that the particle faces the camera. The z is the opacity.
    const uint32_t first = mesh.Add(puff.position, {-half, -half, opacity});
    mesh.Add(puff.position, {half, -half, opacity});
    mesh.Add(puff.position, {half, half, opacity});
    mesh.Add(puff.position, {-half, half, opacity});
    mesh.AddSprite(first);
}

void Puffs::Emit(Emitter& emitter, float seconds) {
    const PuffSource& source = *emitter.source;
    const bool isVisible = emitter.model->property("visible").toBool();
    if (!isVisible) {
        emitter.modelAge = NotSeenYet;
        return;
    }
    const float modelAge = emitter.model->property("age").toFloat();
    const bool hasAppeared = modelAge < emitter.modelAge;
    emitter.modelAge = modelAge;
    // Replaces the fraction left over from before the model appeared.
    if (hasAppeared) emitter.pending = source.Burst;
    // With a rate of 30 at 60 frames per second, this adds 0.5, so one particle is due every
    // second frame.
    if (source.On) emitter.pending += source.Rate * seconds;
    if (emitter.pending < 1) return;
    const auto transform = source.parent()->property("sceneTransform").value<QMatrix4x4>();
    for (; emitter.pending >= 1; --emitter.pending) AddPuff(source, transform);
}

void Puffs::AddPuff(const PuffSource& source, const QMatrix4x4& transform) {
    const float lifeVariation = 0.25f * RandomWithin({1, 0, 0}).x();
    const float scale = transform.mapVector({0, 1, 0}).length();
    const float sizeVariation = 0.3f * RandomWithin({1, 0, 0}).x();
    Puff puff{};
    puff.position = transform.map(RandomWithin(source.Area));
    // Unlike map, mapVector ignores the translation, so the model's place doesn't affect the
    // velocity.
    puff.velocity = transform.mapVector(source.Speed + RandomWithin(source.Spread));
    puff.life = source.Life * (1 + lifeVariation);
    puff.size = source.Size * scale * (1 + sizeVariation);
    puff.weight = source.Weight;
    puff.drag = source.Drag;
    puff.glow = source.Glow;
    puff.color = source.Tint;
    _puffs.push_back(puff);
}

QVector3D Puffs::RandomWithin(const QVector3D& maximum) {
    std::uniform_real_distribution<float> share(-1, 1);
    const float x = share(_random), y = share(_random), z = share(_random);
    return maximum * QVector3D(x, y, z);
}

}  // namespace Orvanta
