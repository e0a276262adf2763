#pragma once
// Only for the sources of this folder.
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/physics/Bullet.h"

namespace engine {

/// Finds things whose boxes touch. Things of one kind that touch the same layers share a tree: a moving limb only
/// searches those that may touch limbs, and a ray for the ground skips thousands of limbs.
class BoxTrees final : public btBroadphaseInterface {
public:
    /// Carried things are placed from outside: they and still things don't push each other.
    enum class Kind : std::uint8_t { Still, Carried, StillTrigger, MovingTrigger, Simulated };
    explicit BoxTrees(Kind (*kindOf)(const btCollisionObject&)) : _kindOf(kindOf) {}
    ~BoxTrees() override;

    /// Finds things of `first` and later kinds on these layers whose boxes overlap this one.
    void Around(std::uint32_t layers, const btVector3& low, const btVector3& high, btBroadphaseAabbCallback& found,
                Kind first = Kind::Still) const;
    /// Whether something here would touch that thing if it were here.
    bool MeetsAny(const btBroadphaseProxy& thing, const btVector3& low, const btVector3& high) const;
    /// Finds things on these layers whose boxes, enlarged by the margin, are on the line. The callback may shorten it
    /// meanwhile.
    void Along(std::uint32_t layers, const btVector3& from, const btVector3& way, const btVector3& margin,
               btBroadphaseRayCallback& found) const;

    btBroadphaseProxy* createProxy(const btVector3& low, const btVector3& high, int shape, void* object, int group,
                                   int mask, btDispatcher* dispatcher) override;
    void destroyProxy(btBroadphaseProxy* proxy, btDispatcher* dispatcher) override;
    void setAabb(btBroadphaseProxy* proxy, const btVector3& low, const btVector3& high,
                 btDispatcher* dispatcher) override;
    void getAabb(btBroadphaseProxy* proxy, btVector3& low, btVector3& high) const override;
    void rayTest(const btVector3& from, const btVector3& to, btBroadphaseRayCallback& found, const btVector3& low,
                 const btVector3& high) override;
    void aabbTest(const btVector3& low, const btVector3& high, btBroadphaseAabbCallback& found) override {
        Around(~0u, low, high, found);
    }
    void calculateOverlappingPairs(btDispatcher* dispatcher) override;
    btOverlappingPairCache* getOverlappingPairCache() override { return &_pairs; }
    const btOverlappingPairCache* getOverlappingPairCache() const override { return &_pairs; }
    void getBroadphaseAabb(btVector3& low, btVector3& high) const override;
    void printStats() override {}

private:
    struct Tree {
        Kind Holds;
        std::uint32_t Layers, Mask;  // layers they are on, and layers they touch
        btDbvt Boxes;
    };
    struct Box final : btBroadphaseProxy {
        using btBroadphaseProxy::btBroadphaseProxy;
        btDbvtNode* Leaf = nullptr;
        Tree* In = nullptr;
    };
    struct AnyOrder {
        bool operator()(const btDbvtVolume&, const btDbvtVolume&) const { return false; }
    };
    template <class Meets, class Visit, class Swaps = AnyOrder>
    static bool Walk(const btDbvtNode* root, const Meets& meets, const Visit& visit, const Swaps& swaps = {});
    static bool MayMeet(const btBroadphaseProxy& thing, const Tree& tree);
    void FindPairs(Box& box);

    Kind (*_kindOf)(const btCollisionObject&);
    std::vector<std::unique_ptr<Tree>> _trees;
    btHashedOverlappingPairCache _pairs;
    int _lastId = 0;
    std::size_t _tidied = 0;  // the tree
};

}  // namespace engine
