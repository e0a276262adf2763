#include "engine/physics/BoxTrees.h"

#include <algorithm>
#include <iterator>

namespace engine {
namespace {

constexpr float Room = 0.05f;  // m, margin around moving things, so they rarely change their place in the tree

/// Compares all sides at once: which of them decides can't be foreseen, and branches would cost more.
struct Surroundings {
    btVector3 Low, High;
    bool operator()(const btDbvtVolume& box) const {
        bool isApart = false;
        for (int axis = 0; axis < 3; ++axis) {
            isApart |= box.Mins().m_floats[axis] > High.m_floats[axis];
            isApart |= box.Maxs().m_floats[axis] < Low.m_floats[axis];
        }
        return !isApart;
    }
};

}  // namespace

bool BoxTrees::MayMeet(const btBroadphaseProxy& thing, const Tree& tree) {
    constexpr auto Bit = [](Kind kind) { return 1u << static_cast<unsigned>(kind); };
    constexpr unsigned All = 31, Movers = Bit(Kind::MovingTrigger) | Bit(Kind::Simulated);
    constexpr unsigned With[] = {Movers, Movers | Bit(Kind::StillTrigger), Movers | Bit(Kind::Carried), All, All};
    return (static_cast<std::uint32_t>(thing.m_collisionFilterMask) & tree.Layers) != 0 &&
           (static_cast<std::uint32_t>(thing.m_collisionFilterGroup) & tree.Mask) != 0 &&
           (With[static_cast<unsigned>(static_cast<const Box&>(thing).In->Holds)] & Bit(tree.Holds)) != 0;
}

BoxTrees::~BoxTrees() = default;

/// Visits all leaves whose boxes, and the boxes around them, pass the test. False: the visitor has seen enough.
template <class Meets, class Visit, class Swaps>
bool BoxTrees::Walk(const btDbvtNode* root, const Meets& meets, const Visit& visit, const Swaps& swaps) {
    if (root == nullptr) return true;
    const btDbvtNode* waiting[64] = {root};
    for (std::size_t count = 1; count > 0;) {
        const btDbvtNode* node = waiting[--count];
        if (!meets(node->volume)) continue;
        if (node->isleaf()) {
            if (!visit(*static_cast<Box*>(node->data))) return false;
            continue;
        }
        const btDbvtNode *first = node->childs[0], *second = node->childs[1];
        if (swaps(first->volume, second->volume)) std::swap(first, second);
        if (count + 2 <= std::size(waiting)) {
            waiting[count++] = second;
            waiting[count++] = first;
        } else if (!Walk(first, meets, visit, swaps) || !Walk(second, meets, visit, swaps)) {
            return false;
        }
    }
    return true;
}

void BoxTrees::Around(std::uint32_t layers, const btVector3& low, const btVector3& high,
                      btBroadphaseAabbCallback& found, Kind first) const {
    const Surroundings meets{low, high};
    const auto visit = [&](const Box& box) {
        found.process(&box);
        return true;
    };
    for (const auto& tree : _trees)
        if ((tree->Layers & layers) != 0 && tree->Holds >= first) Walk(tree->Boxes.m_root, meets, visit);
}

bool BoxTrees::MeetsAny(const btBroadphaseProxy& thing, const btVector3& low, const btVector3& high) const {
    const Surroundings meets{low, high};
    const auto visit = [](const Box&) { return false; };
    return std::ranges::any_of(
        _trees, [&](const auto& tree) { return MayMeet(thing, *tree) && !Walk(tree->Boxes.m_root, meets, visit); });
}

void BoxTrees::Along(std::uint32_t layers, const btVector3& from, const btVector3& way, const btVector3& margin,
                     btBroadphaseRayCallback& found) const {
    constexpr float Rounding = 0.01f;  // m
    const btVector3 to = from + way, room = margin + btVector3(Rounding, Rounding, Rounding);
    Surroundings around{from, from};
    around.Low.setMin(to);
    around.High.setMax(to);
    around.Low -= room;
    around.High += room;
    const auto meets = [&](const btDbvtVolume& box) {
        if (!around(box)) return false;
        const btVector3 bounds[] = {box.Mins() - margin, box.Maxs() + margin};
        btScalar enters = 1;
        return btRayAabb2(from, found.m_rayDirectionInverse, found.m_signs, bounds, enters, 0, found.m_lambda_max);
    };
    const auto visit = [&](const Box& box) {
        found.process(&box);
        return true;
    };
    // Near things first: a hit there may save testing the rest.
    const auto swaps = [&](const btDbvtVolume& first, const btDbvtVolume& second) {
        return (second.Mins() + second.Maxs() - first.Mins() - first.Maxs()).dot(way) < 0;
    };
    for (const auto& tree : _trees)
        if ((tree->Layers & layers) != 0) Walk(tree->Boxes.m_root, meets, visit, swaps);
}

void BoxTrees::rayTest(const btVector3& from, const btVector3& to, btBroadphaseRayCallback& found, const btVector3&,
                       const btVector3& high) {
    Along(~0u, from, to - from, high, found);
}

// ---- the contents

btBroadphaseProxy* BoxTrees::createProxy(const btVector3& low, const btVector3& high, int, void* object, int group,
                                         int mask, btDispatcher*) {
    auto* box = new Box(low, high, object, group, mask);
    box->m_uniqueId = ++_lastId;
    const Kind kind = _kindOf(*static_cast<const btCollisionObject*>(object));
    const auto layers = static_cast<std::uint32_t>(group), meets = static_cast<std::uint32_t>(mask);
    const auto known = std::ranges::find_if(
        _trees, [&](const auto& tree) { return tree->Holds == kind && tree->Layers == layers && tree->Mask == meets; });
    if (known != _trees.end()) {
        box->In = known->get();
    } else {
        box->In = _trees.emplace_back(new Tree{kind, layers, meets, {}}).get();
    }
    box->Leaf = box->In->Boxes.insert(btDbvtVolume::FromMM(low, high), box);
    FindPairs(*box);
    return box;
}

void BoxTrees::destroyProxy(btBroadphaseProxy* proxy, btDispatcher* dispatcher) {
    auto* box = static_cast<Box*>(proxy);
    _pairs.removeOverlappingPairsContainingProxy(box, dispatcher);
    box->In->Boxes.remove(box->Leaf);
    delete box;
}

void BoxTrees::setAabb(btBroadphaseProxy* proxy, const btVector3& low, const btVector3& high, btDispatcher*) {
    auto& box = *static_cast<Box*>(proxy);
    box.m_aabbMin = low;
    box.m_aabbMax = high;
    btDbvtVolume volume = btDbvtVolume::FromMM(low, high);
    if (box.In->Boxes.update(box.Leaf, volume, btVector3(0, 0, 0), Room)) FindPairs(box);
}

void BoxTrees::FindPairs(Box& box) {
    const Surroundings meets{box.Leaf->volume.Mins(), box.Leaf->volume.Maxs()};
    const auto pair = [&](Box& other) {
        if (&other != &box) _pairs.addOverlappingPair(&box, &other);
        return true;
    };
    for (const auto& tree : _trees)
        if (MayMeet(box, *tree)) Walk(tree->Boxes.m_root, meets, pair);
}

void BoxTrees::calculateOverlappingPairs(btDispatcher* dispatcher) {
    btBroadphasePairArray& pairs = _pairs.getOverlappingPairArray();
    for (int i = pairs.size(); i-- > 0;) {  // the last pair replaces a removed one
        auto *a = static_cast<Box*>(pairs[i].m_pProxy0), *b = static_cast<Box*>(pairs[i].m_pProxy1);
        if (!Intersect(a->Leaf->volume, b->Leaf->volume)) _pairs.removeOverlappingPair(a, b, dispatcher);
    }
    // One tree per call, some of whose boxes look for a better place in it.
    if (_trees.empty()) return;
    btDbvt& boxes = _trees[++_tidied % _trees.size()]->Boxes;
    boxes.optimizeIncremental(1 + boxes.m_leaves / 50);
}

void BoxTrees::getAabb(btBroadphaseProxy* proxy, btVector3& low, btVector3& high) const {
    low = proxy->m_aabbMin;
    high = proxy->m_aabbMax;
}

void BoxTrees::getBroadphaseAabb(btVector3& low, btVector3& high) const {
    btDbvtVolume all = btDbvtVolume::FromCR(btVector3(0, 0, 0), 0);
    for (const auto& tree : _trees)
        if (!tree->Boxes.empty()) Merge(all, tree->Boxes.m_root->volume, all);
    low = all.Mins();
    high = all.Maxs();
}

}  // namespace engine
