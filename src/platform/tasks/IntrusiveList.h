#pragma once

namespace Orvanta::detail {

template <class T>
class IntrusiveList;

// The base class of a type T whose objects can be members of an IntrusiveList. An object can be in one list
// at a time, and its destructor removes it from the list.
template <class T>
class ListNode {
public:
    ListNode() = default;
    ~ListNode() { Unlink(); }
    ListNode(const ListNode&) = delete;
    ListNode& operator=(const ListNode&) = delete;

private:
    friend class IntrusiveList<T>;

    void Unlink() {
        _previous->_next = _next;
        _next->_previous = _previous;
        _previous = _next = this;
    }

    ListNode* _previous = this;
    ListNode* _next = this;
};

// A doubly linked list that neither owns nor allocates its members.
template <class T>
class IntrusiveList {
public:
    // Adds a member at the end. If the member is in a list already, it is removed from that list first.
    void Add(T& member) { Add(static_cast<ListNode<T>&>(member)); }
    static void Remove(T& member) { static_cast<ListNode<T>&>(member).Unlink(); }

    T* First() const { return _end._next == &_end ? nullptr : static_cast<T*>(_end._next); }
    T* Next(const T& member) const {
        ListNode<T>* next = static_cast<const ListNode<T>&>(member)._next;
        return next == &_end ? nullptr : static_cast<T*>(next);
    }
    T* PopFirst() {
        T* first = First();
        if (first) Remove(*first);
        return first;
    }

    // Moves all members of the other list to the end of this one.
    void TakeAllFrom(IntrusiveList& other) {
        if (!other.First()) return;
        ListNode<T>* first = other._end._next;
        ListNode<T>* last = other._end._previous;
        other._end._previous = other._end._next = &other._end;  // now the other list is empty
        first->_previous = _end._previous;
        last->_next = &_end;
        _end._previous->_next = first;
        _end._previous = last;
    }

    // Moves all members of the other list to the front of this one.
    void Prepend(IntrusiveList& other) {
        other.TakeAllFrom(*this);
        TakeAllFrom(other);
    }

private:
    void Add(ListNode<T>& member) {
        member.Unlink();
        member._previous = _end._previous;
        member._next = &_end;
        _end._previous->_next = &member;
        _end._previous = &member;
    }

    ListNode<T> _end;  // links the last member with the first, so the list is a ring
};

}  // namespace Orvanta::detail
