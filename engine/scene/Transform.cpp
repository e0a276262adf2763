/*
 * Keeps each node's place relative to its parent and works out its place in the world on demand.
 * Setters change _local and call Move, which marks the node and everything below it as stale and
 * tells the watchers; World later recomputes a stale node from its parent and caches the result.
 * So a stale node has only stale nodes below it, which lets Move stop early. The rest looks after
 * the tree: SetParent and SetSiblingIndex rearrange the lists of children or roots and renumber
 * _index to match.
 */
#include "engine/scene/Transform.h"

#include <algorithm>
#include <glm/gtc/quaternion.hpp>

#include "engine/base/Errors.h"
#include "engine/scene/PlacementWatcher.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

Vector3 Divide(Vector3 a, Vector3 b) {  // a flattened axis has no inverse
    return {b.x == 0 ? 0 : a.x / b.x, b.y == 0 ? 0 : a.y / b.y, b.z == 0 ? 0 : a.z / b.z};
}

}  // namespace

// Deletes neither children nor watchers: both lists hold plain pointers.
Transform::~Transform() = default;

const Transform::Placement& Transform::World() const {
    if (!_isStale) return _world;
    if (_parent == nullptr) {
        _world = _local;
    } else {
        // Asking the parent first refreshes the whole chain above, so a fresh node has no stale
        // ancestor. A child at local x = 1, below an unrotated parent at x = 10 with scale 2,
        // lands at 10 + 2 * 1 = 12.
        const Placement& outer = _parent->World();
        _world = {outer.Position + outer.Rotation * (outer.Scale * _local.Position), outer.Rotation * _local.Rotation,
                  outer.Scale * _local.Scale};
    }
    _isStale = false;
    return _world;
}

void Transform::Move(bool changesMore) {
    // If this node is stale, so is everything below it, and the watchers were told when that
    // happened. A changed scale or parent still goes through, because watchers hear of it by
    // OnChanged instead of OnMoved.
    if (_isStale && !changesMore) return;
    _isStale = true;
    for (PlacementWatcher* watcher : _watchers) {
        if (changesMore) {
            watcher->OnChanged();
        } else {
            watcher->OnMoved();
        }
    }
    for (Transform* child : _children) child->Move(changesMore);
}

void Transform::SetPosition(Vector3 position) {
    SetLocalPosition(_parent == nullptr ? position : _parent->ToLocal(position));
}
void Transform::SetLocalPosition(Vector3 position) {
    _local.Position = position;
    Move();
}
void Transform::SetRotation(Quaternion rotation) {
    SetLocalRotation(_parent == nullptr ? rotation : glm::inverse(_parent->Rotation()) * rotation);
}
// Turning a little every frame multiplies the rotation: accumulated rounding errors would stretch everything below it.
void Transform::SetLocalRotation(Quaternion rotation) {
    _local.Rotation = glm::normalize(rotation);
    Move();
}
void Transform::SetPose(Vector3 position, Quaternion rotation) {
    if (_parent == nullptr) {
        SetLocalPose(position, rotation);
    } else {
        SetLocalPose(_parent->ToLocal(position), glm::inverse(_parent->Rotation()) * rotation);
    }
}
void Transform::SetLocalPose(Vector3 position, Quaternion rotation) {
    _local.Position = position;
    _local.Rotation = rotation;
    Move();
}
void Transform::SetLocalScale(Vector3 scale) {
    // Move(true) walks the whole subtree even where it is stale, so an equal scale is worth
    // skipping.
    if (_local.Scale == scale) return;
    _local.Scale = scale;
    Move(true);
}

Vector3 Transform::Forward() const { return Rotation() * Vector3{0, 0, 1}; }
Vector3 Transform::Right() const { return Rotation() * Vector3{1, 0, 0}; }
Vector3 Transform::Up() const { return Rotation() * Vector3{0, 1, 0}; }
void Transform::SetForward(Vector3 forward) {
    if (forward != Vector3{0}) SetRotation(LookRotation(forward));
}

Vector3 Transform::ToWorld(Vector3 point) const {
    const Placement& world = World();
    return world.Position + world.Rotation * (world.Scale * point);
}
Vector3 Transform::ToLocal(Vector3 point) const {
    const Placement& world = World();
    // Undoes the steps of ToWorld in reverse order: position, rotation, scale. Along an axis with
    // scale 0 the result is 0.
    return Divide(glm::inverse(world.Rotation) * (point - world.Position), world.Scale);
}
Vector3 Transform::DirectionToWorld(Vector3 local) const { return Rotation() * local; }
Vector3 Transform::DirectionToLocal(Vector3 world) const { return glm::inverse(Rotation()) * world; }

