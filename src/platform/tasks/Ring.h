#pragma once

namespace Orvanta::detail {

template <class T>
class Ring;

// Lets a T stand in one ring of Ts at a time. It leaves when it goes, so nobody has to tell the ring.
template <class T>
class Place {
public:
    Place() = default;
    ~Place() { Leave(); }
    Place(const Place&) = delete;
    Place& operator=(const Place&) = delete;

private:
    friend class Ring<T>;

    void Leave() {
        _before->_after = _after;
        _after->_before = _before;
        _before = _after = this;
    }

    Place* _before = this;
    Place* _after = this;
};

// A list in order of joining that owns nothing and costs no memory of its own.
template <class T>
class Ring {
public:
    void Add(T& last) { Add(static_cast<Place<T>&>(last)); }
    static void Remove(T& member) { static_cast<Place<T>&>(member).Leave(); }

    T* First() const { return _end._after == &_end ? nullptr : static_cast<T*>(_end._after); }
    T* After(const T& member) const {
        Place<T>* after = static_cast<const Place<T>&>(member)._after;
        return after == &_end ? nullptr : static_cast<T*>(after);
    }
    T* TakeFirst() {
        T* first = First();
        if (first) Remove(*first);
        return first;
    }

    // All members of the other ring move behind those of this one.
    void TakeAll(Ring& other) {
        if (!other.First()) return;
        Place<T>*first = other._end._after, *last = other._end._before;
        other._end._before = other._end._after = &other._end;
        first->_before = _end._before;
        last->_after = &_end;
        _end._before->_after = first;
        _end._before = last;
    }

private:
    void Add(Place<T>& last) {
        last.Leave();
        last._before = _end._before;
        last._after = &_end;
        _end._before->_after = &last;
        _end._before = &last;
    }

    Place<T> _end;
};

}  // namespace Orvanta::detail
