/*
 * Lends out skins, in the form of animators placed under a parent transform, and takes them back
 * for reuse; skins can also be made ahead of need.
 */
#pragma once
#include <vector>

#include "engine/loop/Task.h"

namespace engine {
class Transform;
}

namespace game {
using namespace engine;

class IUnitAnimator;
struct Skin;
struct SkinId;

class IUnitSkinPool {
public:
    virtual ~IUnitSkinPool() = default;
    virtual std::vector<IUnitAnimator*> Skins() const = 0;  // the idle ones
    virtual Task<> PrewarmAsync(std::vector<const Skin*> skins) = 0;
    virtual IUnitAnimator* Retrieve(const SkinId& skinId, Transform* parent) = 0;
    virtual void Return(IUnitAnimator* skin) = 0;
};

}  // namespace game
