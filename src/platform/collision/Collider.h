#pragma once

#include <vector>

#include "core/Bounds.h"
#include "objects/Component.h"

namespace Orvanta {

namespace Geometry {
struct Shape;
}

// The shape of an object for collisions and queries, in the x-y plane. It belongs to the object's layer and
// follows the object's pose; queries use the new pose at once.
//
// Triggers block nothing. When a trigger overlaps another collider, the objects of both are notified by
// OnTriggerEnter, Stay and Exit. The same happens if two solid colliders overlap, unless one of them is a
// CapsuleMover. Only a CapsuleMover is blocked by solid colliders; other colliders are never pushed apart.
class Collider : public Component {
public:
    ~Collider() override;

    bool IsTrigger() const { return _trigger; }
    void SetTrigger(bool trigger) { Set(_trigger, trigger); }
    // The centre of the collider, in the object's local space.
    Vector3 Offset() const { return _offset; }
    void SetOffset(Vector3 offset) { Set(_offset, offset); }

    // Colliders that were created earlier have lower numbers. Contacts, overlaps and hits at the same
    // distance are sorted by this number.
    uint32_t CreationNumber() const { return _creationNumber; }
    // A number from the same counter as CreationNumber. The collider gets a new one whenever it is enabled,
    // so that a mover can tell which colliders were enabled after a certain moment.
    uint32_t EnabledNumber() const { return _enabledNumber; }
    // The bounding box in the world. Its depth is 0, because collisions ignore z.
    Bounds WorldBounds() const;

    virtual Geometry::Shape WorldShape() const = 0;
    // True for a CapsuleMover, which is blocked by solid colliders instead of overlapping them.
    virtual bool IsMover() const { return false; }

    // Lets the two colliders pass through each other without notifications, until StopIgnoring is called.
    void Ignore(Collider& other);
    void StopIgnoring(Collider& other);
    bool Ignores(const Collider& other) const;

protected:
    Collider() { WatchPose(); }

    // Sets a field, and updates the collider in the CollisionSpace if the value is new.
    template <class T>
    void Set(T& field, const T& value) {
        if (field == value) return;
        field = value;
        MarkChanged();
    }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    void OnPoseChanged() override { MarkChanged(); }

private:
    friend class CollisionSpace;
    friend class ContactPass;
    void MarkChanged();
    bool IsInGrid() const { return _gridId != NotInGrid; }

    static constexpr uint32_t NotInGrid = ~0u;

    bool _trigger = false;
    Vector3 _offset;
    TEMPLATE_FIELDS(_trigger, _offset)

    bool _isActive = false;
    uint32_t _creationNumber = 0;
    uint32_t _enabledNumber = 0;
    uint32_t _gridId = NotInGrid;
    bool _isChangedSinceGridUpdate = false;
    bool _isChangedSinceContactPass = false;
    uint32_t _contactCount = 0;
    std::vector<Collider*> _ignored;  // each of these also has this collider in its list
};

class BoxCollider final : public Collider {
public:
    Vector3 Size() const { return _size; }
    void SetSize(Vector3 size) { Set(_size, size); }
    Geometry::Shape WorldShape() const override;

private:
    Vector3 _size = Vector3::One();
    TEMPLATE_FIELDS(_size)
};

class CircleCollider final : public Collider {
public:
    float Radius() const { return _radius; }
    void SetRadius(float radius) { Set(_radius, radius); }
    Geometry::Shape WorldShape() const override;

private:
    float _radius = 0.5f;
    TEMPLATE_FIELDS(_radius)
};

// A capsule along the object's y axis. The height includes the round ends.
class CapsuleCollider : public Collider {
public:
    float Height() const { return _height; }
    void SetHeight(float height) { Set(_height, height); }
    float Radius() const { return _radius; }
    void SetRadius(float radius) { Set(_radius, radius); }
    Geometry::Shape WorldShape() const override;

protected:
    Geometry::Shape ShapeAlong(Vector3 up) const;

private:
    float _height = 2;
    float _radius = 0.5f;
    TEMPLATE_FIELDS(_height, _radius)
};

// A right-angled triangle, the lower right half of a box of the size Size(). Its slope rises from the lower
// left to the upper right corner of the box. Negative sizes mirror the triangle: [-1, 1] rises to the left,
// [1, -1] hangs from a ceiling.
class RampCollider final : public Collider {
public:
    Vector3 Size() const { return _size; }
    void SetSize(Vector3 size) { Set(_size, size); }
    Geometry::Shape WorldShape() const override;

private:
    Vector3 _size = Vector3::One();
    TEMPLATE_FIELDS(_size)
};

}  // namespace Orvanta
