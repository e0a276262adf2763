/*
 * Creates, tags, switches and destroys the nodes of the scene tree. A node is on if its own flag
 * is set and its parent is on, and TurnOnOrOff carries a change down to components and children.
 * Destroy marks and queues a node; in the frame's destruction phase FreeDoomed passes it to
 * DestroyNow, which runs the hooks, detaches the node, ends its subtree and leaves the memory to
 * FreeLater. All nodes share the tag lists, queues and identity counter in All().
 */
#include "engine/scene/SceneObject.h"

#include <algorithm>
#include <utility>

#include "engine/base/Errors.h"
#include "engine/base/Owned.h"
#include "engine/base/Ref.h"
#include "engine/loop/Clock.h"
#include "engine/loop/FrameLoop.h"
#include "engine/scene/ComponentCalls.h"
#include "engine/scene/Identity.h"
#include "engine/scene/Scene.h"

namespace engine {
namespace {

struct Timed {
    Ref<SceneObject> Object;
    float Due;
};
struct Shared {
    std::vector<std::string> Tags{"Untagged"};
    std::vector<std::vector<SceneObject*>> Tagged{{}};  // by tag; untagged objects aren't listed
    std::vector<Ref<SceneObject>> Doomed;
    std::vector<Ref<Component>> DoomedComponents;
    std::vector<Timed> DoomedLater;
    std::uint32_t Identities = 0;
    int DoomedCount = 0;  // that aren't freed yet
};
Shared& All() {
    static auto& shared = *new Shared;
    return shared;
}

}  // namespace

int NewIdentity() {
    // The factor is odd, so each of the 2^32 counter values gives a different number: 1 gives
    // -1640531535. One more step is enough to avoid 0 and -1, as the value after either is
    // neither.
    auto next = [] { return static_cast<int>(++All().Identities * 0x9E3779B1u); };
    int id = next();
    return id == 0 || id == -1 ? next() : id;
}

SceneObject::SceneObject(std::string name) : _name(std::move(name)), _id(NewIdentity()) {}

SceneObject::~SceneObject() {
    // The tag list holds bare pointers, so this one must leave it before the memory goes. The
    // transform is deleted last because its child list is read here.
    if (_tag != 0) std::erase(All().Tagged[_tag], this);
    if (_isDoomed) --All().DoomedCount;
    for (Transform* child : _transform->_children) delete child->_object;
    for (Component* component : _components) delete component;
    delete _transform;
}

SceneObject* SceneObject::Create(std::string name, Transform* parent, bool active) {
    auto* object = new SceneObject(std::move(name));
    object->_transform = parent == nullptr ? new Transform : parent->MakeForChild();
    object->Settle(parent, active);
    return object;
}

void SceneObject::Settle(Transform* parent, bool active) {
    _transform->_object = this;
    _isActive = active;
    if (parent == nullptr) {
        Scene::Active().Add(*this);
    } else {
        _transform->_parent = parent;
        _transform->_index = parent->ChildCount();
        parent->_children.push_back(_transform);
        parent->OnFamilyChanged();
    }
    // Last, as it reads the parent link and may run hooks, which must find the node in its place.
    TurnOnOrOff();
}

const std::string& SceneObject::Tag() const { return All().Tags[_tag]; }
void SceneObject::SetTag(std::string tag) {
    auto& tags = All().Tags;
    auto found = std::find(tags.begin(), tags.end(), tag);
    // Taken before push_back, which may invalidate `found`. For an unknown tag it is the old size,
    // the index at which both lists then grow.
    const auto index = static_cast<std::uint16_t>(found - tags.begin());
    if (found == tags.end()) {
        tags.push_back(std::move(tag));
        All().Tagged.emplace_back();
    }
    if (index == _tag) return;
    if (_tag != 0) std::erase(All().Tagged[_tag], this);
    if (index != 0) All().Tagged[index].push_back(this);
    _tag = index;
}
// The span views the live list, so it must not be kept across a SetTag or the end of a tagged
// object. "Untagged" gives an empty span, as does an unknown tag.
std::span<SceneObject* const> SceneObject::Tagged(std::string_view tag) {
    const auto& tags = All().Tags;
    const auto found = std::find(tags.begin(), tags.end(), tag);
    if (found == tags.end()) return {};
    return All().Tagged[static_cast<std::size_t>(found - tags.begin())];
}

void SceneObject::SetLayer(int layer) {
    if (layer < 0 || layer > 31) throw ArgumentOutOfRangeError("A layer is a number from 0 to 31");
    if (_layer == layer) return;
    _layer = static_cast<std::uint8_t>(layer);
    _transform->Move(true);
}
void SceneObject::SetLayerOfAll(int layer) {
    SetLayer(layer);
    for (Transform* child : _transform->_children) child->_object->SetLayerOfAll(layer);
}

Scene& SceneObject::GetScene() const {
    const Transform* root = _transform;
    while (root->_parent != nullptr) root = root->_parent;
    return root->_object->_scene == nullptr ? Scene::Active() : *root->_object->_scene;
}
void SceneObject::MoveTo(Scene& scene) {
    if (_transform->_parent != nullptr) {
        throw InvalidOperationError("\"" + _name + "\" has a parent: only roots move to another scene");
    }
    if (_scene == &scene) return;
    _transform->Leave();
    scene.Add(*this);
}
void SceneObject::KeepAcrossScenes() { MoveTo(Scene::Kept()); }

void SceneObject::SetActive(bool active) {
    if (_isActive == active) return;
    _isActive = active;
    TurnOnOrOff();
}

// Hooks may change anything here, so each step checks the current state.
void SceneObject::TurnOnOrOff() {
    const Transform* parent = _transform->_parent;
    bool on = _isActive && (parent == nullptr || parent->_object->_isOn);
    if (on == _isOn) return;
    _isOn = on;
    // A hook may add components, so this goes by index and reads the size again each time.
    for (std::size_t i = 0; i < _components.size(); ++i) _components[i]->TurnOnOrOff();
    if (_transform->_children.empty()) return;
    // Hooks may also move children, hence the copy. A moved child works out its state from the
    // parent it has by then.
    for (Transform* child : std::vector<Transform*>(_transform->_children)) child->_object->TurnOnOrOff();
}

// ---- destruction

bool SceneObject::IsDoomed() const {
    if (All().DoomedCount == 0) return false;  // in nearly every frame
    for (const Transform* at = _transform; at != nullptr; at = at->_parent) {
        if (at->_object->_isDoomed) return true;
    }
    return false;
}

void SceneObject::Destroy(float delay) {
    // A delayed node isn't marked, so IsDoomed doesn't report it until its time comes. Without a
    // delay, only the first call counts and queues it.
    if (delay > 0) {
        All().DoomedLater.push_back({this, Clock::Time() + delay});
    } else if (!std::exchange(_isDoomed, true)) {
        ++All().DoomedCount;
        All().Doomed.emplace_back(this);
    }
}
void SceneObject::Doom(Component& component) { All().DoomedComponents.emplace_back(&component); }

void SceneObject::DestroyNow() {
    if (IsEnded()) return;
    if (!std::exchange(_isDoomed, true)) ++All().DoomedCount;
    // Hooks run before the node leaves its parent. The delete is handed on instead of done here,
    // as a hook of this very node may be on the stack.
    SetActive(false);
    TellDestroyed();
    _transform->Leave();
    EndAll();
    FreeLater(this, [](void* object) { delete static_cast<SceneObject*>(object); });
}

void SceneObject::TellDestroyed() {
    for (std::size_t i = 0; i < _components.size(); ++i) {
        Component& component = *_components[i];
        // Clearing the flag before the hook keeps a nested DestroyNow from running it twice.
        if (!std::exchange(component._isCreated, false)) continue;
        ComponentCalls::Guard(component, [&] { component.OnDestroyed(); });
        component._isCreated = false;
    }
    for (std::size_t i = 0; i < _transform->_children.size(); ++i) _transform->_children[i]->_object->TellDestroyed();
}

void SceneObject::EndAll() {
    for (Component* component : _components) component->EndLife();
    for (Transform* child : _transform->_children) child->_object->EndAll();
    _transform->EndLife();
    EndLife();
}

void SceneObject::FreeDoomed() {
    Shared& all = All();
    // Destroy without a delay adds only to Doomed, so this list isn't changed while it is
    // filtered. Destroy(2) at time 10 waits for the first frame at 12 or later.
    std::erase_if(all.DoomedLater, [](const Timed& timed) {
        if (timed.Object == nullptr) return true;
        if (Clock::Time() < timed.Due) return false;
        timed.Object->Destroy();
        return true;
    });
    // Hooks may doom more. Each list is taken out before its loop, so additions land in a fresh
    // one and the next round handles them in the same frame.
    while (!all.Doomed.empty() || !all.DoomedComponents.empty()) {
        for (const Ref<Component>& component : std::exchange(all.DoomedComponents, {})) {
            if (component) component->Free();
        }
        for (const Ref<SceneObject>& object : std::exchange(all.Doomed, {})) {
            if (object) object->DestroyNow();
        }
    }
}

// People and things use the game's services until they are gone, and the services belong to the first kept object: so
// the levels are removed first, then the kept objects in reverse order.
void SceneObject::Forget() {
    Scene& kept = Scene::Kept();
    while (Scene::Loaded().size() > 1) {
        // With two or more loaded, first and last differ, so the kept scene isn't the one deleted
        // here.
        delete (Scene::Loaded().back() == &kept ? Scene::Loaded().front() : Scene::Loaded().back());
    }
    const std::vector<SceneObject*> roots = kept.Roots();
    std::for_each(roots.rbegin(), roots.rend(), [](SceneObject* root) { root->DestroyNow(); });
    while (!Scene::Loaded().empty()) delete Scene::Loaded().back();
    FreeDoomed();
    All().DoomedLater.clear();
    All().Identities = 0;
}

const FrameHook SceneObject::s_destroy{FramePhase::Destruction, &SceneObject::FreeDoomed};
const ResetHook SceneObject::s_reset{&SceneObject::Forget};

}  // namespace engine
