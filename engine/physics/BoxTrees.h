#pragma once
// For the sources of this folder alone.
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/physics/Bullet.h"

namespace engine {

/// Finds whose boxes meet. Things of one kind that meet the same have a tree of their own: a limb that moves looks only
/// among those that may touch limbs, and a ray for the ground passes thousands of limbs by.
class BoxTrees final : public btBroadphaseInterface {
public:
    /// Carried ones are put where they are: neither they nor the still ones push each other.
    enum class Kind : std::uint8_t { Still, Carried, StillTrigger, MovingTrigger, Simulated };
    explicit BoxTrees(Kind (*kindOf)(const btCollisionObject&)) : _kindOf(kindOf) {}
    ~BoxTrees() override;

    /// All on these layers whose box meets that one, of this kind and those after it.
    void Around(std::uint32_t layers, const btVector3& low, const btVector3& high, btBroadphaseAabbCallback& found,
                Kind first = Kind::Still) const;
    /// Whether something here would meet that thing if it came.
    bool MeetsAny(const btBroadphaseProxy& thing, const btVector3& low, const btVector3& high) const;
    /// All on these layers whose box, larger by the margin, lies on the way. The callback may shorten it meanwhile.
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
        std::uint32_t Layers, Mask;  // on which they are, and which they meet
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
    std::size_t _tidied = 0;  // tree
};

}  // namespace engine
