#include "collision/Collider.h"

#include "collision/CollisionSpace.h"
#include "objects/GameObject.h"
#include "objects/templates/ComponentType.h"

namespace Orvanta {

REGISTER_COMPONENT(BoxCollider)
REGISTER_COMPONENT(CircleCollider)
REGISTER_COMPONENT(CapsuleCollider)
REGISTER_COMPONENT(RampCollider)

using Geometry::Point;
using Geometry::Shape;

namespace {

// The vectors from the centre of a box to three of its faces, in the world and projected onto the x-y plane.
struct ProjectedHalfSides {
    Point x, y, z;

    ProjectedHalfSides(const GameObject& object, Vector3 size) {
        const Vector3 half = Scaled(object.Scale(), size) * 0.5f;
        if (object.Rotation() == Quaternion{}) {
            x = {half.x, 0};
            y = {0, half.y};
            return;
        }
        x = object.Rotation() * Vector3(half.x, 0, 0);
        y = object.Rotation() * Vector3(0, half.y, 0);
        z = object.Rotation() * Vector3(0, 0, half.z);
    }
};

double AreaBetween(Point a, Point b) {
    return std::abs(Cross(a, b));
}

// Returns a parallelogram that has sides along `a` and `b`, and encloses the projection of a box. `a`, `b`
// and `third` are the ProjectedHalfSides of the box, in any order.
Shape ExtendedParallelogram(Point centre, Point a, Point b, Point third) {
    const double area = AreaBetween(a, b);
    // If the box is flat and seen edge-on, all half sides are parallel, and their lengths add up.
    if (area == 0) return Shape::Box(centre, Dot(a, third) < 0 ? a - third : a + third, b);
    // `third` consists of a part along `a` and a part along `b`. The projection reaches further than `a` and
    // `b` by these parts, so lengthen both sides by them.
    const double partAlongA = AreaBetween(third, b) / area;  // relative to the length of `a`
    const double partAlongB = AreaBetween(a, third) / area;  // relative to the length of `b`
    return Shape::Box(centre, a * (1 + partAlongA), b * (1 + partAlongB));
}

// Returns a parallelogram that encloses the projection of a box. The projection is usually a hexagon. It is a
// parallelogram itself if two of the half sides are parallel, as after a turn around y alone.
Shape EnclosingParallelogram(Point centre, const ProjectedHalfSides& half) {
    // Use the two half sides with the largest area between them, because their parallelogram needs the
    // smallest extension.
    const double areaXY = AreaBetween(half.x, half.y);
    const double areaYZ = AreaBetween(half.y, half.z);
    const double areaXZ = AreaBetween(half.x, half.z);
    if (areaXY >= areaYZ && areaXY >= areaXZ) return ExtendedParallelogram(centre, half.x, half.y, half.z);
    if (areaYZ >= areaXZ) return ExtendedParallelogram(centre, half.z, half.y, half.x);
    return ExtendedParallelogram(centre, half.x, half.z, half.y);
}

}  // namespace

Collider::~Collider() {
    while (!_ignored.empty()) StopIgnoring(*_ignored.back());
}

void Collider::Ignore(Collider& other) {
    if (Ignores(other)) return;
    _ignored.push_back(&other);
    other._ignored.push_back(this);
    MarkChanged();
}

void Collider::StopIgnoring(Collider& other) {
    if (!Ignores(other)) return;
    std::erase(_ignored, &other);
    std::erase(other._ignored, this);
    if (Alive()) MarkChanged();
}

bool Collider::Ignores(const Collider& other) const {
    return std::find(_ignored.begin(), _ignored.end(), &other) != _ignored.end();
}

Bounds Collider::WorldBounds() const {
    const Geometry::Area area = WorldShape().BoundingBox();
    Vector3 min = area.min.ToVector(), max = area.max.ToVector();
    min.z = max.z = Object().ToWorld(_offset).z;
    return Bounds::Between(min, max);
}

void Collider::OnCreated() {
    _creationNumber = Collisions().NextNumber();
}

void Collider::OnEnabled() {
    _isActive = true;
    _enabledNumber = Collisions().NextNumber();
    MarkChanged();
}

void Collider::OnDisabled() {
    _isActive = false;
    if (IsInGrid()) Collisions().Remove(*this);
    const bool isDisabledItself = !Enabled();  // by SetEnabled
    if (isDisabledItself) return;              // the next contact pass ends its contacts
    // The object was deactivated, or the collider or its object is being destroyed. End the contacts now,
    // while listeners can still access the object.
    if (_contactCount > 0) Collisions().Contacts.EndContactsOf(*this);
}

void Collider::OnDestroyed() {
    if (_contactCount > 0) Collisions().Contacts.EndContactsOf(*this);
}

void Collider::MarkChanged() {
    if (_isActive && !_isChangedSinceGridUpdate) Collisions().QueueUpdate(*this);
}

Shape BoxCollider::WorldShape() const {
    const ProjectedHalfSides half(Object(), _size);
    const Point centre = Object().ToWorld(Offset());
    const bool isDepthVisible = half.z != Point{};
    return isDepthVisible ? EnclosingParallelogram(centre, half) : Shape::Box(centre, half.x, half.y);
}

Shape RampCollider::WorldShape() const {
    const ProjectedHalfSides half(Object(), _size);
    const Point centre = Object().ToWorld(Offset());
    // The triangle approximates the projection of the ramp onto the x-y plane. If the ramp is turned around
    // y, its projected width gets shorter and its projected depth longer. So use the longer one of the two as
    // the base of the triangle.
    const Point halfWidth = half.x, halfHeight = half.y, halfDepth = half.z;
    const Point halfBase = halfWidth.Length() >= halfDepth.Length() ? halfWidth : halfDepth;
    // These names are right for a ramp that is neither turned nor mirrored.
    const Point lowerLeft = centre - halfBase - halfHeight;
    const Point lowerRight = centre + halfBase - halfHeight;
    const Point upperRight = centre + halfBase + halfHeight;
    return Shape::Triangle(lowerLeft, lowerRight, upperRight);
}

Shape CircleCollider::WorldShape() const {
    const Vector3 scale = Object().Scale();
    const float largestScale = std::max({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
    return Shape::Circle(Object().ToWorld(Offset()), std::abs(_radius) * largestScale);
}

Shape CapsuleCollider::WorldShape() const {
    return ShapeAlong(Object().Rotation() * Vector3::Up());
}

Shape CapsuleCollider::ShapeAlong(Vector3 up) const {
    const Vector3 scale = Object().Scale();
    const double radius = std::abs(_radius) * std::max(std::abs(scale.x), std::abs(scale.z));
    const double halfCoreLength = std::max(std::abs(_height * scale.y) / 2 - radius, 0.);
    return Shape::Capsule(Object().ToWorld(Offset()), Point(up) * halfCoreLength, radius);
}

}  // namespace Orvanta
