/*
 * Checks each new node for duplicates and cycles before handing it to the shared graph code, so
 * that a graph built through AddNode alone stays without cycles.
 */
#pragma once
#include "game/common/DependencyGraph.h"

namespace game {

template <class TNode> struct DANodeComparer {
    static bool Equals(const TNode& x, const TNode& y) { return x.Equals(y); }
};

/// A graph without cycles, such as the skills that unlock each other.
template <class TNode> class DAGraph : public DependencyGraph<TNode, DANodeComparer<TNode>> {
public:
    class INode {
    public:
        virtual ~INode() = default;
        virtual bool Equals(const TNode& x) const = 0;
    };
    using typename DependencyGraph<TNode, DANodeComparer<TNode>>::Node;
    using typename DependencyGraph<TNode, DANodeComparer<TNode>>::Nodes;

    void AddNode(const Node& node, const Nodes& outNodes) {
        AssertUtils::IsValidArg(!this->ContainsNode(node), "node", "The provided node is already exists");
        AssertUtils::IsValidArg(!CausesCycle(node, outNodes), "node",
                                "Adding this node with outgoing neighbors causes a cycle");
        this->AddNodeAndCreateLinks(node, outNodes);
    }
    /// Whether adding the node would close a cycle.
    bool CausesCycle(const Node& node, const Nodes& outNodes) const {
        for (const Node& out : outNodes) {
            if (this->IsSame(out, node)) return true;
            // A node can have incoming edges before it is added, since others may name it in
            // advance. If A was added with an edge to B, adding B with an edge to A is caught
            // here: A is among B's incoming nodes, and the path from A to A exists.
            for (const Node& in : this->GetIncomingNodes(node)) {
                if (this->PathExists(out, in)) return true;
            }
        }
        return false;
    }
    /// Nodes that no edge leads to.
    Nodes GetRootNodes() const {
        Nodes roots;
        for (const auto& entry : this->Entries()) {
            if (entry.Incoming.empty()) roots.push_back(entry.Self);
        }
        return roots;
    }
};

}  // namespace game