void Transform::Watch(PlacementWatcher& watcher) {
    World();  // it is only notified if the place was known before
    _watchers.push_back(&watcher);
}
void Transform::Unwatch(PlacementWatcher& watcher) { std::erase(_watchers, &watcher); }

void Transform::CopyFrom(const Transform& other) {
    _local = other._local;
    Move(true);
}

// ---- the family

bool Transform::IsBelow(const Transform& other) const {
    for (const Transform* at = this; at != nullptr; at = at->_parent) {
        if (at == &other) return true;
    }
    return false;
}

Transform* Transform::Find(std::string_view path) const {
    std::string_view name = path.substr(0, path.find('/'));
    for (Transform* child : _children) {
        if (child->Object().Name() != name) continue;
        if (name.size() == path.size()) return child;
        // Siblings may share a name: if the rest of the path isn't below this one, the search goes
        // on with the next. For "Body/Head", the rest starts after the 4 letters and the slash.
        if (Transform* found = child->Find(path.substr(name.size() + 1))) return found;
    }
    return nullptr;
}

void Transform::Leave() {
    if (_parent != nullptr) {
        auto& siblings = _parent->_children;
        siblings.erase(siblings.begin() + _index);
        // Those behind the gap have moved up by one, and _index must follow, as the next Leave
        // erases by it.
        for (auto i = static_cast<std::size_t>(_index); i < siblings.size(); ++i)
            siblings[i]->_index = static_cast<int>(i);
        std::exchange(_parent, nullptr)->OnFamilyChanged();
    } else if (_object->_scene != nullptr) {
        std::exchange(_object->_scene, nullptr)->Remove(_index);
    }
}

void Transform::SetParent(Transform* parent, bool keepWorldPose) {
    if (parent == _parent && (parent != nullptr || _object->_scene != nullptr)) return;
    if (parent != nullptr && parent->IsBelow(*this)) {
        throw InvalidOperationError("\"" + _object->Name() + "\" can't be put below itself");
    }
    // Both must be fetched before Leave, which cuts the link to the old parent or scene.
    Placement world = World();
    Scene& scene = _object->GetScene();
    Leave();
    _parent = parent;
    if (parent == nullptr) {
        scene.Add(*_object);
    } else {
        _index = static_cast<int>(parent->_children.size());
        parent->_children.push_back(this);
        parent->OnFamilyChanged();
    }
    if (keepWorldPose) {
        Placement outer = parent == nullptr ? Placement{} : parent->World();
        // Solves the formula in World for the local values: a world x of 12 below an unrotated
        // parent at 10 with scale 2 gives (12 - 10) / 2 = 1. Without a parent, the default
        // placement leaves the values as they are.
        _local = {Divide(glm::inverse(outer.Rotation) * (world.Position - outer.Position), outer.Scale),
                  glm::inverse(outer.Rotation) * world.Rotation, Divide(world.Scale, outer.Scale)};
    }
    Move(true);
    _object->TurnOnOrOff();
}

int Transform::SiblingIndex() const {
    if (_parent == nullptr && _object->_scene != nullptr) _object->_scene->Tidy();
    return _index;
}

void Transform::SetSiblingIndex(int index) {
    // Asks SiblingIndex instead of reading _index, so that the scene has tidied its roots before
    // the number is used as a position among them.
    int old = SiblingIndex();
    if (_parent == nullptr && _object->_scene == nullptr) return;
    auto move = [&](auto& siblings, auto&& transformOf) {
        int target = std::clamp(index, 0, static_cast<int>(siblings.size()) - 1);
        auto at = siblings.begin();
        // Rotating keeps the order of the others. In A B C D, moving B from 1 to 3 gives A C D B,
        // and moving C from 2 to 0 gives C A B D. Only the nodes between both positions need new
        // numbers.
        if (target > old) {
            std::rotate(at + old, at + old + 1, at + target + 1);
        } else {
            std::rotate(at + target, at + old, at + old + 1);
        }
        for (int i = std::min(old, target); i <= std::max(old, target); ++i) transformOf(siblings[i])._index = i;
    };
    if (_parent != nullptr) {
        move(_parent->_children, [](Transform* child) -> Transform& { return *child; });
        _parent->OnFamilyChanged();
    } else {
        move(_object->_scene->_roots, [](SceneObject* root) -> Transform& { return root->GetTransform(); });
    }
}

}  // namespace engine
