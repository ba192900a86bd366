#pragma once

#include <vector>

#include "core/Bounds.h"
#include "objects/Component.h"

namespace Orvanta {

namespace Geometry {
struct Shape;
}

// Gives an object a place in the level's plane that others can stand on, run into, enter or find. It is on
// the object's layer and follows the object wherever it goes; queries see the new place at once.
//
// Triggers stop nobody. Who meets them is told by OnTriggerEnter, Stay and Exit, and so are they. Two solids
// that reach into each other are told as well, but nothing pushes them apart; only movers stop at solids.
class Collider : public Component {
public:
    ~Collider() override;

    bool IsTrigger() const { return _trigger; }
    void SetTrigger(bool trigger) { Set(_trigger, trigger); }
    // From the object's position to the middle of the collider.
    Vector3 Offset() const { return _offset; }
    void SetOffset(Vector3 offset) { Set(_offset, offset); }

    // Who is older has the lower number. Contacts go by it, and hits at the same distance.
    uint32_t Order() const { return _order; }
    // Grows with each that is created or switched on.
    uint32_t OnSince() const { return _onSince; }
    // What it takes up in the world; the depth counts for nothing and is left out.
    Bounds WorldBounds() const;

    virtual Geometry::Shape WorldShape() const = 0;
    // Whether it stops at solids by itself instead of meeting them.
    virtual bool IsMover() const { return false; }

    // The two pass through each other and don't tell of it, until they are restored.
    void Ignore(Collider& other);
    void Restore(Collider& other);
    bool Ignores(const Collider& other) const;

protected:
    Collider() { WatchPose(); }

    template <class T>
    void Set(T& field, const T& value) {
        if (field == value) return;
        field = value;
        Changed();
    }

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnDestroyed() override;
    void OnPoseChanged() override { Changed(); }

private:
    friend class CollisionSpace;
    friend class ContactPass;
    void Changed();

    static constexpr uint32_t Nowhere = ~0u;

    bool _trigger = false;
    Vector3 _offset;
    TEMPLATE_FIELDS(_trigger, _offset)

    bool _isOn = false;
    uint32_t _order = 0, _onSince = 0;
    uint32_t _place = Nowhere;  // in the grid
    bool _awaitsPlace = false;  // since it changed
    bool _awaitsPass = false;   // since it changed place
    uint32_t _contacts = 0;
    std::vector<Collider*> _ignored;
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

// Stands along the object's y axis. The height includes the round ends.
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

// A slope that rises to the right over the whole of its size. A size below zero turns it over: [-1, 1]
// rises to the left, [1, -1] hangs from a ceiling.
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
