#include "stage/show/Puffs.h"

#include <QtQuick3D/QQuick3DGeometry>

#include "core/Clock.h"
#include "stage/mesh/Mesh.h"
#include "stage/show/PuffSource.h"

namespace Orvanta {

namespace {

// Return the size and opacity of a particle after a share of its life. It grows and fades.
float SizeAt(float share) {
    return 0.55f + 0.9f * std::sqrt(share);
}
float OpacityAt(float share) {
    return 0.85f * (1 - share);
}

}  // namespace

Puffs::Puffs(StageWorld& world)
    : _mesh(std::make_unique<QQuick3DGeometry>()),
      _body(world.AddBody("PuffBody", *_mesh)) {
    Mesh().Fill(*_mesh);
}
Puffs::~Puffs() = default;

void Puffs::Watch(QObject& model) {
    for (PuffSource* source : model.findChildren<PuffSource*>()) _watched.push_back({source, &model});
}

void Puffs::Show() {
    const float seconds = Time().Delta();
    std::erase_if(_watched, [](const Watched& watched) { return !watched.source || !watched.model; });
    for (Watched& watched : _watched) Emit(watched, seconds);
    if (_puffs.empty()) return;

    Mesh mesh;
    std::erase_if(_puffs, [seconds](Puff& puff) { return (puff.age += seconds) >= puff.life; });
    for (Puff& puff : _puffs) {
        puff.speed *= std::pow(1 - puff.drag, seconds);
        puff.speed.setY(puff.speed.y() - puff.weight * seconds);
        puff.place += puff.speed * seconds;
        mesh.Paint(puff.color, puff.glow);
        const float share = puff.age / puff.life;
        const float half = puff.size / 2 * SizeAt(share), opacity = OpacityAt(share);
        // All four vertices are at the same position. The vertex shader moves them apart by the x and y of
        // their normals, so that the particle faces the camera. The z is the opacity.
        const uint32_t corner = mesh.Add(puff.place, {-half, -half, opacity});
        mesh.Add(puff.place, {half, -half, opacity});
        mesh.Add(puff.place, {half, half, opacity});
        mesh.Add(puff.place, {-half, half, opacity});
        mesh.AddSprite(corner);
    }
    mesh.Fill(*_mesh);
}

void Puffs::Emit(Watched& watched, float seconds) {
    const PuffSource& source = *watched.source;
    if (!watched.model->property("visible").toBool()) {
        watched.age = 1e9f;
        return;
    }
    const float age = watched.model->property("age").toFloat();
    const bool appeared = age < watched.age;
    watched.age = age;
    if (appeared) watched.due = source.Burst;
    if (source.On) watched.due += source.Rate * seconds;
    if (watched.due < 1) return;
    const auto place = source.parent()->property("sceneTransform").value<QMatrix4x4>();
    for (; watched.due >= 1; --watched.due) Add(source, place);
}

void Puffs::Add(const PuffSource& source, const QMatrix4x4& place) {
    const float life = source.Life * (1 + 0.25f * Within({1, 0, 0}).x());
    const float size = source.Size * place.mapVector({0, 1, 0}).length() * (1 + 0.3f * Within({1, 0, 0}).x());
    _puffs.push_back({place.map(Within(source.Area)), place.mapVector(source.Speed + Within(source.Spread)),
        0, life, size, source.Weight, source.Drag, source.Glow, source.Tint});
}

QVector3D Puffs::Within(const QVector3D& reach) {
    std::uniform_real_distribution<float> share(-1, 1);
    const float x = share(_random), y = share(_random), z = share(_random);
    return reach * QVector3D(x, y, z);
}

}  // namespace Orvanta
