/*
 * Adds nodes to the shared graph code with a check for duplicates only, so edges may lead back to
 * where they started.
 */
#pragma once
#include "game/common/DependencyGraph.h"

namespace game {

template <class TNode> struct DCNodeComparer {
    static bool Equals(const TNode& x, const TNode& y) {
        // The integers are compared first, so Equals runs only for nodes whose hash codes match.
        return x.GetHashCodeForComparer() == y.GetHashCodeForComparer() && x.Equals(y);
    }
};

/// A graph that may have cycles.
template <class TNode> class DCGraph : public DependencyGraph<TNode, DCNodeComparer<TNode>> {
public:
    class INode {
    public:
        virtual ~INode() = default;
        virtual bool Equals(const TNode& x) const = 0;
        virtual int GetHashCodeForComparer() const = 0;  // the same for equal nodes
        virtual std::string ToString() const = 0;
    };
    using typename DependencyGraph<TNode, DCNodeComparer<TNode>>::Node;
    using typename DependencyGraph<TNode, DCNodeComparer<TNode>>::Nodes;

    void AddNode(const Node& node, const Nodes& outNodes) {
        if (this->ContainsNode(node)) {
            // Built inside the branch, so that ToString and the joining of the text run only for a
            // duplicate.
            AssertUtils::IsValidArg(false, "node", "The provided node(" + node->ToString() + ") is already exists");
        }
        this->AddNodeAndCreateLinks(node, outNodes);
    }
};

}  // namespace game
