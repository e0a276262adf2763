/*
 * Keeps directed edges from both ends: each entry lists the nodes it leads to and the nodes that
 * lead to it. Derived graphs check a new node first and then call AddNodeAndCreateLinks, which
 * fills both lists and makes entries for named nodes that haven't been added. Lookups go through
 * Find and the comparer, so two pointers to equal nodes count as one node. Removal takes the node
 * out of the lists of the others as well as dropping its entry.
 */
#pragma once
#include <algorithm>
#include <cstddef>
#include <deque>
#include <memory>
#include <string>
#include <vector>

#include "game/common/AssertUtils.h"

namespace game {

/// Nodes with directed edges. An edge may lead to a node that is added later, or never. Graphs are small, so nodes are
/// compared one by one.
template <class TNode, class NodeComparer> class DependencyGraph {
public:
    using Node = std::shared_ptr<TNode>;
    using Nodes = std::vector<Node>;

    int NodesCount() const {
        return static_cast<int>(std::count_if(_entries.begin(), _entries.end(), [](auto& e) { return e.IsAdded; }));
    }
    bool ContainsNode(const Node& node) const {
        AssertUtils::NotNull(node, "node");
        const Entry* entry = Find(node);
        return entry != nullptr && entry->IsAdded;
    }
    void RemoveNode(const Node& node) {
        AssertUtils::IsValidArg(ContainsNode(node), "node", "Node does not exist");
        // A copy, because the caller's reference may point into one of the lists cleaned below,
        // and the comparisons need the node until the end.
        Entry removed = *Find(node);
        for (Entry& entry : _entries) {
            Erase(entry.Incoming, removed.Self);
            Erase(entry.Outgoing, removed.Self);
        }
        _entries.erase(std::find_if(_entries.begin(), _entries.end(),
                                    [&](const Entry& entry) { return IsSame(entry.Self, removed.Self); }));
    }
    /// Follows the edges; a node reaches itself.
    bool PathExists(const Node& startNode, const Node& endNode) const {
        AssertUtils::NotNull(startNode, "startNode");
        AssertUtils::NotNull(endNode, "endNode");
        // Serves both as the record of visited nodes and as the queue: AddOnce appends only new
        // ones, so the loop ends even in a cycle. It goes by index because appending may move the
        // elements.
        Nodes visited{startNode};
        for (std::size_t i = 0; i < visited.size(); ++i) {
            if (IsSame(visited[i], endNode)) return true;
            const Entry* entry = Find(visited[i]);
            if (entry == nullptr) continue;
            for (const Node& next : entry->Outgoing) AddOnce(visited, next);
        }
        return false;
    }
    // Valid until an edge of that node changes.
    const Nodes& GetOutgoingNodes(const Node& node) const { return NodesOf(node, &Entry::Outgoing); }
    const Nodes& GetIncomingNodes(const Node& node) const { return NodesOf(node, &Entry::Incoming); }

protected:
    struct Entry {
        Node Self;
        Nodes Outgoing;
        Nodes Incoming;
        bool IsAdded = false;  // otherwise only named by others
    };

    static bool IsSame(const Node& a, const Node& b) { return NodeComparer::Equals(*a, *b); }
    const Entry* Find(const Node& node) const {
        auto found = std::find_if(_entries.begin(), _entries.end(),
                                  [&](const Entry& entry) { return IsSame(entry.Self, node); });
        return found == _entries.end() ? nullptr : &*found;
    }
    const std::deque<Entry>& Entries() const { return _entries; }
    void AddNodeAndCreateLinks(const Node& newNode, const Nodes& outNodes) {
        Entry& added = FindOrAdd(newNode);
        // The entry may exist already because another node named this one. Its incoming edges are
        // kept, and from now on it holds the pointer given here.
        added.Self = newNode;
        added.IsAdded = true;
        for (const Node& out : outNodes) {
            AddOnce(added.Outgoing, out);
            AddOnce(FindOrAdd(out).Incoming, newNode);
        }
    }

private:
    Entry& FindOrAdd(const Node& node) {
        // The cast only drops the const that Find adds; this method isn't const, so the entry may
        // be changed.
        if (const Entry* known = Find(node)) return const_cast<Entry&>(*known);
        return _entries.emplace_back(Entry{node, {}, {}, false});
    }
    const Nodes& NodesOf(const Node& node, Nodes Entry::*list) const {
        // One shared empty list, so that a reference can be returned for a node without an entry
        // too.
        static const Nodes none;
        AssertUtils::NotNull(node, "node");
        const Entry* entry = Find(node);
        return entry == nullptr ? none : entry->*list;
    }
    static void AddOnce(Nodes& nodes, const Node& node) {
        if (std::none_of(nodes.begin(), nodes.end(), [&](const Node& known) { return IsSame(known, node); })) {
            nodes.push_back(node);
        }
    }
    static void Erase(Nodes& nodes, const Node& node) {
        std::erase_if(nodes, [&](const Node& known) { return IsSame(known, node); });
    }

    std::deque<Entry> _entries;  // a deque, so that nodes don't move when others are added
};

}  // namespace game
