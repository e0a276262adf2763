#pragma once
#include <cstddef>
#include <span>
#include <utility>
#include <vector>

namespace game {

/// Base of anything kept in a FastPriorityQueue; it can only be in one at a time.
struct INode {
    int QueueIndex = 0;  // its position, from 1; 0 if it was never queued
    float Priority = 0;  // lowest first
};

/// Always kept sorted, which suits a few items that move little. Of equal ones, the latest comes first. It doesn't
/// grow: check Count and MaxSize before adding.
template <class T> class FastPriorityQueue {
public:
    explicit FastPriorityQueue(int maxNodes) : _maxSize(maxNodes) {
        _nodes.reserve(static_cast<std::size_t>(maxNodes));
    }

    int Count() const { return static_cast<int>(_nodes.size()); }
    int MaxSize() const { return _maxSize; }
    T* First() const { return _nodes.empty() ? nullptr : _nodes.front(); }
    T* operator[](int index) const { return _nodes[static_cast<std::size_t>(index)]; }
    std::span<T* const> Items() const { return _nodes; }
    bool Contains(const T& node) const {
        return node.QueueIndex >= 1 && node.QueueIndex <= Count() && (*this)[node.QueueIndex - 1] == &node;
    }

    void Clear() { _nodes.clear(); }
    void Enqueue(T& node, float priority) {
        node.Priority = priority;
        _nodes.push_back(&node);
        node.QueueIndex = Count();
        MoveForward(node);
    }
    T* Dequeue() {
        T* first = _nodes.front();
        Remove(*first);
        return first;
    }
    void Remove(T& node) {
        while (node.QueueIndex < Count()) SwapWithNext(node.QueueIndex);
        _nodes.pop_back();
    }
    void UpdatePriority(T& node, float priority) {
        node.Priority = priority;
        if (node.QueueIndex > 1 && priority < At(node.QueueIndex - 1).Priority) {
            MoveForward(node);
        } else {
            while (node.QueueIndex < Count() && At(node.QueueIndex + 1).Priority < priority) {
                SwapWithNext(node.QueueIndex);
            }
        }
    }
    bool IsValidQueue() const {
        for (int i = 1; i < Count(); ++i) {
            if (At(i + 1).Priority < At(i).Priority) return false;
        }
        return true;
    }

private:
    T& At(int place) const { return *_nodes[static_cast<std::size_t>(place - 1)]; }
    void MoveForward(T& node) {
        while (node.QueueIndex > 1 && !(At(node.QueueIndex - 1).Priority < node.Priority)) {
            SwapWithNext(node.QueueIndex - 1);
        }
    }
    void SwapWithNext(int place) {
        std::swap(_nodes[static_cast<std::size_t>(place - 1)], _nodes[static_cast<std::size_t>(place)]);
        At(place).QueueIndex = place;
        At(place + 1).QueueIndex = place + 1;
    }

    std::vector<T*> _nodes;
    int _maxSize;
};

}  // namespace game
